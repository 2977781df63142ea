/*
 * Returns the analysis of a budget and stores a user's feedback on it. Both calls start with
 * `needBudget`, whose result the later steps rely on. Feedback is written only after its target,
 * satisfaction value and submitter have passed their checks.
 */
import { ERR } from '@api/errors';
import { EFeedbackOutIdType, satisfactionType, type BudgetFeedback } from '@models/trip/budget-analysis.enums';
import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { analysisOf, needBudget } from '../rules/trips/budget-analysis';
import { budgetFeedbacks } from '../tables/trips/budgets';
import { tripDetails } from '../tables/trips/plans';

export default {
  'GET /api/v1/BudgetAnalysis': (context, { query }) => {
    const { item, request } = needBudget(context, query.get('budgetId'));
    const analysis = analysisOf(context.db, item, request);
    // Number(null) is 0, so a missing `routeType` passes only if the first segment's type is 0.
    if (Number(query.get('routeType')) !== analysis.segments[0].type) throw ERR.INVALID_ARGUMENT('routeType');
    return analysis;
  },

  /** A budget belongs to an approval request or, later, to an item of the trip. */
  'POST /api/v1/BudgetFeedback': (context, { body }: HttpRequest<BudgetFeedback>) => {
    const { db, staff } = context;
    const { budgetId, outId, outIdType, satisfaction, remark = '', submitter } = body;
    const { request } = needBudget(context, budgetId);
    // An item of a trip must itself carry this budget, and an unknown item yields undefined, which
    // doesn't match. Types other than these two are refused.
    const isItsOwner =
      outIdType === EFeedbackOutIdType.TRIPDETAIL
        ? db.table(tripDetails).get(outId)?.budgetInfo.id === budgetId
        : outIdType === EFeedbackOutIdType.APPROVEID && outId === request.id;
    if (!isItsOwner) throw ERR.INVALID_ARGUMENT('outId');
    if (!Object.values<number>(satisfactionType).includes(satisfaction)) throw ERR.INVALID_ARGUMENT('satisfaction');
    if (submitter !== staff.id) throw ERR.FORBIDDEN();
    // Fields are copied by name so that extra ones in the body aren't stored.
    const feedback = { budgetId, outId, outIdType, satisfaction, remark: String(remark), submitter };
    return db.table(budgetFeedbacks).create({ ...feedback, companyId: staff.companyId });
  },
} satisfies Routes;
