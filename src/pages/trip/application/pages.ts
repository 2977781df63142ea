/*
 * Declares the trip application's pages, each with a name, a loader and the types of its
 * parameters and result. An opener and the page itself share the same constant, which the page
 * hands to `pageParams` to read its parameters. The page classes are imported only inside the
 * loaders, and the other page imports are types. This matters because the pages import this module
 * in turn: a plain import would create a cycle and load their code at once.
 */
import { page } from '@app/navigation';
import type { Department } from '@models/company/department';
import type { TravelPolicy } from '@models/company/travel-policy';
import type { Place } from '@models/place/place';
import type { Staff } from '@models/staff/staff';
import type { TripQuery } from '@models/trip/trip-query';
import type { EFeeCollectedType } from '@models/trip/trip.enums';
import type { SelectCityParams } from './select-city/select-city.page';
import type { DestinationDefine, FeeCollector, Named, TripData, TripDefine } from './trip-define';

/**
 * Every field is optional, and `createPage` also accepts no parameters at all.
 */
export interface CreateParams {
  /**
   * `query`, `tripPlanId` and `approveId` belong to the trip that the user modifies. `query` contains the
   * `modifyReason`.
   */
  query?: TripQuery;
  tripPlanId?: string;
  approveId?: string;
  /** The trip's own application, if `query` is that of a rejected modification. */
  approved?: TripQuery;
  tripData?: TripData;
}

/**
 * The type must travel with the value, because an id alone doesn't tell whether it is a
 * department's or a project's. `OrganisationService.payer` picks the store to search by this type.
 */
export interface PayerResult {
  type: EFeeCollectedType;
  value: FeeCollector;
}

/**
 * Check `target` first: only the `Approve` variant has `params`. The type admits no `titleId`
 * other than 0.
 */
export type SubmittedResult = { target: 'Index' } | { target: 'Approve'; params: { approveId: string; titleId: 0 } };

/** The trip application form. */
export const createPage = page<CreateParams | void>('CreatePage', () =>
  import('./create/create.page').then((m) => m.CreatePage),
);

// Modals of the trip application form
export const selectCityPage = page<SelectCityParams, Place>('SelectCityPage', () =>
  import('./select-city/select-city.page').then((m) => m.SelectCityPage),
);
export const selectProjectPage = page<{ selected?: FeeCollector }, PayerResult>('SelectProjectPage', () =>
  import('./select-project/select-project.page').then((m) => m.SelectProjectPage),
);
export const approveUserPage = page<{ user?: Named }, Staff>('ApproveUserPage', () =>
  import('./approve-user/approve-user.page').then((m) => m.ApproveUserPage),
);
/**
 * Without `dep`, the page asks for the department with an undefined id. The result is the chosen
 * colleague with `policy` attached, which is undefined if the policy couldn't be loaded, so
 * callers that need one must check.
 */
export const organizationalPage = page<{ dep?: Department }, Staff & { policy?: TravelPolicy | null }>(
  'OrganizationalPage',
  () => import('./organizational/organizational.page').then((m) => m.OrganizationalPage),
);
/** `costCenterId` is the id of the department or project that pays. */
export const selectCostcenterPage = page<
  { costCenterId: string; costCenterType?: EFeeCollectedType; newCostCenter?: Named },
  { newCostCenter: Named }
>('SelectCostcenterPage', () =>
  import('./select-costcenter/select-costcenter.page').then((m) => m.SelectCostcenterPage),
);
/**
 * Takes and returns staff ids, not staff records. The ids passed in are readonly, so the new
 * choice comes back as the result.
 */
export const selectTravellerPage = page<
  { travellersIds: readonly string[]; feeCollected?: FeeCollector; type?: EFeeCollectedType },
  string[]
>('SelectTravellerPage', () => import('./select-traveller/select-traveller.page').then((m) => m.SelectTravellerPage));
export const selectReasonPage = page<{ destination: DestinationDefine }, DestinationDefine>('SelectReasonPage', () =>
  import('./select-reason/select-reason.page').then((m) => m.SelectReasonPage),
);
/**
 * The page edits the `trip` it is given, so the opener must expect changes even if no result comes
 * back.
 */
export const editDestinationPage = page<{ trip: TripDefine }, TripDefine>('EditDestinationPage', () =>
  import('./edit-destination/edit-destination.page').then((m) => m.EditDestinationPage),
);
/**
 * Has no result type, since the page closes without a value. `NoBudgetPage` reads only
 * `isModifiedTripPlan`.
 */
export const noBudgetPage = page<{ approveId?: string; isModifiedTripPlan?: boolean }>('NoBudgetPage', () =>
  import('./no-budget/no-budget.page').then((m) => m.NoBudgetPage),
);
/** `isApproved` is true if the company approves all requests automatically. */
export const approveSuccessPage = page<
  { approveId: string; isModifiedTripPlan?: boolean; isApproved?: boolean },
  SubmittedResult
>('ApproveSuccessPage', () => import('./approve-success/approve-success.page').then((m) => m.ApproveSuccessPage));
