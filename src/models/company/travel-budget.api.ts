import { type TrafficOffer, type TrafficPolicy } from '../recommendation/traffic-offer';
import { type Agent } from './agent.enums';

interface TravelBudgetApi {
  /**
   * Creates an approval request with its budget. With `isLive` and `requestId`, only updates the budget of an existing
   * request.
   */
  getTravelPolicyBudgetNew(application: object, isLive?: boolean, requestId?: string): Promise<{ approveId: string }>;
  /**
   * The supplier services for which the user's company has a contract. With a staff id, those of that person's company.
   */
  getCompanyInfo(none?: null, staffId?: string): Promise<Agent[] | null>;
  /** The platform's own suppliers. */
  getCFAgentSupplier(): Promise<Agent[] | null>;
  /** Flights and trains between two cities on one day. */
  getTrafficsData(journey: {
    leaveDate?: Date | null;
    originPlaceId?: string | null;
    destinationId?: string | null;
  }): Promise<TrafficOffer[] | null>;
  getTripTravelPolicy(policyId: string, destinationId?: string | null): Promise<TrafficPolicy | null>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    travelBudget: TravelBudgetApi;
  }
}
