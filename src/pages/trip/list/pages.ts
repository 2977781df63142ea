import { page } from '@app/navigation';

export const recentlyTripPage = page('RecentlyTripPage', () =>
  import('./recently/recently-trip.page').then((m) => m.RecentlyTripPage),
);
/**
 * `isTripPlanList` is an `EPageType`, as text if a link opens the page. `status` is the first filter: a state or its
 * name.
 */
export const tripListPage = page<{ isTripPlanList?: number | string; status?: number | string } | void>(
  'TripListPage',
  () => import('./trip-list/trip-list.page').then((m) => m.TripListPage),
);
