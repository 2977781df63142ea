import { Injectable } from '@angular/core';
import { type ModalOptions, PageRegistry, page } from '@app/navigation';
import type { BookingKind } from '@shared/booking-kinds';
import type { PayAccount } from './client/trade';
import type { PayOrder } from './pay-order';

export const payTypePage = page<{ order?: PayOrder } | void>('PayTypePage', () =>
  import('./pay-type/pay-type.page').then((m) => m.PayTypePage),
);
/** Any `status` except "success" means that the payment failed. */
export const payResultPage = page<{ orderType?: BookingKind; status?: string; orderNo?: string } | void>(
  'PayResultPage',
  () => import('./pay-result/pay-result.page').then((m) => m.PayResultPage),
);
/** Open this page with the options of `accountsSheet`. */
export const payAccountsPage = page<{ accounts?: PayAccount[]; currentAccount?: PayAccount } | void, PayAccount>(
  'PayAccountsPage',
  () => import('./pay-accounts/pay-accounts.page').then((m) => m.PayAccountsPage),
);
export const paymentPage = page('PaymentPage', () => import('./client/payment.page').then((m) => m.PaymentPage));

/** The sheet shows this number of accounts without scrolling, if the screen is high enough. */
export const accountsSheet = (lines: number): ModalOptions => ({
  cover: 'sheet',
  height: `min(100% - 100px, ${72 + 70 * lines}px + var(--cf-safe-bottom))`,
});

const byKey = { 'pay-type': payTypePage, 'pay-result': payResultPage, 'pay-accounts': payAccountsPage };

@Injectable({ providedIn: 'root' })
export class PagesMapService extends PageRegistry<typeof byKey> {
  constructor() {
    super(byKey);
  }
}
