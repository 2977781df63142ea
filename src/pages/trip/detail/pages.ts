import { page } from '@app/navigation';
import type { AnyTripDetail } from '@models/trip/trip-detail';
import type { TripPlan } from '@models/trip/trip-plan';
import type { ToBudegtPage } from '@models/trip/trip.enums';

/**
 * `isTripPlanList` is an `EPageType`, as text if a link opens the page. Without it, the page has neither budgets nor
 * invoices.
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
/** The travel policy with the id `tid`. Without `tid`, the policy of the staff member, by default of the user. */
export const policyBtnPage = page<{ staffId?: string; tid?: string; isShowTitle?: boolean } | void>(
  'PolicyBtnPage',
  () => import('./policy/policy-btn.page').then((m) => m.PolicyBtnPage),
);
export const saveRewardPage = page<{ tripPlanId: string }>('SaveRewardPage', () =>
  import('./reward/save-reward.page').then((m) => m.SaveRewardPage),
);
/** Returns the id of a trip item. The caller must delete this item and all later ones. */
export const editTripDetailPage = page<{ tripPlan: TripPlan; details: readonly AnyTripDetail[] }, string>(
  'EditTripDetailPage',
  () => import('./edit/edit-trip-detail.page').then((m) => m.EditTripDetailPage),
);
