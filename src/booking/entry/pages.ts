/*
 * Declares the handles that open the booking pages and pickers, typed with the parameters each
 * page takes and, for pickers, the result it closes with. The page classes are loaded through
 * dynamic imports, when a handle's loader runs. Pages such as the city picker import their own
 * handle from here to read their parameters, so a static import of a page class would create a
 * cycle.
 */
import { type PageHandle, page } from '@app/navigation';
import type { BookingKind, JourneyKind } from '@shared/booking-kinds';
import type { SortRecord } from '@ui/choice/sort-popover';
import type { BookingCity, BookingSearchParams } from '../core/booking-search';
import type { TrafficFilterPolicy } from '../core/results/filter-policy';
import { planeListPage, planeOrderListPage } from '../flight/pages';
import { hotelListPage, hotelOrderListPage } from '../hotel/pages';
import type { OrderListParams } from '../orders/pages';
import { trainListPage, trainOrderListPage } from '../train/pages';
import type { StayDates, StayParams } from './date-time/stay';
import type { FilterRequest } from './filter/filter-groups';

interface KindPages {
  search: PageHandle<BookingSearchParams>;
  orders: PageHandle<OrderListParams>;
}

/**
 * The `Record` type makes the compiler ask for both pages when a new booking kind is added.
 */
export const kindPages: Readonly<Record<BookingKind, KindPages>> = {
  // The type is cast, because this page also accepts the parameters for changing a ticket.
  plane: { search: planeListPage as PageHandle<BookingSearchParams>, orders: planeOrderListPage },
  train: { search: trainListPage, orders: trainOrderListPage },
  hotel: { search: hotelListPage, orders: hotelOrderListPage },
};

/**
 * Parameters are optional here, so the page must cope without them. It then starts with flights.
 */
export const reserveTypePage = page<{ type?: BookingKind } | void>('ReserveTypePage', () =>
  import('./reserve-type/reserve-type.page').then((m) => m.ReserveTypePage),
);
/**
 * Parameters are required, so the page reads them without a fallback.
 */
export const trafficListPage = page<BookingSearchParams>('TrafficListPage', () =>
  import('./traffic-list/traffic-list.page').then((m) => m.TrafficListPage),
);
export const myOrderListPage = page<{ orderType?: JourneyKind } | void>('MyOrderListPage', () =>
  import('./my-order-list.page').then((m) => m.MyOrderListPage),
);

// Pickers

export const travellerFilterPage = page<{ vm: FilterRequest }, TrafficFilterPolicy>('TravellerFilterPage', () =>
  import('./filter/traveller-filter.page').then((m) => m.TravellerFilterPage),
);
/**
 * Callers must check the result before they use it, because the user can close the picker without
 * a city.
 */
export const selectCityPage = page<{ title?: string } | void, BookingCity>('SelectCityPage', () =>
  import('./select-city.page').then((m) => m.SelectCityPage),
);

/**
 * Open this modal with `cover: 'lower'`, and with the height that stays visible above it as `top`. It closes with false
 * if the user cancels.
 */
export const dateTimePage = page<StayParams, StayDates | false>('DateTimePage', () =>
  import('./date-time/date-time.page').then((m) => m.DateTimePage),
);

/** A popover. */
export const selectListTimePage = page<{ selected?: SortRecord } | void, SortRecord>('SelectListTimePage', () =>
  import('./select-list-time.page').then((m) => m.SelectListTimePage),
);
