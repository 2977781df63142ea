import { page } from '@app/navigation';
import type { AnyTripDetail } from '@models/trip/trip-detail';
import type { TripPlan } from '@models/trip/trip-plan';
import type { ToBudegtPage } from '@models/trip/trip.enums';

/**
 * `isTripPlanList` is an `EPageType`, which links pass as text. Without it, the page has neither budgets nor invoices.
 */
export const tripListDetailPage = page<{ tripId: string; isTripPlanList?: number | string; fromPage?: string }>(
  'TripListDetailPage',
  () => import('./plan/trip-list-detail.page').then((m) => m.TripListDetailPage),
);
/** A read-only view of a trip plan. */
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
/** The earlier versions of an approval request. */
export const modifiedListPage = page<{ approveId: string }>('ModifiedListPage', () =>
  import('./history/modified-list.page').then((m) => m.ModifiedListPage),
);
export const tripPlanProgressPage = page<{ tripPlanId: string }>('TripPlanProgressPage', () =>
  import('./history/trip-plan-progress.page').then((m) => m.TripPlanProgressPage),
);

// Modals
/** The travel policy `tid`, otherwise that of the staff member `staffId`, otherwise the user's own. */
export const policyBtnPage = page<{ staffId?: string; tid?: string; isShowTitle?: boolean } | void>(
  'PolicyBtnPage',
  () => import('./policy/policy-btn.page').then((m) => m.PolicyBtnPage),
);
export const saveRewardPage = page<{ tripPlanId: string }>('SaveRewardPage', () =>
  import('./reward/save-reward.page').then((m) => m.SaveRewardPage),
);
/** The user shortens a trip. The caller must delete the item with the returned id, and all later items. */
export const editTripDetailPage = page<{ tripPlan: TripPlan; details: readonly AnyTripDetail[] }, string>(
  'EditTripDetailPage',
  () => import('./edit/edit-trip-detail.page').then((m) => m.EditTripDetailPage),
);
