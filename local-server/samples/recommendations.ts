import { samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { adopt, recommend } from '../rules/recommendations/solutions';
import { travelSolutions } from '../tables/recommendations';
import { tripPlans } from '../tables/trips/plans';

/** For one trip, the traveller has accepted a recommended journey, but the supplier has refused the order. */
export const travelSolutionSamples = samplesOf(
  travelSolutions,
  () => [],
  (db) => {
    const plan = db.table(tripPlans).need(sampleId('trip', '林晓舟', 21));
    const [{ routes }] = recommend(db, plan);
    adopt(
      db,
      plan,
      routes.slice(0, 1).flatMap((route) => route?.id ?? []),
    );
  },
);
