import { page, pendingPage } from '@app/navigation';
import type { TicketInfo } from '../core/ticket-status/ticket-info';
import type { OrderDetailParams, OrderListParams } from '../orders/pages';
import type { PlaneDetailParams, PlaneListParams, PlaneModelParams } from './plane-params';

// Searching and booking

export const planeListPage = page<PlaneListParams>('PlaneListPage', () =>
  import('./plane-list/plane-list.page').then((m) => m.PlaneListPage),
);
export const planeDetailPage = page<PlaneDetailParams>('PlaneDetailPage', () =>
  import('./plane-detail/plane-detail.page').then((m) => m.PlaneDetailPage),
);

/** Open it with `{ cover: 'clear' }`. It closes with whether a changed price is accepted, or with nothing. */
export const planeModelPage = page<PlaneModelParams, boolean>('PlaneModelPage', () =>
  import('./plane-model/plane-model.page').then((m) => m.PlaneModelPage),
);
export const reservePlaneSuccessPage = page<{ orderInfo: TicketInfo }>('ReservePlaneSuccessPage', () =>
  import('./reserve-plane-success.page').then((m) => m.ReservePlaneSuccessPage),
);

// Orders

export const planeOrderListPage = pendingPage<OrderListParams>('PlaneOrderListPage');
export const planeOrderHistoryListPage = pendingPage('PlaneOrderHistoryListPage');
export const reserveOrderDetailPage = pendingPage<OrderDetailParams>('ReserveOrderDetailPage');
export const reserveDetailPage = pendingPage('ReserveDetailPage');
