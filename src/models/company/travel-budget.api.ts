import { type TrafficOffer, type TrafficPolicy } from '../recommendation/traffic-offer';
import { type Agent } from './agent.enums';

interface TravelBudgetApi {
  /** Makes the request of an application; with `isLive` and its id, it renews the budget of one that waits. */
  getTravelPolicyBudgetNew(application: object, isLive?: boolean, requestId?: string): Promise<{ approveId: string }>;
  /** Without arguments the contracts of the user's company; with null and a staff id, that one's suppliers. */
  getCompanyInfo(none?: null, staffId?: string): Promise<Agent[] | null>;
  /** The platform's own suppliers. */
  getCFAgentSupplier(): Promise<Agent[] | null>;
  /** The flights and trains between two cities on a day. */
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
