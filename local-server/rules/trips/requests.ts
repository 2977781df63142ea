/*
 * Builds the two records of an approval request and guards against deciding on it twice.
 * `newApprove` computes the budgets from the query and the travel terms; `newTripApprove` later
 * derives the approvers' record from that result, so both share an id and the same budgets.
 * `checkWaits` belongs before any change of status.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { type Staff } from '../../tables/staffs';
import { type Terms } from '../../tables/travel-policies';
import { type Approve, type TripApprove } from '../../tables/trips/requests';
import { cityOf } from '../../world/cities';
import { snapshotOf } from '../staffs';
import { budgetsOf } from './budget';

type Person = Readonly<Staff & { id: string }>;

/** The query condition for approval requests on which somebody can still decide. */
export const undecided = () => ({ status: EApproveStatus.WAIT_APPROVE, backAt: { $gt: new Date() } });

/**
 * A status without an entry here falls back to the general error in `checkWaits`.
 */
const outcomes: Partial<Record<EApproveStatus, string>> = {
  [EApproveStatus.PASS]: '该申请已通过',
  [EApproveStatus.REJECT]: '该申请已驳回',
  [EApproveStatus.CANCEL]: '该申请已撤销',
};

/**
 * Returns silently while the request waits. A cancelled request with the remark 行程变更 throws
 * 该申请已撤销：行程变更; an empty remark is left out together with the colon.
 */
export function checkWaits({ status, cancelRemark }: Pick<Approve, 'status' | 'cancelRemark'>): void {
  if (status === EApproveStatus.WAIT_APPROVE) return;
  const why = [outcomes[status], cancelRemark].filter(Boolean).join('：');
  throw why ? new ERROR_CODE_C(ERR.CHANGE_STATUS.code, why) : ERR.CHANGE_STATUS();
}

/** The applicant's record of an approval request. */
export function newApprove(id: string, query: TripQuery, terms: Terms, submitter: Person, travellers: Person[]) {
  const { originPlace, goBackPlace, destinationPlacesInfo: stays } = query;
  // A round trip from A with stays in B and C gives the codes B, C, A. If `goBackPlace` is set, it
  // takes the place of A, but without an `originPlace` nothing is added.
  const home = query.isRoundTrip && originPlace ? [goBackPlace ?? originPlace] : [];
  // The stays must not be empty and must be in travel order, since the first sets `startAt` and
  // the last sets `backAt`.
  const approve: Approve & { id: string } = {
    id,
    companyId: submitter.companyId,
    status: EApproveStatus.WAIT_APPROVE,
    modifyStatus: EModifyStatus.NORMAL,
    data: { query, budgets: budgetsOf(id, query, terms) },
    submitter: submitter.id,
    submitterSnapshot: snapshotOf(submitter),
    staffList: travellers.map((staff) => staff.id),
    staffListSnapshot: travellers.map(snapshotOf),
    startAt: new Date(stays[0].latestArrivalDateTime),
    backAt: new Date(stays[stays.length - 1].earliestGoBackDateTime),
    deptCity: originPlace ? cityOf(originPlace).name : '',
    arrivalCityCodes: [...stays.map((stay) => stay.destinationPlace), ...home],
    isRoundTrip: query.isRoundTrip,
    oldId: query.modifiedId ?? null,
  };
  return approve;
}

/** The approvers' record of an approval request, created when the applicant submits the request. */
export function newTripApprove(approve: Approve & { id: string }, approver: Person): TripApprove & { id: string } {
  // Takes out the fields that belong only to the applicant's record or are stored under another
  // name, so that `request` can be spread below. The id stays in it.
  const { data, submitter, approveUser: _user, tripApproveStatus: _status, ...request } = approve;
  return {
    ...request,
    query: data.query,
    budget: data.budgets.reduce((sum, { price }) => sum + price, 0),
    budgetInfo: data.budgets,
    accountId: submitter,
    approveUserId: approver.id,
    approveUserSnapshot: snapshotOf(approver),
    approvedUsers: '',
    deptCityCode: data.query.originPlace ?? '',
    arrivalCityCode: data.query.isRoundTrip ? (data.query.goBackPlace ?? data.query.originPlace ?? '') : '',
    isSpecialApprove: false,
    lockBudget: false,
  };
}
