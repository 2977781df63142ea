import { pendingPage } from '@app/navigation';

export const tripListDetailPage = pendingPage<{ tripId: string; isTripPlanList: number | string }>(
  'TripListDetailPage',
);
export const policyBtnPage = pendingPage<{ staffId?: string; tid?: string; isShowTitle?: boolean } | void>(
  'PolicyBtnPage',
);
