import { page } from '@app/navigation';
import type { SortRecord } from '@ui/choice/sort-popover';
import type { BookingCity, BookingSearchParams } from '../core/booking-search';
import type { BookingKind } from '../core/booking.enums';
import type { StayDates, StayParams } from './date-time/stay';
import type { FilterRequest } from './filter/filter-groups';
import type { TrafficFilterPolicy } from '../core/results/filter-policy';

export const reserveTypePage = page<{ type?: BookingKind } | void>('ReserveTypePage', () =>
  import('./reserve-type/reserve-type.page').then((m) => m.ReserveTypePage),
);
export const trafficListPage = page<BookingSearchParams>('TrafficListPage', () =>
  import('./traffic-list/traffic-list.page').then((m) => m.TrafficListPage),
);
export const myOrderListPage = page<{ orderType?: string } | void>('MyOrderListPage', () =>
  import('./my-order-list.page').then((m) => m.MyOrderListPage),
);

// Pickers

export const travellerFilterPage = page<{ vm: FilterRequest }, TrafficFilterPolicy>('TravellerFilterPage', () =>
  import('./filter/traveller-filter.page').then((m) => m.TravellerFilterPage),
);
export const selectCityPage = page<{ title?: string } | void, BookingCity>('SelectCityPage', () =>
  import('./select-city.page').then((m) => m.SelectCityPage),
);

/** Open it with `{ cover: 'lower', top: '92px', label: '选择日期' }`. It closes with false where the user gives it up. */
export const dateTimePage = page<StayParams, StayDates | false>('DateTimePage', () =>
  import('./date-time/date-time.page').then((m) => m.DateTimePage),
);

/** A popover. */
export const selectListTimePage = page<{ selected?: SortRecord } | void, SortRecord>('SelectListTimePage', () =>
  import('./select-list-time.page').then((m) => m.SelectListTimePage),
);
