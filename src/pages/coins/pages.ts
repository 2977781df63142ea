/*
 * Declares the pages for coins, the mall and vouchers as values that other code uses to open them.
 * Each entry ties a name to a dynamic import, so a page's code isn't loaded along with this
 * module. The first type argument describes the parameters, the second the result a page hands
 * back when it closes. The types come in through `import type`, which vanishes at run time. That
 * matters because pages such as `RewardPage` import this module themselves, and a real import
 * would tie the two into a cycle.
 */
import { page } from '@app/navigation';
import type { CardChoice } from './card-modal/card-modal.page';
import type { Goods } from './mall';
import type { GoodsDetailParams } from './mall-good-detail/mall-good-detail.page';
import type { RewardItem } from './reward/reward-detail.component';

// The coin mall
export const mallIndexPage = page('MallIndexPage', () =>
  import('./mall-index/mall-index.page').then((m) => m.MallIndexPage),
);
/** `TypeList` is a category, such as "影音类". */
export const mallGoodsListPage = page<{ TypeList: string }>('MallGoodsListPage', () =>
  import('./goods/mall-goods-list.page').then((m) => m.MallGoodsListPage),
);
/**
 * `goodsId` is enough to open it, as the mall's start page does. `fromPage` can be added when it
 * opens as a modal.
 */
export const mallGoodDetailPage = page<GoodsDetailParams>('MallGoodDetailPage', () =>
  import('./mall-good-detail/mall-good-detail.page').then((m) => m.MallGoodDetailPage),
);
/**
 * Closes with one of two objects, so the opener learns from the key that is present where the user
 * wants to go next.
 */
export const exchangeSuccessPage = page<{ cardName: string }, { toCard: 1 } | { toMall: 1 }>(
  'ExchangeSuccessPage',
  () => import('./mall-good-detail/exchange-success.page').then((m) => m.ExchangeSuccessPage),
);
/**
 * Expects a real id. `MallIndexPage` filters out the string "false" before it pushes this page.
 */
export const activeDetailPage = page<{ activitId: string }>('ActiveDetailPage', () =>
  import('./active-detail/active-detail.page').then((m) => m.ActiveDetailPage),
);
export const orderFormPage = page('OrderFormPage', () =>
  import('./order-form/order-form.page').then((m) => m.OrderFormPage),
);
/** Covers only the lower part of the screen, so open it with `cover: 'clear'`. */
export const cardModalPage = page<{ cardInfo?: Goods[] }, CardChoice>('CardModalPage', () =>
  import('./card-modal/card-modal.page').then((m) => m.CardModalPage),
);
/**
 * `data` is optional in the type, but the page refuses to open without it.
 */
export const rewardPage = page<{ data?: RewardItem }, boolean>('RewardPage', () =>
  import('./reward/reward.page').then((m) => m.RewardPage),
);

// Vouchers
export const cardCouponsPage = page('CardCouponsPage', () =>
  import('./card-coupons/card-coupons.page').then((m) => m.CardCouponsPage),
);
export const cardRecordedPage = page('CardRecordedPage', () =>
  import('./card-coupons/card-recorded.page').then((m) => m.CardRecordedPage),
);
/** `orderId` is the id of the voucher. */
export const useDetailPage = page<{ orderId: string; useGoodsId: string }>('UseDetailPage', () =>
  import('./use-detail/use-detail.page').then((m) => m.UseDetailPage),
);
/**
 * `remark` is the text the user typed for the voucher, which the page shows as a phone number.
 */
export const useSuccessPage = page<{ cardName: string; remark: string }>('UseSuccessPage', () =>
  import('./use-detail/use-success.page').then((m) => m.UseSuccessPage),
);
export const useExplainPage = page('UseExplainPage', () =>
  import('./use-detail/use-explain.page').then((m) => m.UseExplainPage),
);

// Coins
export const coinAccountListPage = page('CoinAccountListPage', () =>
  import('./coin-records/coin-account-list.page').then((m) => m.CoinAccountListPage),
);
export const coinDetailPage = page<{ id: string }>('CoinDetailPage', () =>
  import('./coin-records/coin-detail.page').then((m) => m.CoinDetailPage),
);
export const getCoinPage = page('GetCoinPage', () => import('./get-coin/get-coin.page').then((m) => m.GetCoinPage));
export const cfCurrencyPage = page('CfCurrencyPage', () =>
  import('./cf-currency/cf-currency.page').then((m) => m.CfCurrencyPage),
);
