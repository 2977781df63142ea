/*
 * Takes a model name, a method name and data, and runs the matching trip decision from a fixed
 * table. The decision rules do the work with the caller's context; their results are dropped and
 * the reply is true.
 */
import { ERR } from '@api/errors';
import { type Context } from '../access/context';
import { type Operations } from '../access/operations';
import { agree, refuse, rollBack, withdraw } from '../rules/trips/decisions';

interface Step {
  id: string;
  approveRemark?: string;
  cancelRemark?: string;
}

const steps = new Map<string, (context: Context, step: Step) => unknown>([
  ['approvePass', (context, { id }) => agree(context, id)],
  ['approveReject', (context, { id, approveRemark }) => refuse(context, id, approveRemark)],
  ['cancelTripApprove', (context, { id, cancelRemark }) => withdraw(context, id, cancelRemark)],
  ['rollBackTripModification', (context, { id }) => rollBack(context, id)],
]);

export default {
  /** Carries out a decision on a trip, in place of the company's approval system. */
  sendRequestToApprove(
    context,
    { modelName, methodName, data }: { modelName: string; methodName: string; data: Step },
  ) {
    // Another model name gives false and an unknown method gives undefined, so both end in the
    // same error.
    const take = modelName === 'tripApprove' && steps.get(methodName);
    if (!take) throw ERR.INVALID_ARGUMENT('methodName');
    take(context, data);
    return true;
  },
} satisfies Operations;
