/** What a company allows its travellers, as the servers send it. */
export interface TravelPolicy {
  id: string;
  name: string;
  /** Whether trips abroad are allowed. */
  isOpenAbroad?: boolean;
}
