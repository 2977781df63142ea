/*
 * Completes a trip or mails its spend report. Both fetch the plan through `ownPlan` first and hand
 * on that plan, not the id.
 */
import { type Operations } from '../../access/operations';
import { completePlan, mailSpendReport } from '../../rules/trips/completion';
import { ownPlan } from './plans';

export default {
  completeTrip: (context, { id }: { id: string }) => completePlan(context.db, ownPlan(context, id)),

  makeSpendReport(context, { tripPlanId }: { tripPlanId: string }) {
    mailSpendReport(context.db, ownPlan(context, tripPlanId));
    return true;
  },
} satisfies Operations;
