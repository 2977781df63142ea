/*
 * Checks a trip application against the stored places, payers, staff and plans, then saves it as
 * an approval request. Every check throws, and the request is created last, so a refused
 * application leaves nothing behind. The travellers decide the policy, the policy decides the
 * terms, and `newApprove` gets those terms to work out the budgets.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { EFeeCollectedType } from '@models/trip/trip.enums';
import { randomUUID } from 'node:crypto';
import { type Database, type Row } from '../../core/database';
import { costCenters } from '../../tables/cost-centers';
import { departments } from '../../tables/departments';
import { projects } from '../../tables/projects';
import { type Staff, staffs } from '../../tables/staffs';
import { travelPolicies } from '../../tables/travel-policies';
import { tripPlans } from '../../tables/trips/plans';
import { type Approve, approves } from '../../tables/trips/requests';
import { placeOf } from '../../world/places';
import { budgetTermsOf, highestPolicyId } from '../travel-policies';
import { checkNotClosed } from './plans';
import { newApprove } from './requests';

const mostDestinations = 3;
const mostTravellers = 9;

/** Turns a trip application into an approval request with a budget. */
export function createRequest(db: Database, applicant: Row<Staff>, application: TripQuery): Row<Approve> {
  checkRoute(db, applicant, application);
  checkPayer(db, applicant, application);
  if (application.modifiedId) checkModifiable(db, applicant.id, application.modifiedId);
  const travellers = travellersOf(db, applicant, application.staffList);
  // Comes after the spread so that it replaces any policy id sent with the application.
  const query = { ...application, travelPolicyId: highestPolicyId(db, travellers) };
  const terms = budgetTermsOf(db, query.travelPolicyId, applicant.companyId);
  const approve = newApprove(randomUUID(), query, terms, applicant, travellers);
  // One negative price is enough to mark the whole request. It is still saved, with this status.
  if (approve.data.budgets.some(({ price }) => price < 0)) approve.status = EApproveStatus.NO_BUDGET;
  return db.table(approves).create(approve);
}

/** Only the applicant can modify a trip, and only one modification can wait for approval. */
export function checkModifiable(db: Database, applicantId: string, tripId: string): void {
  const plan = db.table(tripPlans).need(tripId);
  // Being either the plan's `accountId` or its `belongTo` is enough.
  if (plan.accountId !== applicantId && plan.belongTo !== applicantId) throw ERR.FORBIDDEN();
  checkNotClosed(plan);
  if (plan.modifyStatus === EModifyStatus.MODIFYING) {
    // Keeps the code of the general error but tells the user what to do.
    throw new ERROR_CODE_C(ERR.TRIP_PLAN_STATUS_ERR.code, '该行程已有一次修改正在审批，请等待审批或先撤回');
  }
}

function checkRoute(db: Database, applicant: Row<Staff>, query: TripQuery): void {
  const stays = query.destinationPlacesInfo;
  // Allows one to three destinations.
  if (!Array.isArray(stays) || !stays.length || stays.length > mostDestinations) {
    throw ERR.INVALID_ARGUMENT('destinationPlacesInfo');
  }
  for (const stay of stays) {
    // An undefined or unreadable time gives an invalid date, and comparing that is false. So a
    // missing stay counts as out of order, as do two equal times.
    const isInOrder = new Date(stay?.latestArrivalDateTime) < new Date(stay?.earliestGoBackDateTime);
    // The order is checked first, so `stay.destinationPlace` isn't read from a missing stay.
    if (!isInOrder || !placeOf(stay.destinationPlace)) throw ERR.INVALID_ARGUMENT('destinationPlacesInfo');
  }
  // Both ends are optional, but a given one must be a known place.
  for (const end of ['originPlace', 'goBackPlace'] as const) {
    if (query[end] && !placeOf(query[end])) throw ERR.INVALID_ARGUMENT(end);
  }
  // This looks at the applicant's own policy, not at the one chosen for the travellers. Applicants
  // without a policy aren't refused here.
  const policy = db.table(travelPolicies).get(applicant.travelPolicyId);
  if (policy && !policy.isOpenAbroad && stays.some(({ destinationPlace }) => placeOf(destinationPlace)?.isAbroad)) {
    throw ERR.ABROAD_TRAVEL_POLICY_NOT_EXIST();
  }
}

function checkPayer(db: Database, { companyId }: Row<Staff>, query: TripQuery): void {
  const { feeCollected, feeCollectedType, newCostCenterId } = query;
  // `feeCollected` is the id of a project or a department, depending on the type. Any type other
  // than `PROJECT` means a department.
  const payers = feeCollectedType === EFeeCollectedType.PROJECT ? db.table(projects) : db.table(departments);
  const check = (name: string, payer?: { companyId: string | null }) => {
    // A payer that doesn't exist and one of another company fail alike, with the same message.
    if (payer?.companyId === companyId) return;
    throw new ERROR_CODE_C(ERR.INVALID_ARGUMENT.code, `${name}已不存在，请重新选择`);
  };
  if (feeCollected) check('部门/项目', payers.get(feeCollected));
  if (newCostCenterId) check('结算中心', db.table(costCenters).get(newCostCenterId));
}

function travellersOf(db: Database, applicant: Row<Staff>, staffList: unknown): Row<Staff>[] {
  // Without a list, the applicant travels alone. Duplicates are removed, so ['a', 'a', 'b'] counts
  // as two travellers towards the limit of nine.
  const ids = Array.isArray(staffList) && staffList.length ? [...new Set<string>(staffList)] : [applicant.id];
  // `getAny` also finds staff who have left, so that the message below can name them.
  const travellers = ids.flatMap((id) => db.table(staffs).getAny(id) ?? []);
  // Unknown ids are dropped above, so a shorter list means that at least one person wasn't found.
  const areColleagues =
    travellers.length === ids.length && travellers.every((each) => each.companyId === applicant.companyId);
  if (ids.length > mostTravellers || !areColleagues) throw ERR.INVALID_ARGUMENT('staffList');
  const former = travellers.filter(({ deletedAt }) => deletedAt).map(({ name }) => name);
  if (former.length) {
    throw new ERROR_CODE_C(ERR.USER_NOT_EXIST.code, `出差人${former.join('、')}已离开公司，请重新选择出差人`);
  }
  return travellers;
}
