import { pendingPage } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';

export const trainListPage = pendingPage<BookingSearchParams>('TrainListPage');
export const trainOrderListPage = pendingPage('TrainOrderListPage');
