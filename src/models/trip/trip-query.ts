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
   * Whether a department or a project pays. `feeCollected` is the payer's id, and `newCostCenterId` the id of the
   * payer's cost centre.
   */
  feeCollectedType?: number;
  feeCollected?: string;
  newCostCenterId?: string;
  approveUser?: { id: string; name?: string };
  travelPolicyId?: string;
  /** Ids of the approval request and the trip plan that this application changes. */
  modifiedId?: string | null;
  tripPlanId?: string | null;
  /** The reason for changing an approved trip, as the server gets it. The misspelled name is the server's. */
  modfiyReason?: string;
  /**
   * The reason for changing an approved trip, before it is sent. The trip plan's page stores it here for the
   * application form.
   */
  modifyReason?: string;
}
