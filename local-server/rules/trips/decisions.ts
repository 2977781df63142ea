import { ERR, ERROR_CODE_C } from '@api/errors';
import { EApproveResult, EApproveStatus } from '@models/approval/approval.enums';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { type Staff, staffs } from '../../tables/staffs';
import { tripPlanLogs } from '../../tables/trips/logs';
import { type Approve, approves, type TripApprove, tripApproves } from '../../tables/trips/requests';
import { headOf } from '../departments';
import { notify, requestNotice } from '../notices';
import { snapshotOf } from '../staffs';
import { mayDecide } from './approvers';
import { checkWaits, undecided } from './requests';
import { addLog, passRequest, rejectRequest, withdrawRequest } from './steps';

/*
 * The app reports each decision twice, to the modules `tripApprove` and `eventListener`. The second report changes
 * nothing.
 */

/** Passes an approval request on to its next approver. After the last approver, the request becomes a trip plan. */
export function agree(context: Context, id: string): void {
  const { db, staff } = context;
  const request = dueDecision(context, id, EApproveResult.PASS);
  if (!request) return;
  const approvedUsers = [request.approvedUsers, staff.id].filter(Boolean).join(',');
  const next = nextApprover(db, db.table(tripApproves).update(id, { approvedUsers }));
  if (!next) return void passRequest(db, id, staff);
  addLog(db, id, staff.id, EApproveResult.PASS);
  passOn(db, id, next);
}

/** When an approver leaves the company, other approvers get the waiting approval requests. */
export function replaceApprover(db: Database, approveUserId: string): void {
  for (const request of db.table(tripApproves).find({ where: { ...undecided(), approveUserId } })) {
    const applicant = db.table(staffs).get(request.accountId);
    if (applicant) passOn(db, request.id, nextApprover(db, request) ?? headOf(db, applicant));
  }
}

/** Skips people who have left the company. */
function nextApprover(db: Database, { approvalStream, approvedUsers }: TripApprove): Row<Staff> | undefined {
  return approvalStream
    ?.flatMap((staffId) => db.table(staffs).get(staffId) ?? [])
    .find((approver) => !approvedUsers.includes(approver.id));
}

function passOn(db: Database, id: string, next: Row<Staff>): void {
  const approveUserSnapshot = snapshotOf(next);
  db.table(approves).update(id, { approveUser: next.id, approveUserSnapshot });
  const handedOn = db.table(tripApproves).update(id, { approveUserId: next.id, approveUserSnapshot });
  // If this person has already approved the request, no approval is missing.
  if (handedOn.approvedUsers.includes(next.id)) passRequest(db, id, next);
  else notify(db, [next.id], requestNotice(handedOn));
}

export function refuse(context: Context, id: string, reason = ''): void {
  if (dueDecision(context, id, EApproveResult.REJECT)) rejectRequest(context.db, id, context.staff.id, reason);
}

export function withdraw({ db, staff }: Context, id: string, reason = ''): Row<Approve> {
  const approve = db.table(approves).need(id);
  if (approve.submitter !== staff.id) throw ERR.FORBIDDEN();
  if (approve.status !== EApproveStatus.CANCEL) withdrawRequest(db, id, reason);
  return approve;
}

/** Withdraws a request to modify a trip. Returns the trip's original request. */
export function rollBack(context: Context, id: string): Row<Approve> {
  const { db } = context;
  const original = db.table(approves).need(db.table(approves).need(id).oldId);
  withdraw(context, id, '撤回修改');
  if (db.table(tripApproves).get(id)) db.table(tripApproves).delete(id);
  return db.table(approves).need(original.id);
}

/** The earlier approval requests that this one modifies, the newest first. */
export function earlierRequests(db: Database, { oldId }: Row<Approve>): Row<Approve>[] {
  const earlier = db.table(approves).get(oldId);
  return earlier ? [earlier, ...earlierRequests(db, earlier)] : [];
}

/** Undefined if the caller has already made this decision. */
function dueDecision({ db, staff }: Context, id: string, result: EApproveResult): Row<TripApprove> | undefined {
  const request = db.table(tripApproves).need(id);
  if (db.table(tripPlanLogs).count({ tripPlanId: id, userId: staff.id, approveStatus: result })) return undefined;
  if (request.approveUserId !== staff.id) throw ERR.FORBIDDEN();
  checkWaits(request);
  if (!mayDecide(db, staff, request.accountId)) {
    // The caller had no colleagues when applying for this trip, so the request went to the caller. Now a colleague can
    // decide.
    const other = headOf(db, staff);
    passOn(db, id, other);
    throw new ERROR_CODE_C(ERR.FORBIDDEN.code, `不能审批自己的出差申请，已转交${other.name}审批`);
  }
  return request;
}
