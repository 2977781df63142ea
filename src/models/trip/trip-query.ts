/** One destination of a trip application. Places are city codes. */
export interface TripDestination {
  destinationPlace: string;
  leaveDate?: Date | string;
  goBackDate?: Date | string;
  latestArrivalDateTime: Date | string;
  earliestGoBackDateTime: Date | string;
  isNeedTraffic?: boolean;
  isNeedHotel?: boolean;
  businessDistrict?: unknown;
  hotelName?: string;
  subsidy?: unknown;
  reason?: string;
  reasonTemplateId?: string | null;
}

/** What a traveller applied for. The application sends it; the approval request and the trip plan keep it. */
export interface TripQuery {
  originPlace?: string | null;
  /** Only on a round trip. */
  goBackPlace?: string | null;
  isRoundTrip: boolean;
  projectName?: string;
  destinationPlacesInfo: TripDestination[];
  staffList?: string[];
  /** Whether a department or a project pays, its id, and the cost centre. */
  feeCollectedType?: number;
  feeCollected?: string;
  newCostCenterId?: string;
  approveUser?: { id: string; name?: string };
  travelPolicyId?: string;
  /** The approval request and the trip plan that the application modifies. */
  modifiedId?: string | null;
  tripPlanId?: string | null;
  /** Reason of a modification, as the application sends it; the spelling is the stored one. */
  modfiyReason?: string;
  /** Reason of a modification while the traveller is about to modify the plan. */
  modifyReason?: string;
}
