import { ERR } from '@api/errors';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type BudgetLine, type TripApprove } from '@models/approval/trip-approve';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { Staff } from '@models/staff/staff';
import { type TripQuery } from '@models/trip/trip-query';
import { asList, asRecord } from '@shared/as-record';
import { type ApprovalLog, type ApprovalService } from '../approval.service';
import { type Standing, isOverdue, standingOf } from './request-actions';

/** A request with all that its page needs to know. */
export interface ShownRequest {
  tripApprove: TripApprove;
  query?: TripQuery;
  logs: ApprovalLog[];
  standing: Standing;
  /** Whether the company works with budgets. */
  isNeedBudget: boolean;
}

/** Nothing when there is no such request. What has `arrived` at a former try is not asked for again. */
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
    // Companions and approvers may follow a link to the applicant's view too.
    accountId: record.accountId || curStaff.id,
    approveUser: await approvals.approverOf(record),
  };
  return {
    tripApprove,
    query: asRecord<TripQuery>(record.query),
    logs: logs.length ? logs : [{ staff: curStaff, remark: '提交审批' }],
    standing: standingOf(tripApprove, curStaff, isApproverView),
    isNeedBudget: curStaff.company?.budgetType !== ECompanyBudgetType.CLOSED,
  };
}

export function isUnreadRejection({ tripApprove: { status, readNumber }, standing }: ShownRequest): boolean {
  return standing.isApproverView && status === EApproveStatus.REJECT && !readNumber;
}

/** Whether the budget is, or has become, that of today's prices. As long as somebody else decides, nobody looks for it here. */
export function hasLiveBudget({ standing }: ShownRequest): boolean {
  const { status, isHasPermissionApprove } = standing;
  if (status === EApproveStatus.WAIT_APPROVE) return isHasPermissionApprove && !isOverdue(standing);
  return status !== EApproveStatus.CANCEL;
}

/** Only who is about to decide has the budget worked out again. */
export function needsLiveBudget({ tripApprove, standing, isNeedBudget }: ShownRequest): boolean {
  const decides = standing.isApproverView && standing.isHasPermissionApprove && !isOverdue(standing);
  return isNeedBudget && decides && standing.status === EApproveStatus.WAIT_APPROVE && !tripApprove.isSpecialApprove;
}
