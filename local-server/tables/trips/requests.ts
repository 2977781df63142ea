import { type EModifyStatus } from '@api/model/enums';
import { type EApproveStatus } from '@models/approval/approval.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { table } from '../../core/database';
import { type StaffSnapshot } from '../staffs';
import { type BudgetItem } from './budgets';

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
  /** Once it is set, the budget no longer follows the prices. */
  lockBudget: boolean;
  /** 1 once a rejection has been opened. */
  readNumber?: number;
}

export const approves = table<Approve>('Approve', {
  module: 'approve',
  operations: { create: null, update: null, delete: null },
  jsonText: ['data', 'arrivalCityCodes'],
});

export const tripApproves = table<TripApprove>('TripApprove', { jsonText: ['budgetInfo'] });
