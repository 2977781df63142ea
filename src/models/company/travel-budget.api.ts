import { type Agent } from './agent.enums';

export interface TravelBudgetApi {
  /** Makes the request of an application; with `isLive` and its id, it renews the budget of one that waits. */
  getTravelPolicyBudgetNew(application: object, isLive?: boolean, requestId?: string): Promise<{ approveId: string }>;
  /** Without arguments the contracts of the user's company; with null and a staff id, that one's suppliers. */
  getCompanyInfo(none?: null, staffId?: string): Promise<Agent[] | null>;
  /** The platform's own suppliers. */
  getCFAgentSupplier(): Promise<Agent[] | null>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    travelBudget: TravelBudgetApi;
  }
}
