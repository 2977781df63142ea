/** What a company allows its travellers, as the servers send it. */
export interface TravelPolicy {
  id: string;
  name: string;
  /** New staff get it. */
  isDefault?: boolean;
  /** Whether trips abroad are allowed. */
  isOpenAbroad?: boolean;
}

/** The limits of a policy for one of the company's regions. */
export interface TravelPolicyRegion {
  planeLevels?: number[] | null;
  trainLevels?: number[] | null;
  hotelLevels?: number[] | null;
  /** Price preferences; not set when missing or negative. */
  trafficPrefer?: number | null;
  hotelPrefer?: number | null;
}

export interface SubsidyTemplate {
  name: string;
  /** Yuan a day. */
  subsidyMoney: number;
}

interface TravelPolicyApi {
  getTravelPolicy(query: { id?: string | null; companyId?: string }): Promise<{ data?: TravelPolicy | null }>;
  /** `p` counts from 1, `curPage` from 0. The list may come as JSON text. */
  getTravelPolicies(query: {
    companyId: string;
    p?: number;
  }): Promise<{ data: TravelPolicy[] | string; curPage: number; totalPages: number }>;
  /** `name` is one of `RegionNames`. */
  getCompanyRegions(query: { companyId: string; name: string }): Promise<{ data?: { id: string }[] | null }>;
  getTravelPolicyRegions(query: {
    travelPolicyId: string;
    companyRegionId: string;
  }): Promise<{ data?: TravelPolicyRegion[] | null }>;
  getSubsidyTemplates(query: {
    travelPolicyId: string;
    companyId?: string;
  }): Promise<{ data?: SubsidyTemplate[] | null }>;
  /** The staff who travel under a policy. */
  getStaffs(query: { companyId: string; travelPolicyId: string }): Promise<{ total: number }>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    travelPolicy: TravelPolicyApi;
  }
}
