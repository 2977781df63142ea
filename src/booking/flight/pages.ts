import { pendingPage } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';

export const planeListPage = pendingPage<BookingSearchParams>('PlaneListPage');
export const planeOrderListPage = pendingPage('PlaneOrderListPage');
