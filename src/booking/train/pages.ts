import { pendingPage } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';
import type { OrderDetailParams, OrderListParams } from '../orders/pages';

// Searching and booking

export const trainListPage = pendingPage<BookingSearchParams>('TrainListPage');
export const trainDetailPage = pendingPage('TrainDetailPage');
export const trainStationListPage = pendingPage('TrainStationListPage');
export const reserveTrainSuccessPage = pendingPage('ReserveTrainSuccessPage');

// Orders

export const trainOrderListPage = pendingPage<OrderListParams>('TrainOrderListPage');
export const trainOrderHistoryListPage = pendingPage('TrainOrderHistoryListPage');
export const reserveTrainOrderDetailPage = pendingPage<OrderDetailParams>('ReserveTrainOrderDetailPage');
export const reserveTrainDetailPage = pendingPage('ReserveTrainDetailPage');
