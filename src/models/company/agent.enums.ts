/** The state of a company's contract with a supplier. Only `OK_USE` allows bookings. */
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

/** A service of a supplier, for one company or for the whole platform. */
export interface Agent {
  status: EAgentStatus;
  /** The service in the contract: `FLIGHT`, `TRAIN` or `HOTEL_PREPAY`. `type` can also be a service abroad. */
  service?: EAgentServiceType;
  type: EAgentServiceType;
}
