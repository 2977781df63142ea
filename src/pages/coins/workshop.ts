/*
 * Lists entries that open pages of the coin mall directly, some with parameters built from the
 * current hot goods. Those parameters are functions, so the goods are requested when an entry
 * needs them and not when this module loads.
 */
import { inject } from '@angular/core';
import { line } from '@workshop/line';
import { type Goods, usageLines } from './mall';
import { MallService } from './mall.service';
import { cardModalPage, cfCurrencyPage, getCoinPage, mallGoodDetailPage, orderFormPage, rewardPage } from './pages';

/**
 * `inject` needs an injection context, which is gone after an `await`, so callers must call this
 * before they await anything.
 */
async function hotGoods(): Promise<Goods[]> {
  return (await inject(MallService).GoodsHotList())?.resultData ?? [];
}

async function reward(canSelected: boolean) {
  const [goods] = await hotGoods();
  // The first usage note becomes `detail` and the rest the paragraphs: "a*b*c" gives "a" and ["b",
  // "c"]. With no hot goods, `usageLines` throws.
  const [detail, ...Introductions] = usageLines(goods);
  return { data: { title: goods.name, img: goods.bigImg, price: goods.price, detail, Introductions, canSelected } };
}

const mobile = '13800000002';

export const lines = [
  line('商城订单', orderFormPage, { mobile }),
  line('推荐卡券', cardModalPage, {
    as: 'modal',
    modal: { cover: 'clear' },
    params: async () => ({ cardInfo: (await hotGoods()).slice(0, 5) }),
  }),
  line('商品详情（弹出）', mallGoodDetailPage, {
    as: 'modal',
    mobile,
    // Needs at least one hot item. `as const` keeps the literal type "model", which would
    // otherwise widen to string.
    params: async () => ({ goodsId: (await hotGoods())[0].id, fromPage: 'model' as const }),
  }),
  line('积分兑换帆币', getCoinPage),
  line('关于帆币', cfCurrencyPage),
  line('奖励（可勾选）', rewardPage, { as: 'modal', params: () => reward(true) }),
  line('奖励（立即兑换）', rewardPage, { as: 'modal', params: () => reward(false) }),
];
