import { pendingPage } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';
import type { OrderDetailParams, OrderListParams } from '../orders/pages';

// Searching and booking

export const planeListPage = pendingPage<BookingSearchParams>('PlaneListPage');
export const planeDetailPage = pendingPage('PlaneDetailPage');
export const planeModelPage = pendingPage('PlaneModelPage');
export const reservePlaneSuccessPage = pendingPage('ReservePlaneSuccessPage');

// Orders

export const planeOrderListPage = pendingPage<OrderListParams>('PlaneOrderListPage');
export const planeOrderHistoryListPage = pendingPage('PlaneOrderHistoryListPage');
export const reserveOrderDetailPage = pendingPage<OrderDetailParams>('ReserveOrderDetailPage');
export const reserveDetailPage = pendingPage('ReserveDetailPage');
