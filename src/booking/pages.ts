import { PageRegistry } from '@app/navigation';
import * as entry from './entry/pages';
import * as flight from './flight/pages';
import * as hotel from './hotel/pages';
import * as train from './train/pages';

/** The pages of the package, by the keys under which the host and the package open them. */
export const bookingPages = new PageRegistry({
  'reserve-type': entry.reserveTypePage,

  'plane-list': flight.planeListPage,
  'plane-order-list': flight.planeOrderListPage,

  'train-list': train.trainListPage,
  'train-order-list': train.trainOrderListPage,

  'hotel-list': hotel.hotelListPage,
  'hotel-order-list': hotel.hotelOrderListPage,
});
