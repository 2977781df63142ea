import { EModifyStatus } from '@api/model/enums';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { table } from '../../core/database';
import { snapshotOf, type Staff, type StaffSnapshot } from '../staffs';
import { budgetsOf, type BudgetItem } from './budget';
import { cityOf } from './cities';
import { sampleTrips } from './samples';

/** What the applicant's record and the approvers' record of a request have in common. Both have the same id. */
interface Request {
  companyId: string;
  status: EApproveStatus;
  modifyStatus: EModifyStatus;
  staffList: string[];
  staffListSnapshot: StaffSnapshot[];
  submitterSnapshot: StaffSnapshot;
  startAt: Date;
  backAt: Date;
  /** Empty for a hotel alone. */
  deptCity: string;
  arrivalCityCodes: string[];
  isRoundTrip: boolean;
  /** The request that this one modifies. */
  oldId: string | null;
  cancelRemark?: string;
}

/** The applicant's record. It exists from the moment the budget was asked for. */
export interface Approve extends Request {
  data: { query: TripQuery; budgets: BudgetItem[] };
  submitter: string;
  /** Chosen when the request is submitted. */
  approveUser?: string;
  approveUserSnapshot?: StaffSnapshot;
  /** Not set before the request was submitted. */
  tripApproveStatus?: EApproveStatus;
}

/** The approvers' record, made when the request is submitted. */
export interface TripApprove extends Request {
  query: TripQuery;
  budget: number;
  budgetInfo: BudgetItem[];
  /** The applicant's staff id. */
  accountId: string;
  approveUserId: string;
  approveUserSnapshot?: StaffSnapshot;
  /** Ids of those who have approved, in one text. */
  approvedUsers: string;
  /** Staff ids of all who have to approve, in their order, where the payer has an approval stream. */
  approvalStream?: string[];
  deptCityCode: string;
  arrivalCityCode: string;
  approveRemark?: string;
  isSpecialApprove: boolean;
  /** From then on the budget no longer follows the prices. */
  lockBudget: boolean;
  /** 1 once a rejection has been opened. */
  readNumber?: number;
}

export const approves = table<Approve>('Approve', () => sampleTrips().map(({ approve }) => approve), {
  jsonText: ['data', 'arrivalCityCodes'],
});

export const tripApproves = table<TripApprove>(
  'TripApprove',
  () => sampleTrips().flatMap(({ tripApprove }) => tripApprove ?? []),
  { jsonText: ['budgetInfo'] },
);

type Person = Readonly<Staff & { id: string }>;

/** The applicant's record of an application, with its budget. */
export function newApprove(id: string, query: TripQuery, submitter: Person, travellers: Person[]) {
  const { originPlace, goBackPlace, destinationPlacesInfo: stays } = query;
  const home = query.isRoundTrip && originPlace ? [goBackPlace ?? originPlace] : [];
  const approve: Approve & { id: string } = {
    id,
    companyId: submitter.companyId,
    status: EApproveStatus.WAIT_APPROVE,
    modifyStatus: EModifyStatus.NORMAL,
    data: { query, budgets: budgetsOf(id, query) },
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

/** The record that a submitted request has at its approver. */
export function newTripApprove(approve: Approve & { id: string }, approver: Person): TripApprove & { id: string } {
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
