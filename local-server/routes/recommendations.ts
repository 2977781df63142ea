import { type Routes } from '../core/parts';
import { travelRoutes, travelSolutions } from '../data/recommendations';
import { tripPlans } from '../data/trips/plans';

export default {
  /** The solution that the traveller has taken for a trip, with its steps, in a list; an empty one until then. */
  'GET /api/v1/recommend/getAdoptedSolution/:tripId': ({ db, guarded }, { params }) => {
    const { approveId } = guarded(tripPlans).need(params['tripId']);
    return db
      .table(travelSolutions)
      .find({ where: { approveId, isAdopted: true } })
      .map((solution) => ({ ...solution, routes: solution.routes.map((id) => db.table(travelRoutes).need(id)) }));
  },
} satisfies Routes;
