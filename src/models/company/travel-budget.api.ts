import { type TrafficOffer, type TrafficPolicy } from '../recommendation/traffic-offer';
import { type Agent } from './agent.enums';

interface TravelBudgetApi {
  /**
   * Creates an approval request with its budget. With `isLive` and `requestId`, only updates an existing request's
   * budget.
   */
  getTravelPolicyBudgetNew(application: object, isLive?: boolean, requestId?: string): Promise<{ approveId: string }>;
  /**
   * The supplier services for which the company of the staff member `staffId` has contracts. By default, the user's
   * company.
   */
  getCompanyInfo(none?: null, staffId?: string): Promise<Agent[] | null>;
  /** The platform's own suppliers. */
  getCFAgentSupplier(): Promise<Agent[] | null>;
  /** Flights and trains on one day. */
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
