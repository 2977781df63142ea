import { pendingPage } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';
import type { OrderDetailParams, OrderListParams } from '../orders/pages';

// Searching

export const hotelListPage = pendingPage<BookingSearchParams>('HotelListPage');
export const hotelMapPage = pendingPage('HotelMapPage');
export const searchModelPage = pendingPage('SearchModelPage');

// One hotel, and booking it

export const hotelDetailPage = pendingPage('HotelDetailPage');
export const hotelInformationPage = pendingPage('HotelInformationPage');
export const hotelIntroducePage = pendingPage('HotelIntroducePage');
export const hotelPicturePage = pendingPage('HotelPicturePage');
export const hotelRoomPage = pendingPage('HotelRoomPage');
export const hotelRoomDetailPage = pendingPage('HotelRoomDetailPage');
export const hotelSubmitPage = pendingPage('HotelSubmitPage');
export const reserveHotelSuccessPage = pendingPage('ReserveHotelSuccessPage');

// Orders

export const hotelOrderListPage = pendingPage<OrderListParams>('HotelOrderListPage');
export const hotelOrderHistoryListPage = pendingPage('HotelOrderHistoryListPage');
export const reserveHotelOrderDetailPage = pendingPage<OrderDetailParams>('ReserveHotelOrderDetailPage');
