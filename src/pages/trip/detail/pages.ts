import { page } from '@app/navigation';
import type { AnyTripDetail } from '@models/trip/trip-detail';
import type { TripPlan } from '@models/trip/trip-plan';
import type { ToBudegtPage } from '@models/trip/trip.enums';

/** `isTripPlanList` is an `EPageType`, which links give as text; without it the plan is shown in neither view. */
export const tripListDetailPage = page<{ tripId: string; isTripPlanList?: number | string; fromPage?: string }>(
  'TripListDetailPage',
  () => import('./plan/trip-list-detail.page').then((m) => m.TripListDetailPage),
);
/** A plan for reading only. */
export const tripDetailPage = page<{ id: string }>('TripDetailPage', () =>
  import('./plain/trip-detail.page').then((m) => m.TripDetailPage),
);
export const tripPlanOrderPage = page<{ tripPlanId: string }>('TripPlanOrderPage', () =>
  import('./orders/trip-plan-order.page').then((m) => m.TripPlanOrderPage),
);
export const budgetDetailPage = page<{ approveId?: string; tripPlanId?: string; toBudegtPage: ToBudegtPage }>(
  'BudgetDetailPage',
  () => import('./budget/budget-detail.page').then((m) => m.BudgetDetailPage),
);
/** The requests that this one has replaced. */
export const modifiedListPage = page<{ approveId: string }>('ModifiedListPage', () =>
  import('./history/modified-list.page').then((m) => m.ModifiedListPage),
);
export const tripPlanProgressPage = page<{ tripPlanId: string }>('TripPlanProgressPage', () =>
  import('./history/trip-plan-progress.page').then((m) => m.TripPlanProgressPage),
);

// Modals
/** The policy `tid`, else that of the staff member, who by default is the user. */
export const policyBtnPage = page<{ staffId?: string; tid?: string; isShowTitle?: boolean } | void>(
  'PolicyBtnPage',
  () => import('./policy/policy-btn.page').then((m) => m.PolicyBtnPage),
);
export const saveRewardPage = page<{ tripPlanId: string }>('SaveRewardPage', () =>
  import('./reward/save-reward.page').then((m) => m.SaveRewardPage),
);
/** Gives the id of the first detail to delete. Deleting it, and all after it, is left to the opener. */
export const editTripDetailPage = page<{ tripPlan: TripPlan; details: readonly AnyTripDetail[] }, string>(
  'EditTripDetailPage',
  () => import('./edit/edit-trip-detail.page').then((m) => m.EditTripDetailPage),
);
