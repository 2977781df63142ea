import { pendingPage } from '@app/navigation';

export const recentlyTripPage = pendingPage('RecentlyTripPage');
export const tripListPage = pendingPage<{ isTripPlanList?: number | string; status?: number | string } | void>(
  'TripListPage',
);
