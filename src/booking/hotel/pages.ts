/*
 * Declares the pages of hotel booking, from the search through the hotel and the form to the
 * orders. A call of `page` ties a name to the type of the page's parameters and, if there is a
 * second type, to the result with which the page closes. The page classes are loaded by `import()`
 * inside a function, so importing this module doesn't load them. That also lets a page import its
 * own entry from here to read its parameters, as the success page does, without a cycle while the
 * modules load.
 */
import { page } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';
import type { OrderListParams, TicketInfo } from '../orders/pages';
import type { HotelDetail, HotelListRequest, HotelRateItem, HotelRoom, Photo } from './client/hotel';
import type { HotelDetailParams } from './detail/detail-params';
import type { HotelFormParams, HotelInfoParams } from './form/form-params';
import type { HotelMapParams } from './map/map-params';

// Searching

export const hotelListPage = page<BookingSearchParams>('HotelListPage', () =>
  import('./list/hotel-list.page').then((m) => m.HotelListPage),
);
/**
 * The name is a plain text, so renaming the class changes only the path and the `then` callback,
 * not the name.
 */
export const hotelMapPage = page<HotelMapParams>('HotelMapPage', () =>
  import('./map/hotel-map.page').then((m) => m.HotelMapPage),
);

/** The chosen hotel, or the keyword if the user wants all hotels that match it. */
export interface KeywordChoice {
  /**
   * Both fields are optional and the type doesn't rule out both or neither, so the caller has to
   * check which one it got.
   */
  hotelId?: string;
  keyword?: string;
}

export const searchModelPage = page<{ hasLandmark: boolean; requestObj: HotelListRequest }, KeywordChoice>(
  'SearchModelPage',
  () => import('./list/search-model.page').then((m) => m.SearchModelPage),
);

// A hotel, and the booking of a room

export const hotelDetailPage = page<HotelDetailParams>('HotelDetailPage', () =>
  import('./detail/hotel-detail.page').then((m) => m.HotelDetailPage),
);
/** Closes with true if the user wants to book the rate `bed`. */
export const hotelRoomDetailPage = page<{ hotelRoom: HotelRoom; bed: HotelRateItem; timezone?: string }, boolean>(
  'HotelRoomDetailPage',
  () => import('./detail/hotel-room-detail.page').then((m) => m.HotelRoomDetailPage),
);
/** `index` is the tab that is shown first. */
export const hotelInformationPage = page<{ index: number; hotelDetail: HotelDetail }>('HotelInformationPage', () =>
  import('./information/hotel-information.page').then((m) => m.HotelInformationPage),
);
/**
 * Has no type for parameters, unlike the other pages here.
 */
export const hotelIntroducePage = page('HotelIntroducePage', () =>
  import('./information/hotel-introduce.page').then((m) => m.HotelIntroducePage),
);
export const hotelPicturePage = page<{ pictures: Photo[]; index: number }>('HotelPicturePage', () =>
  import('./information/hotel-picture.page').then((m) => m.HotelPicturePage),
);
export const hotelSubmitPage = page<HotelFormParams>('HotelSubmitPage', () =>
  import('./form/hotel-submit.page').then((m) => m.HotelSubmitPage),
);
export const hotelRoomPage = page<{ hotelInfoParams: HotelInfoParams }>('HotelRoomPage', () =>
  import('./form/hotel-room.page').then((m) => m.HotelRoomPage),
);

// Orders

export const hotelOrderListPage = page<OrderListParams>('HotelOrderListPage', () =>
  import('./orders/hotel-order-list.page').then((m) => m.HotelOrderListPage),
);
export const hotelOrderHistoryListPage = page<{ orderNo: string }>('HotelOrderHistoryListPage', () =>
  import('./orders/hotel-order-history-list.page').then((m) => m.HotelOrderHistoryListPage),
);
export const reserveHotelOrderDetailPage = page<{ orderNo: string; isHistory?: boolean }>(
  'ReserveHotelOrderDetailPage',
  () => import('./orders/reserve-hotel-order-detail.page').then((m) => m.ReserveHotelOrderDetailPage),
);
/**
 * The page passes both values straight on to the status component. Leaving out `isApp` has the
 * same effect as false.
 */
export const reserveHotelSuccessPage = page<{ orderInfo: TicketInfo; isApp?: boolean }>('ReserveHotelSuccessPage', () =>
  import('./orders/reserve-hotel-success.page').then((m) => m.ReserveHotelSuccessPage),
);
