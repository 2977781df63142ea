import { page } from '@app/navigation';

export const recentlyTripPage = page('RecentlyTripPage', () =>
  import('./recently/recently-trip.page').then((m) => m.RecentlyTripPage),
);
/** `isTripPlanList` is an `EPageType`, which links give as text; `status` is a state, or its name, to start with. */
export const tripListPage = page<{ isTripPlanList?: number | string; status?: number | string } | void>(
  'TripListPage',
  () => import('./trip-list/trip-list.page').then((m) => m.TripListPage),
);
