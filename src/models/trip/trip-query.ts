/** `destinationPlace` is a city code. */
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

/** A trip application. The approval request and the trip plan keep a copy. */
export interface TripQuery {
  originPlace?: string | null;
  /** Only set on a round trip. */
  goBackPlace?: string | null;
  isRoundTrip: boolean;
  projectName?: string;
  destinationPlacesInfo: TripDestination[];
  staffList?: string[];
  /**
   * An `EFeeCollectedType`. `feeCollected` is the id of the department or project that pays, and `newCostCenterId` that
   * of its cost centre.
   */
  feeCollectedType?: number;
  feeCollected?: string;
  newCostCenterId?: string;
  approveUser?: { id: string; name?: string };
  travelPolicyId?: string;
  /** Ids of the approval request and the trip plan that this application changes. */
  modifiedId?: string | null;
  tripPlanId?: string | null;
  /** Why the user changes an approved trip. The misspelled name is the server's. */
  modfiyReason?: string;
  /** The same reason in a trip plan's `query`. The application form copies it to `modfiyReason`. */
  modifyReason?: string;
}
