/** The bookings that a company allows its travellers. */
export interface TravelPolicy {
  id: string;
  name: string;
  /** Whether new staff members get this policy. */
  isDefault?: boolean;
  /** Whether trips abroad are allowed. */
  isOpenAbroad?: boolean;
}

/** A travel policy's limits in one of the company's regions. */
export interface TravelPolicyRegion {
  planeLevels?: number[] | null;
  trainLevels?: number[] | null;
  hotelLevels?: number[] | null;
  /** Null or a negative number means no preference. */
  trafficPrefer?: number | null;
  hotelPrefer?: number | null;
}

export interface SubsidyTemplate {
  name: string;
  /** In yuan per day. */
  subsidyMoney: number;
}

interface TravelPolicyApi {
  getTravelPolicy(query: { id?: string | null; companyId?: string }): Promise<{ data?: TravelPolicy | null }>;
  /** The requested page `p` counts from 1, but `curPage` from 0. `data` can be JSON text. */
  getTravelPolicies(query: {
    companyId: string;
    p?: number;
  }): Promise<{ data: TravelPolicy[] | string; curPage: number; totalPages: number }>;
  /** `name` must be one of `RegionNames`. */
  getCompanyRegions(query: { companyId: string; name: string }): Promise<{ data?: { id: string }[] | null }>;
  getTravelPolicyRegions(query: {
    travelPolicyId: string;
    companyRegionId: string;
  }): Promise<{ data?: TravelPolicyRegion[] | null }>;
  getSubsidyTemplates(query: {
    travelPolicyId: string;
    companyId?: string;
  }): Promise<{ data?: SubsidyTemplate[] | null }>;
  /** `total` is the number of staff members with this travel policy. */
  getStaffs(query: { companyId: string; travelPolicyId: string }): Promise<{ total: number }>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    travelPolicy: TravelPolicyApi;
  }
}
