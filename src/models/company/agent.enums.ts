/** How far a company has come with a supplier. Only `OK_USE` takes bookings. */
export enum EAgentStatus {
  NOT_CONNECT = 1,
  TEST = 2,
  TEST_FAIL = 3,
  WAIT_USE = 4,
  OK_USE = 5,
  STOP_USE = 6,
}

export enum EAgentServiceType {
  FLIGHT = 1,
  TRAIN = 2,
  HOTEL_PREPAY = 3,
  FLIGHT_ABROAD = 4,
  TRAIN_ABROAD = 5,
  HOTEL_ABROAD = 6,
}

/** One service of a supplier, for a company or for the whole platform. */
export interface Agent {
  status: EAgentStatus;
  /** What the contract is about: one of the first three kinds. */
  service?: EAgentServiceType;
  /** What exactly is served. */
  type: EAgentServiceType;
}
