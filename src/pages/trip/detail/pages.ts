import { pendingPage } from '@app/navigation';
import type { ToBudegtPage } from '@models/trip/trip.enums';

export const tripListDetailPage = pendingPage<{ tripId: string; isTripPlanList?: number | string; fromPage?: string }>(
  'TripListDetailPage',
);
export const policyBtnPage = pendingPage<{ staffId?: string; tid?: string; isShowTitle?: boolean } | void>(
  'PolicyBtnPage',
);
export const budgetDetailPage = pendingPage<{ approveId?: string; tripPlanId?: string; toBudegtPage: ToBudegtPage }>(
  'BudgetDetailPage',
);
export const modifiedListPage = pendingPage<{ approveId: string }>('ModifiedListPage');
