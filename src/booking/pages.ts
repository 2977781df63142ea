import { PageRegistry, pendingPage } from '@app/navigation';
import { type BookingSearchParams } from './core/booking-search';

/** The pages of the package, by the keys under which the host and the package open them. */
export const bookingPages = new PageRegistry({
  'reserve-type': pendingPage<{ type: string }>('ReserveTypePage'),
  'plane-list': pendingPage<BookingSearchParams>('PlaneListPage'),
  'train-list': pendingPage<BookingSearchParams>('TrainListPage'),
  'hotel-list': pendingPage<BookingSearchParams>('HotelListPage'),
  'plane-order-list': pendingPage('PlaneOrderListPage'),
  'train-order-list': pendingPage('TrainOrderListPage'),
  'hotel-order-list': pendingPage('HotelOrderListPage'),
});
