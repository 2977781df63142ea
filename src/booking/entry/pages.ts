import { pendingPage } from '@app/navigation';
import type { BookingCity, BookingSearchParams } from '../core/booking-search';
import type { BookingKind } from '../core/booking.enums';

export const reserveTypePage = pendingPage<{ type?: BookingKind } | void>('ReserveTypePage');
export const trafficListPage = pendingPage<BookingSearchParams>('TrafficListPage');
export const travellerFilterPage = pendingPage('TravellerFilterPage');
export const selectCityPage = pendingPage<{ title?: string }, BookingCity>('SelectCityPage');
export const dateTimePage = pendingPage('DateTimePage');
export const selectListTimePage = pendingPage('SelectListTimePage');
export const myOrderListPage = pendingPage('MyOrderListPage');
