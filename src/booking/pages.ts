/*
 * Maps fixed text keys to the page handles of the booking features, so that a page can be opened
 * by a key alone. The table `byKey` is the one source: the key type, the registry and the typed
 * result of the lookup are all derived from it. A lookup goes from the service to the registry and
 * returns the handle itself, without opening the page.
 */
import { Injectable } from '@angular/core';
import { type AnyPageHandle, PageRegistry } from '@app/navigation';
import * as budget from './budget/pages';
import * as entry from './entry/pages';
import * as flight from './flight/pages';
import * as hotel from './hotel/pages';
import * as orders from './orders/pages';
import * as train from './train/pages';
import * as travellers from './travellers/pages';

/** The key of a page is the name of its class in kebab case, without "Page". Some modals have no key. */
const byKey = {
  'reserve-type': entry.reserveTypePage,
  'traffic-list': entry.trafficListPage,
  'traveller-filter': entry.travellerFilterPage,
  'select-list-time': entry.selectListTimePage,
  'my-order-list': entry.myOrderListPage,

  'travel-people': travellers.travelPeoplePage,
  'add-traveller': travellers.addTravellerPage,
  'add-external-traveller': travellers.addExternalTravellerPage,
  'create-external-traveller': travellers.createExternalTravellerPage,
  'edit-external-traveller': travellers.editExternalTravellerPage,
  'license-type': travellers.licenseTypePage,

  budget: budget.budgetPage,
  'premium-reason': budget.premiumReasonPage,
  'price-model': budget.priceModelPage,
  'modal-detail': budget.modalDetailPage,
  'add-reason': budget.addReasonPage,
  'select-department': budget.selectDepartmentPage,

  'plane-list': flight.planeListPage,
  'plane-detail': flight.planeDetailPage,
  'reserve-plane-success': flight.reservePlaneSuccessPage,
  'plane-order-list': flight.planeOrderListPage,
  'plane-order-history-list': flight.planeOrderHistoryListPage,
  'reserve-order-detail': flight.reserveOrderDetailPage,
  'reserve-detail': flight.reserveDetailPage,

  'train-list': train.trainListPage,
  'train-detail': train.trainDetailPage,
  'reserve-train-success': train.reserveTrainSuccessPage,
  'train-order-list': train.trainOrderListPage,
  'train-order-history-list': train.trainOrderHistoryListPage,
  'reserve-train-order-detail': train.reserveTrainOrderDetailPage,
  'reserve-train-detail': train.reserveTrainDetailPage,
  'train-station-list': train.trainStationListPage,

  'hotel-list': hotel.hotelListPage,
  'hotel-map': hotel.hotelMapPage,
  'hotel-detail': hotel.hotelDetailPage,
  'hotel-information': hotel.hotelInformationPage,
  'hotel-introduce': hotel.hotelIntroducePage,
  'hotel-picture': hotel.hotelPicturePage,
  'hotel-room': hotel.hotelRoomPage,
  'hotel-submit': hotel.hotelSubmitPage,
  'reserve-hotel-success': hotel.reserveHotelSuccessPage,
  'hotel-order-list': hotel.hotelOrderListPage,
  'hotel-order-history-list': hotel.hotelOrderHistoryListPage,
  'reserve-hotel-order-detail': hotel.reserveHotelOrderDetailPage,

  'refund-change-ticket': orders.refundChangeTicketPage,
  'content-declare': orders.contentDeclarePage,

  'ticket-status': orders.ticketStatusPage,
};

/**
 * Follows the table by itself. When an entry is removed or renamed, code that uses the old key
 * through this type no longer compiles.
 */
export type BookingPageKey = keyof typeof byKey;

/**
 * Created once, when the module is loaded, and used by the service for each lookup.
 */
const bookingPages = new PageRegistry(byKey);

/** Finds pages by their keys for `BookingService`. Booking pages import each other's handles instead. */
@Injectable({ providedIn: 'root' })
export class PagesMapService {
  /**
   * For a key known at compile time, the result has the type of that very handle: `'train-list'`
   * gives the type of `train.trainListPage`, without undefined. It must stand before the wider
   * overload, because TypeScript takes the first one that fits.
   */
  getComponentByName<Key extends BookingPageKey>(key: Key): (typeof byKey)[Key];
  /**
   * For a key that is just a string, for example one received at run time. The caller has to deal
   * with undefined.
   */
  getComponentByName(key: string): AnyPageHandle | undefined;
  getComponentByName(key: string): AnyPageHandle | undefined {
    // The key has to match exactly: `Plane-List` or `plane-list` with a trailing space finds
    // nothing.
    return bookingPages.find(key);
  }
}
