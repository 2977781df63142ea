/*
 * Declares the pages of the car section, with the parameters that each one takes and, for modals,
 * the result that it returns. Each page's code is imported only when it is needed, which also lets
 * the pages import this module without a cycle at load time. Pages that can be opened by a key are
 * gathered in `byKey` and registered by `PagesMapService`.
 */
import { Injectable } from '@angular/core';
import { PageRegistry, page } from '@app/navigation';
import type { CancelRule, CarOrder, RidePlace } from './core/car-order';
import type { CarCity } from './core/host-config';
import type { NewRide, RideEnd } from './core/ride-requests';

/**
 * Only the id is passed, so the opened page must get the order itself.
 */
interface OfOrder {
  orderId: string;
}

/**
 * Not exported, so other modules reach it through its key.
 */
const homeMapPage = page('HomeMapPage', () => import('./home-map/home-map.page').then((m) => m.HomeMapPage));
/**
 * Opens either with a ride that is still to be ordered or with an order that exists.
 */
export const callCarPage = page<NewRide | { order: CarOrder }>('CallCarPage', () =>
  import('./call-car/call-car.page').then((m) => m.CallCarPage),
);
/** `payPrice` is the cancellation fee in yuan. */
export const cancelSuccessPage = page<{ payPrice?: number | null } | void>('CancelSuccessPage', () =>
  import('./cancel/cancel-success.page').then((m) => m.CancelSuccessPage),
);
export const paySuccessPage = page<OfOrder>('PaySuccessPage', () =>
  import('./fare/pay-success.page').then((m) => m.PaySuccessPage),
);
export const publishAppraisePage = page<OfOrder>('PublishAppraisePage', () =>
  import('./appraise/publish-appraise.page').then((m) => m.PublishAppraisePage),
);
export const appraiseSuccessPage = page('AppraiseSuccessPage', () =>
  import('./appraise/appraise-success.page').then((m) => m.AppraiseSuccessPage),
);
export const orderListPage = page('OrderListPage', () =>
  import('./order-list/order-list.page').then((m) => m.OrderListPage),
);
export const orderDetailPage = page<OfOrder>('OrderDetailPage', () =>
  import('./order-detail/order-detail.page').then((m) => m.OrderDetailPage),
);

// Modals, which have no key in `PagesMapService`. Open `runningOrderPage`, `cancelModelPage` and `canceRulePage` with a
// transparent backdrop, because they darken the page themselves.
export const selectCityPage = page<void, CarCity>('SelectCityPage', () =>
  import('./select-city/select-city.page').then((m) => m.SelectCityPage),
);
/**
 * The second type is the result. `type` selects whether the user looks for the start or the
 * destination, and the chosen place comes back when the modal closes.
 */
export const searchModelPage = page<{ type: RideEnd; currentCity?: CarCity }, RidePlace>('SearchModelPage', () =>
  import('./search-model/search-model.page').then((m) => m.SearchModelPage),
);
/**
 * The result is `true` or nothing, so a modal that is closed without an answer counts as a no.
 */
export const runningOrderPage = page<{ order: CarOrder }, true>('RunningOrderPage', () =>
  import('./home-map/running-order.page').then((m) => m.RunningOrderPage),
);
export const cancelModelPage = page<{ cancelRule: CancelRule }, true>('CancelModelPage', () =>
  import('./cancel/cancel-model.page').then((m) => m.CancelModelPage),
);
export const canceRulePage = page('CanceRulePage', () =>
  import('./cancel/cance-rule.page').then((m) => m.CanceRulePage),
);

/**
 * The keys are part of the type of `PagesMapService`, so a renamed key also changes what its
 * callers may ask for. A new page needs an entry here only if it is opened by key.
 */
const byKey = {
  'home-map': homeMapPage,
  'call-car': callCarPage,
  'cancel-success': cancelSuccessPage,
  'pay-success': paySuccessPage,
  'publish-appraise': publishAppraisePage,
  'appraise-success': appraiseSuccessPage,
  'order-list': orderListPage,
  'order-detail': orderDetailPage,
};

/**
 * One instance serves the whole app.
 */
@Injectable({ providedIn: 'root' })
export class PagesMapService extends PageRegistry<typeof byKey> {
  constructor() {
    super(byKey);
  }
}
