/*
 * Answers requests about trip plans: it cancels them, hands in their invoices, pages through their
 * logs and works out what is left or saved of their budgets. Cancelling and handing in work on the
 * plain `db`, so `ownPlan` has to run first and throws for a plan that belongs to another staff
 * member. The logs and the remaining budget are read through `guarded` instead.
 */
import { ERR } from '@api/errors';
import { EPlanStatus } from '@models/trip/trip.enums';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { type Operations } from '../../access/operations';
import { sort, type Query } from '../../core/query';
import { submitInvoices } from '../../rules/trips/expenses';
import { counted } from '../../rules/trips/plans';
import { cancelPlan } from '../../rules/trips/steps';
import { tripPlanLogs } from '../../tables/trips/logs';
import { type TripPlan, tripPlans } from '../../tables/trips/plans';

export default {
  cancelTripPlan(context, { id, remark }: { id: string; remark?: string }) {
    ownPlan(context, id);
    return cancelPlan(context.db, id, remark);
  },

  commitTripPlan(context, { id }: { id: string }) {
    ownPlan(context, id);
    return submitInvoices(context.db, id);
  },

  /** `reverse()` puts the newest entry first even among entries of the same time. */
  getTripPlanLogs({ guarded }, { where, order = [['createdAt', 'desc']], offset = 0, limit = 20 }: Query = {}) {
    // Sorting comes before slicing, so a page is cut from the whole ordered list. `count` is the
    // number of matches, not the size of the page.
    const lines = sort(guarded(tripPlanLogs).all({ where }).reverse(), order);
    return { ids: lines.slice(offset, offset + limit).map(({ id }) => id), count: lines.length };
  },

  getOddBudget({ guarded }, { id }: { id: string }) {
    const { budget, expenditure } = guarded(tripPlans).need(id);
    // Negative once the trip has cost more than its budget, unlike the savings from `savedBy`.
    return budget - expenditure;
  },

  getTripPlanSave({ db, guarded, login }, { accountId }: { accountId: string }) {
    if (guarded('Staff').need(accountId)['accountId'] !== login.accountId) throw ERR.FORBIDDEN();
    return savedBy(db, accountId);
  },

  statisticTripBudget: ({ db, staff }) => ({
    planTripNum: db.table(tripPlans).count({ belongTo: staff.id, ...counted }),
    savedMoney: savedBy(db, staff.id),
  }),
} satisfies Operations;

/** The money by which a staff member's completed trips stayed below their budgets. */
function savedBy(db: Database, accountId: string): number {
  const finished = db.table(tripPlans).find({ where: { accountId, status: EPlanStatus.COMPLETE } });
  // An overspent trip counts as 0 and doesn't eat up the savings of others: 1000 budgeted with 800
  // spent, plus 500 with 700 spent, gives 200.
  return finished.reduce((sum, { budget, expenditure }) => sum + Math.max(0, budget - expenditure), 0);
}

export function ownPlan({ db, staff }: Context, id: string): Row<TripPlan> {
  const plan = db.table(tripPlans).need(id);
  if (plan.belongTo !== staff.id) throw ERR.FORBIDDEN();
  return plan;
}
