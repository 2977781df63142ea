import { MPlaneLevel, MTrainLevel } from '@api/model/enums';
import { type TrafficPolicy } from '@models/recommendation/traffic-offer';
import { type TripQuery } from '@models/trip/trip-query';
import { type Operations } from '../access/operations';
import { agentsOf, platformAgents } from '../rules/agents';
import { connectionsOf, trafficOfferOf } from '../rules/recommendations/connections';
import { limitsAt, termsOf } from '../rules/travel-policies';
import { createRequest } from '../rules/trips/application';
import { startLiveBudget } from '../rules/trips/live-budget';
import { travelPolicies } from '../tables/travel-policies';
import { cityOf } from '../world/cities';

export default {
  /**
   * Creates an approval request with a budget. With `isLive` and `requestId`, calculates the budget of a waiting
   * approval request again, for its approver.
   */
  getTravelPolicyBudgetNew(
    context,
    application: TripQuery & { authToken?: unknown },
    isLive?: boolean,
    requestId?: string,
  ) {
    const { db, staff } = context;
    if (isLive && requestId) return startLiveBudget(context, requestId);
    // The applicant's token must not be stored, because other people see the approval request.
    const { authToken: _token, ...query } = application;
    return { approveId: createRequest(db, staff, query).id };
  },

  /** The suppliers from which the caller's company can book, one record for each kind of travel. */
  getCompanyInfo: ({ db, company }) => agentsOf(db, company.id),

  getCFAgentSupplier: ({ db }) => platformAgents(db),

  /** Flights and trains with all classes that are on sale. */
  getTrafficsData: ({ db }, journey: { leaveDate: Date; originPlaceId: string; destinationId: string }) =>
    connectionsOf(db, journey.originPlaceId, journey.destinationId, journey.leaveDate).map(trafficOfferOf),

  /** The classes that the policy allows for a trip to this city. */
  getTripTravelPolicy({ db, guarded }, policyId: string, cityCode: string): TrafficPolicy {
    const terms = termsOf(db, guarded(travelPolicies).need(policyId).id);
    const { planeLevels, trainLevels } = limitsAt(terms, cityOf(cityCode).isAbroad);
    return {
      cabin: planeLevels.map((level) => MPlaneLevel[level]!),
      trainSeat: trainLevels.map((level) => MTrainLevel[level]!),
    };
  },
} satisfies Operations;
