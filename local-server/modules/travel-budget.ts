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
    return { approveId: createRequest(db, staff, query).id };
  },

  /** The contracts of the caller's company, which are also the suppliers of each of its people. */
  getCompanyInfo: ({ db, company }) => agentsOf(db, company.id),

  getCFAgentSupplier: ({ db }) => platformAgents(db),

  /** The flights and trains of a journey, in all their classes. */
  getTrafficsData: ({ db }, journey: { leaveDate: Date; originPlaceId: string; destinationId: string }) =>
    connectionsOf(db, journey.originPlaceId, journey.destinationId, journey.leaveDate).map(trafficOfferOf),

  /** The classes that a policy allows on the way to a city. */
  getTripTravelPolicy({ db, guarded }, policyId: string, cityCode: string): TrafficPolicy {
    const terms = termsOf(db, guarded(travelPolicies).need(policyId).id);
    const { planeLevels, trainLevels } = limitsAt(terms, cityOf(cityCode).isAbroad);
    return {
      cabin: planeLevels.map((level) => MPlaneLevel[level]!),
      trainSeat: trainLevels.map((level) => MTrainLevel[level]!),
    };
  },
} satisfies Operations;
