import { type TripQuery } from '@models/trip/trip-query';
import { randomUUID } from 'node:crypto';
import { type Operations } from '../core/parts';
import { staffs } from '../data/staffs';
import { approves, newApprove } from '../data/trips/requests';

export default {
  /** Makes the request of an application, with the budget that the travel policy gives for it. */
  getTravelPolicyBudgetNew({ db, staff }, application: TripQuery & { authToken?: unknown }) {
    // The applicant's token is for this call. The request is shown to others.
    const { authToken: _token, ...query } = application;
    const travellers = (query.staffList ?? []).map((id) => db.table(staffs).need(id));
    const { id } = db.table(approves).create(newApprove(randomUUID(), query, staff, travellers));
    return { approveId: id };
  },
} satisfies Operations;
