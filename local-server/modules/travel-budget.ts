import { type TripQuery } from '@models/trip/trip-query';
import { randomUUID } from 'node:crypto';
import { type Operations } from '../core/parts';
import { staffs } from '../data/staffs';
import { startLiveBudget } from '../data/trips/live-budget';
import { approves, newApprove } from '../data/trips/requests';

export default {
  /**
   * Makes the request of an application, with the budget that the travel policy gives for it. An approver names a
   * waiting request instead, to have its budget renewed.
   */
  getTravelPolicyBudgetNew(
    context,
    application: TripQuery & { authToken?: unknown },
    isLive?: boolean,
    requestId?: string,
  ) {
    const { db, staff } = context;
    if (isLive && requestId) return startLiveBudget(context, requestId);
    // The applicant's token is for this call. The request is shown to others.
    const { authToken: _token, ...query } = application;
    const travellers = (query.staffList ?? []).map((id) => db.table(staffs).need(id));
    const { id } = db.table(approves).create(newApprove(randomUUID(), query, staff, travellers));
    return { approveId: id };
  },
} satisfies Operations;
