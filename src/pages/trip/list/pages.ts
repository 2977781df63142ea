import { page } from '@app/navigation';

export const recentlyTripPage = page('RecentlyTripPage', () =>
  import('./recently/recently-trip.page').then((m) => m.RecentlyTripPage),
);
/**
 * `isTripPlanList` is an `EPageType`, which links pass as text. `status` is the filter that is selected at first: the
 * number or name of a state.
 */
export const tripListPage = page<{ isTripPlanList?: number | string; status?: number | string } | void>(
  'TripListPage',
  () => import('./trip-list/trip-list.page').then((m) => m.TripListPage),
);
