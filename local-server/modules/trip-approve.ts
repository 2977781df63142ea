/*
 * Reads approval requests and passes decisions about them to the trip rules. Reads and updates
 * here go through `ours`, which refuses requests of another company.
 */
import { ERR } from '@api/errors';
import { type Context } from '../access/context';
import { type Operations } from '../access/operations';
import { agree, earlierRequests, refuse, rollBack, withdraw } from '../rules/trips/decisions';
import { approves, type TripApprove, tripApproves } from '../tables/trips/requests';

export default {
  /** Null if the approval request was never submitted. */
  getTripApprove(context, { id }: { id: string }) {
    // A missing request gives null, while one of another company throws.
    const request = context.db.table(tripApproves).get(id);
    return request ? ours(context, request) : null;
  },

  /**
   * Approvers and the applicant can lock the budget, or mark a rejection as read. Other fields that the app sends are
   * ignored.
   */
  updateTripApprove(context, { id, lockBudget, readNumber }: Partial<TripApprove> & { id: string }) {
    const requests = context.db.table(tripApproves);
    const request = ours(context, requests.need(id));
    // Both marks can only be set, never cleared: false or 0 adds nothing, nor does a mark that is
    // already set.
    const changes = {
      ...(lockBudget && !request.lockBudget && { lockBudget: true }),
      ...(readNumber && !request.readNumber && { readNumber: 1 }),
    };
    // With nothing to change, a colleague who is neither approver nor applicant gets the request
    // back, because the check of persons comes after this line.
    if (!Object.keys(changes).length) return request;
    const { approveUserId, approvedUsers, accountId } = request;
    // `approvedUsers` is a comma-separated list of staff ids, so `a,b` admits both a and b.
    // `accountId` is compared with a staff id too.
    if (![approveUserId, accountId, ...approvedUsers.split(',')].includes(context.staff.id)) throw ERR.FORBIDDEN();
    return requests.update(id, changes);
  },

  // Only the numbers 1 and -1 are decisions. A refusal made here carries no remark.
  oaApproveTripPlan(context, { id, approveResult }: { id: string; approveResult: number }) {
    if (approveResult === 1) agree(context, id);
    else if (approveResult === -1) refuse(context, id);
    else throw ERR.INVALID_ARGUMENT('approveResult');
    return true;
  },

  oaCancelTripApprove(context, { id, cancelRemark }: { id: string; cancelRemark?: string }) {
    withdraw(context, id, cancelRemark);
    return true;
  },

  oaRrollBackTripModification: (context, { id }: { id: string }) => rollBack(context, id),

  // The id belongs to the `approves` table, not to `tripApproves` as in the operations above.
  getOldApproves: (context, id: string) =>
    earlierRequests(context.db, ours(context, context.db.table(approves).need(id))),
} satisfies Operations;

/**
 * Returns the request it was given, so that callers can check and use it in one expression.
 */
function ours<R extends { companyId: string }>({ staff }: Context, request: R): R {
  if (request.companyId !== staff.companyId) throw ERR.FORBIDDEN();
  return request;
}
