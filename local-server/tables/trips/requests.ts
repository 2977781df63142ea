import { type EModifyStatus } from '@api/model/enums';
import { type EApproveStatus } from '@models/approval/approval.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { table } from '../../core/database';
import { type StaffSnapshot } from '../staffs';
import { type BudgetItem } from './budgets';

/**
 * An approval request has two records with the same id: the applicant's and the approvers'. These are their common
 * fields.
 */
interface Request {
  companyId: string;
  status: EApproveStatus;
  modifyStatus: EModifyStatus;
  staffList: string[];
  staffListSnapshot: StaffSnapshot[];
  submitterSnapshot: StaffSnapshot;
  startAt: Date;
  backAt: Date;
  /** Empty if only a hotel is requested. */
  deptCity: string;
  arrivalCityCodes: string[];
  isRoundTrip: boolean;
  /** The earlier approval request that this one modifies. */
  oldId: string | null;
  cancelRemark?: string;
}

/** The request as the applicant sees it, created when the applicant asks for the budget. */
export interface Approve extends Request {
  data: { query: TripQuery; budgets: BudgetItem[] };
  submitter: string;
  /** The current approver. Absent until the request is submitted. */
  approveUser?: string;
  approveUserSnapshot?: StaffSnapshot;
  /** Absent until the request is submitted. */
  tripApproveStatus?: EApproveStatus;
}

/** The request as the approvers see it, created when it is submitted. */
export interface TripApprove extends Request {
  query: TripQuery;
  budget: number;
  budgetInfo: BudgetItem[];
  /** The applicant's staff id. */
  accountId: string;
  approveUserId: string;
  approveUserSnapshot?: StaffSnapshot;
  /** The staff ids of all who have approved, separated by commas. */
  approvedUsers: string;
  /** The staff ids of all approvers in their order. Absent if there is only one. */
  approvalStream?: string[];
  deptCityCode: string;
  arrivalCityCode: string;
  approveRemark?: string;
  isSpecialApprove: boolean;
  /** True: the budget stays the same when prices change. */
  lockBudget: boolean;
  /** 1 if the applicant has opened the rejection. */
  readNumber?: number;
}

export const approves = table<Approve>('Approve', {
  module: 'approve',
  operations: { create: null, update: null, delete: null },
  jsonText: ['data', 'arrivalCityCodes'],
});

export const tripApproves = table<TripApprove>('TripApprove', { jsonText: ['budgetInfo'] });
