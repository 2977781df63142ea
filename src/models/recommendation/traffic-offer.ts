import { type ERecommendTrafficType } from './recommendation.enums';

/** A flight or a train, with the agents that sell it. */
export interface TrafficOffer {
  type: ERecommendTrafficType;
  /** The airline and flight number, or the train number, as displayed. */
  airline: string;
  /** Code of the airline. Only set for flights. */
  carry?: string;
  departDateTime: Date | string;
  arrivalDateTime: Date | string;
  originStation?: TrafficStation;
  destinationStation?: TrafficStation;
  agents?: TrafficAgent[];
}

export interface TrafficStation {
  name?: string;
  code?: string;
  /** The terminal. */
  port?: string;
}

export interface TrafficAgent {
  /** The name of a public supplier. */
  name: string;
  /** Cabins of a flight or seat classes of a train. The price is in yuan per person. */
  cabins?: { name: string; price: number }[];
}

/**
 * The journeys that a travel policy allows to a destination. An undefined list means no limit, an empty list allows
 * nothing.
 */
export interface TrafficPolicy {
  trafficType?: ERecommendTrafficType[];
  /** Names of seat classes in trains. `cabin` is for flights. */
  trainSeat?: string[];
  cabin?: string[];
  /** Codes of airlines. */
  airCompany?: string[];
}
