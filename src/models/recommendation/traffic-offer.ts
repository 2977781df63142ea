import { type ERecommendTrafficType } from './recommendation.enums';

/** A flight or a train that serves a journey, with those who sell it. */
export interface TrafficOffer {
  type: ERecommendTrafficType;
  /** What it is called on screens. */
  airline: string;
  /** The code of a flight's carrier. */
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
  /** Cabins or seat classes, with their fares in yuan for one person. */
  cabins?: { name: string; price: number }[];
}

/** What a travel policy allows on the way to a destination. A missing list is no limit, an empty one allows nothing. */
export interface TrafficPolicy {
  trafficType?: ERecommendTrafficType[];
  /** Names of seat classes and of cabins. */
  trainSeat?: string[];
  cabin?: string[];
  /** Codes of carriers. */
  airCompany?: string[];
}
