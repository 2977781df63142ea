/*
 * Moves an approval request through submission, approval, rejection and withdrawal, and cancels
 * trips that were approved. The applicant's record, the approvers' record and the trip plan share
 * one id, and their statuses are kept in step by `writeStatus` and `setModifyStatus`. Decisions go
 * through `setStatus`, which throws unless the request still waits, so it has to run before logs,
 * notices or new records. A request with an `oldId` modifies an earlier trip, which is marked as
 * being modified on submission, then as replaced on approval or as normal again otherwise.
 */
import { ERR } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { APPROVE_LOG_TEXT, EApproveChannel, EApproveResult, EApproveStatus } from '@models/approval/approval.enums';
import { EOrderStatus, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { type Database, type Row } from '../../core/database';
import { companies } from '../../tables/companies';
import { type Staff, staffs } from '../../tables/staffs';
import { tripPlanLogs } from '../../tables/trips/logs';
import {
  tripDetailHotels,
  tripDetails,
  tripDetailSubsidies,
  tripDetailTraffics,
  type TripPlan,
  tripPlans,
} from '../../tables/trips/plans';
import { approves, tripApproves } from '../../tables/trips/requests';
import { companionNotice, decisionNotice, notify, requestNotice, withdrawalNotice } from '../notices';
import { handOverOrders } from '../orders/modified-trips';
import { callOffOrders } from '../orders/refunds';
import { checkModifiable } from './application';
import { approversOf } from './approvers';
import { planClaim } from './invoices';
import { checkNotClosed, newItems, newPlan } from './plans';
import { checkWaits, newTripApprove } from './requests';

/* The steps of a trip's approval request, from its submission to the trip plan. */

/** `approverId` is the approver, unless the company's settings name others. */
export function submitRequest(db: Database, id: string, approverId?: string): void {
  const approve = db.table(approves).need(id);
  // `tripApproveStatus` stays undefined until the update below sets it, so a request can be
  // submitted only once.
  if (approve.tripApproveStatus !== undefined || approve.status !== EApproveStatus.WAIT_APPROVE)
    throw ERR.CHANGE_STATUS();
  if (approve.oldId) checkModifiable(db, approve.submitter, approve.oldId);
  const applicant = db.table(staffs).need(approve.submitter);
  const approvers = approversOf(db, applicant, approve.data.query, approverId);
  // The first approver gets the request. The whole list is stored only if there is more than one.
  const [approver] = approvers;
  const { WAIT_APPROVE } = EApproveStatus;
  const submitted = db
    .table(approves)
    .update(id, { status: WAIT_APPROVE, tripApproveStatus: WAIT_APPROVE, approveUser: approver.id });
  // With a single approver this is false, and spreading false adds no field.
  const stream = approvers.length > 1 && { approvalStream: approvers.map((each) => each.id) };
  const request = db.table(tripApproves).create({ ...newTripApprove(submitted, approver), ...stream });
  addLog(db, id, applicant.id, EApproveResult.WAIT_APPROVE);
  if (approve.oldId) setModifyStatus(db, approve.oldId, EModifyStatus.MODIFYING);
  // Automatic approval has to come after the approvers' record is created, because `passRequest`
  // updates that record and reads it for the notice. In this case no approver is notified.
  if (db.table(companies).get(approve.companyId)?.oa === EApproveChannel.AUTO) passRequest(db, id);
  else notify(db, [approver.id], requestNotice(request));
}

/** Also creates the trip plan. Without an `approver`, the approval is automatic. */
export function passRequest(db: Database, id: string, approver?: Row<Staff>): Row<TripPlan> {
  // Throws if the request no longer waits, which keeps a repeated call from creating a second
  // plan. The record is read afterwards so that it has the new status.
  setStatus(db, id, EApproveStatus.PASS);
  const approve = db.table(approves).need(id);
  addLog(db, id, approver?.id ?? approve.submitter, approver ? EApproveResult.PASS : EApproveResult.AUTO_APPROVE);
  notify(db, [approve.submitter], decisionNotice(db.table(tripApproves).need(id)));
  const plan = db.table(tripPlans).create(newPlan(approve));
  for (const { detail, kind } of newItems(plan, approve.data.budgets)) {
    db.table(tripDetails).create(detail);
    const { HOTEL, SUBSIDY } = ETripType;
    // Types other than hotel and subsidy have no entry here and go to the traffic table.
    const table = { [HOTEL]: tripDetailHotels, [SUBSIDY]: tripDetailSubsidies }[detail.type as number];
    db.table((table ?? tripDetailTraffics) as typeof tripDetailTraffics).create(kind as never);
  }
  // The new plan and its items exist by now, so the old trip's orders have somewhere to go.
  // Marking the old trip as modified then closes it for `checkNotClosed`.
  if (approve.oldId) {
    handOverOrders(db, approve.oldId, id);
    setModifyStatus(db, approve.oldId, EModifyStatus.MODIFIED);
  }
  planClaim(db, plan);
  // Suppose A applies, the old trip had A, B and C, and the new one has A, B and D. D hears of
  // being included, B hears of the change, and C, found through the old request, hears of no
  // longer travelling. A gets none of these messages.
  const before = approve.oldId ? db.table(tripPlans).need(approve.oldId).staffList : [];
  tellCompanions(db, id, '安排您一同出差', before);
  if (approve.oldId) {
    const others = approve.staffList.filter((staffId) => !before.includes(staffId));
    tellCompanions(db, id, '修改了与您同行的出差', others);
    tellCompanions(db, approve.oldId, '修改了出差，您不再同行', approve.staffList);
  }
  return db.table(tripPlans).need(id);
}

/** If the request was to modify a trip, the trip doesn't change. */
export function rejectRequest(db: Database, id: string, staffId: string, approveRemark: string): void {
  setStatus(db, id, EApproveStatus.REJECT);
  const request = db.table(tripApproves).update(id, { approveRemark });
  addLog(db, id, staffId, EApproveResult.REJECT, approveRemark);
  notify(db, [request.accountId], decisionNotice(request));
  // Releases the old trip, which was marked as being modified when this request was submitted.
  if (request.oldId) setModifyStatus(db, request.oldId, EModifyStatus.NORMAL);
}

/** Throws if somebody has already decided on the approval request. */
export function withdrawRequest(db: Database, id: string, cancelRemark: string): void {
  setStatus(db, id, EApproveStatus.CANCEL, cancelRemark);
  const { oldId, submitter } = db.table(approves).need(id);
  addLog(db, id, submitter, EApproveResult.NULL, oldId ? '撤回修改' : '撤销申请');
  // A request that was never submitted has no approvers' record, so nobody needs to be told of the
  // withdrawal.
  const request = db.table(tripApproves).get(id);
  if (request) notify(db, [request.approveUserId], withdrawalNotice(request));
  if (oldId) setModifyStatus(db, oldId, EModifyStatus.NORMAL);
}

/** Also cancels the trip's orders, its approval request, and a waiting request to modify the trip. */
export function cancelPlan(db: Database, id: string, cancelRemark = ''): Row<TripPlan> {
  // Throws for a trip that is cancelled, completed or replaced, before its items or orders are
  // touched.
  checkNotClosed(db.table(tripPlans).need(id));
  for (const detail of db.table(tripDetails).find({ where: { tripPlanId: id } })) {
    db.table(tripDetails).update(detail.id, {
      status: ETripDetailStatus.CANCEL,
      reserveStatus: EOrderStatus.CANCEL,
    });
  }
  db.table(tripPlans).update(id, { status: EPlanStatus.CANCEL, cancelRemark });
  callOffOrders(db, id);
  withdrawChanges(db, id, cancelRemark);
  // This calls `writeStatus` and not `setStatus`, because the request behind an existing plan has
  // already passed and `checkWaits` would throw.
  writeStatus(db, id, EApproveStatus.CANCEL, cancelRemark);
  tellCompanions(db, id, '取消了与您同行的出差');
  return db.table(tripPlans).need(id);
}

/** When a trip is closed, a waiting request to modify it is withdrawn. */
export function withdrawChanges(db: Database, oldId: string, cancelRemark: string): void {
  // Finds unsubmitted requests too, since they have the same waiting status as submitted ones.
  for (const { id } of db.table(approves).find({ where: { oldId, status: EApproveStatus.WAIT_APPROVE } })) {
    withdrawRequest(db, id, cancelRemark);
  }
}

/** Notifies the applicant's companions, except for `others`, who get a different message. */
function tellCompanions(db: Database, id: string, news: string, others: readonly string[] = []): void {
  // Staff come from the approvers' record, so an unsubmitted request notifies nobody. The
  // applicant is left out as well.
  const request = db.table(tripApproves).get(id);
  const companions = request?.staffList.filter((staffId) => staffId !== request.accountId && !others.includes(staffId));
  if (request && companions?.length) notify(db, companions, companionNotice(request, news));
}

/**
 * The checked way to change a status, for decisions on a waiting request.
 */
function setStatus(db: Database, id: string, status: EApproveStatus, cancelRemark?: string): void {
  checkWaits(db.table(approves).need(id));
  writeStatus(db, id, status, cancelRemark);
}

/** Also updates the approvers' record if the approval request was submitted. */
function writeStatus(db: Database, id: string, status: EApproveStatus, cancelRemark?: string): void {
  // An undefined remark keeps the stored one, while an empty string overwrites it.
  // `tripApproveStatus` is left alone for unsubmitted requests, because `submitRequest` takes any
  // value there as a sign of submission.
  const isSubmitted = !!db.table(tripApproves).get(id);
  const remark = cancelRemark === undefined ? {} : { cancelRemark };
  db.table(approves).update(id, { status, ...remark, ...(isSubmitted && { tripApproveStatus: status }) });
  if (isSubmitted) db.table(tripApproves).update(id, { status, ...remark });
}

/** Stores whether the trip is being modified or was replaced. */
function setModifyStatus(db: Database, oldId: string, modifyStatus: EModifyStatus): void {
  // The three tables use the same id for a trip. A table without a row for it is skipped.
  for (const table of [approves, tripApproves, tripPlans]) {
    const store = db.table(table as typeof tripPlans);
    if (store.get(oldId)) store.update(oldId, { modifyStatus });
  }
}

/**
 * Without a `remark`, the log gets the standard text for the result.
 */
export function addLog(
  db: Database,
  tripPlanId: string,
  userId: string,
  approveStatus: EApproveResult,
  remark = APPROVE_LOG_TEXT[approveStatus],
): void {
  db.table(tripPlanLogs).create({ tripPlanId, userId, approveStatus, remark });
}
