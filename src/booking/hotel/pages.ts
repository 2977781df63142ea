import { pendingPage } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';

export const hotelListPage = pendingPage<BookingSearchParams>('HotelListPage');
export const hotelOrderListPage = pendingPage('HotelOrderListPage');
