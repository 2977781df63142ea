/*
 * Declares the pages for searching, booking and managing flights as typed constants for
 * navigation. Each constant ties a name and a parameter type to a function that imports the page's
 * code when it is called. Pages can therefore open each other, and read their own parameters with
 * `pageParams`, without a static import of a page class, which would create import cycles.
 */
import { page } from '@app/navigation';
import type { OrderDetailParams, OrderListParams, TicketInfo } from '../orders/pages';
import type { PlaneDetailParams, PlaneListParams, PlaneModelParams } from './plane-params';

// Searching and booking

export const planeListPage = page<PlaneListParams>('PlaneListPage', () =>
  import('./plane-list/plane-list.page').then((m) => m.PlaneListPage),
);
/**
 * Serves new bookings and ticket changes alike. An `originalId` in the parameters makes it a
 * change.
 */
export const planeDetailPage = page<PlaneDetailParams>('PlaneDetailPage', () =>
  import('./plane-detail/plane-detail.page').then((m) => m.PlaneDetailPage),
);

/**
 * Open this modal with `{ cover: 'clear' }`. It closes with true if the user accepts a new price, and with false if the
 * user refuses it.
 */
export const planeModelPage = page<PlaneModelParams, boolean>('PlaneModelPage', () =>
  import('./plane-model/plane-model.page').then((m) => m.PlaneModelPage),
);
export const reservePlaneSuccessPage = page<{ orderInfo: TicketInfo }>('ReservePlaneSuccessPage', () =>
  import('./reserve-plane-success.page').then((m) => m.ReservePlaneSuccessPage),
);

// Orders

export const planeOrderListPage = page<OrderListParams>('PlaneOrderListPage', () =>
  import('./orders/list/plane-order-list.page').then((m) => m.PlaneOrderListPage),
);
export const planeOrderHistoryListPage = page<{ orderNo: string }>('PlaneOrderHistoryListPage', () =>
  import('./orders/plane-order-history-list.page').then((m) => m.PlaneOrderHistoryListPage),
);
/**
 * The history page opens this with the `orderId` of a record as `orderNo`, and with `history:
 * true`.
 */
export const reserveOrderDetailPage = page<OrderDetailParams>('ReserveOrderDetailPage', () =>
  import('./orders/detail/reserve-order-detail.page').then((m) => m.ReserveOrderDetailPage),
);
export const reserveDetailPage = page<{ orderNo: string }>('ReserveDetailPage', () =>
  import('./orders/detail/reserve-detail.page').then((m) => m.ReserveDetailPage),
);
