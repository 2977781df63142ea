import { ERR } from '@api/errors';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type BudgetLine, type TripApprove } from '@models/approval/trip-approve';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { Staff } from '@models/staff/staff';
import { type TripQuery } from '@models/trip/trip-query';
import { asList, asRecord } from '@shared/as-record';
import { type ApprovalLog, type ApprovalService } from '../approval.service';
import { type RequestState, isOverdue, requestStateOf } from './request-actions';

export interface ShownRequest {
  tripApprove: TripApprove;
  query?: TripQuery;
  logs: ApprovalLog[];
  standing: RequestState;
  /** Whether the company uses budgets. */
  isNeedBudget: boolean;
}

/** Undefined if the request doesn't exist. `arrived` holds the parts that an earlier attempt has loaded. */
export async function loadRequest(
  approvals: ApprovalService,
  id: string,
  isApproverView: boolean,
  arrived: Partial<ShownRequest>,
): Promise<ShownRequest | undefined> {
  const getRecord = () => (isApproverView ? approvals.getTripApprove(id) : approvals.getApplication(id));
  const [curStaff, record, logs] = await Promise.all([
    Staff.getCurrent(),
    (async () => (arrived.tripApprove ??= (await getRecord()) ?? undefined))(),
    (async () => (arrived.logs ??= await approvals.getLogs(id)))(),
  ]);
  if (!curStaff) throw ERR.NEED_LOGIN();
  if (!record) return undefined;
  const tripApprove: TripApprove = {
    ...record,
    budgetInfo: asList<BudgetLine>(record.budgetInfo),
    // The user isn't always the applicant: companions and approvers can open the applicant's view by a link.
    accountId: record.accountId || curStaff.id,
    approveUser: await approvals.approverOf(record),
  };
  return {
    tripApprove,
    query: asRecord<TripQuery>(record.query),
    logs: logs.length ? logs : [{ staff: curStaff, remark: '提交审批' }],
    standing: requestStateOf(tripApprove, curStaff, isApproverView),
    isNeedBudget: curStaff.company?.budgetType !== ECompanyBudgetType.CLOSED,
  };
}

export function isUnreadRejection({ tripApprove: { status, readNumber }, standing }: ShownRequest): boolean {
  return standing.isApproverView && status === EApproveStatus.REJECT && !readNumber;
}

/**
 * Whether the page says how current the budget is. Until the decision, only the approver who has to decide sees this.
 */
export function hasLiveBudget({ standing }: ShownRequest): boolean {
  const { status, isHasPermissionApprove } = standing;
  if (status === EApproveStatus.WAIT_APPROVE) return isHasPermissionApprove && !isOverdue(standing);
  return status !== EApproveStatus.CANCEL;
}

/** Only the user who has to decide gets a budget at today's prices. */
export function needsLiveBudget({ tripApprove, standing, isNeedBudget }: ShownRequest): boolean {
  const decides = standing.isApproverView && standing.isHasPermissionApprove && !isOverdue(standing);
  return isNeedBudget && decides && standing.status === EApproveStatus.WAIT_APPROVE && !tripApprove.isSpecialApprove;
}
