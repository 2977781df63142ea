import { ERR, ERROR_CODE_C } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { EPlanStatus } from '@models/trip/trip.enums';
import { type Context } from '../access/context';
import { type Routes } from '../access/operations';
import { type Row } from '../core/database';
import { type HttpRequest } from '../core/router';
import { bookChoices } from '../rules/recommendations/booking';
import { offersFor, stepsOf } from '../rules/recommendations/offers';
import { adopt, bestOf, recommend } from '../rules/recommendations/solutions';
import { travelRoutes, travelSolutions } from '../tables/recommendations';
import { type TripPlan, tripPlans } from '../tables/trips/plans';

/** A trip of the caller that can still be booked. */
function bookablePlan({ guarded }: Context, id: string | undefined): Row<TripPlan> {
  const plan = guarded(tripPlans).needToChange(id);
  const isRunning = plan.status === EPlanStatus.WAIT_RESERVE || plan.status === EPlanStatus.RESERVED;
  if (isRunning && plan.modifyStatus !== EModifyStatus.MODIFIED) return plan;
  throw new ERROR_CODE_C(ERR.INVALID_ARGUMENT.code, '该行程当前不能预订');
}

interface PageOfOffers {
  tripPlanId?: string;
  /** The id of the budget for the journey or hotel stay with the number `step`. */
  id?: string;
  step?: number;
  limit?: number;
  /** A page number, counted from 0. */
  offset?: number;
}

export default {
  'GET /api/v1/recommend/autoRecommend/:tripId': (context, { params }) =>
    recommend(context.db, bookablePlan(context, params['tripId'])),

  'POST /api/v1/recommend/getRecommendationRoutes/:tripId'(context, { params, body }: HttpRequest<{ step?: number }>) {
    const plan = bookablePlan(context, params['tripId']);
    return bestOf(offersFor(context.db, plan, Number(body?.step))).map(({ record }) => record);
  },

  /** The first page replaces the best offers in the app's list, so it starts with the same ones. */
  'POST /api/v1/recommend/changeRouteList'(context, { body }: HttpRequest<PageOfOffers | undefined>) {
    const plan = bookablePlan(context, body?.tripPlanId);
    const step = Number(body?.step);
    if (!body?.id || stepsOf(context.db, plan)[step - 1]?.id !== body.id) throw ERR.INVALID_ARGUMENT('id');
    const offers = offersFor(context.db, plan, step);
    const [limit, page] = [Number(body.limit) || 20, Number(body.offset) || 0];
    return [...new Set([...bestOf(offers), ...offers])]
      .slice(page * limit, (page + 1) * limit)
      .map(({ record }) => record);
  },

  'POST /api/v1/recommend/confirmSolution'(context, { body }: HttpRequest<{ tripPlanId?: string; routes?: unknown }>) {
    const plan = bookablePlan(context, body?.tripPlanId);
    bookChoices(context, plan, adopt(context.db, plan, Array.isArray(body.routes) ? body.routes : []));
  },

  /** A list with the recommended travel plan that the traveller has chosen, or an empty list. */
  'GET /api/v1/recommend/getAdoptedSolution/:tripId': ({ db, guarded }, { params }) => {
    const { approveId } = guarded(tripPlans).need(params['tripId']);
    return db
      .table(travelSolutions)
      .find({ where: { approveId, isAdopted: true } })
      .map((solution) => ({
        ...solution,
        routes: solution.routes.map((id) => db.table(travelRoutes).get(id) ?? null),
      }));
  },
} satisfies Routes;
