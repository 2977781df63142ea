import { type ETrainSeatType } from '../../src/booking/core/booking.enums';

/* The odd field names are those of the booking service's replies. */

interface Journey {
  departureTime: Date;
  arrivalTime: Date;
  /** Ids of the cities. */
  departureplaceCode: string;
  arrivalplaceCode: string;
}

export interface Flight extends Journey {
  airlineName: string;
  airlineCode: string;
  flightNo: string;
  /** Names of the cities. */
  departureplace: string;
  arrivalplace: string;
  /** Names of the airports. */
  departurePlaceName: string;
  arrivalPlaceName: string;
  departurePlaceTerminal: string;
  arrivalPlaceTerminal: string;
  cabinLevel: string;
  cabinCode: string;
  flightDetail: FlightDetail;
}

/** Sent as JSON text, except in the reply with all orders of a trip. */
export interface FlightDetail {
  airlineName: string;
  flightNo: string;
  aircraft: { code: string; shape: string };
  codeShare: boolean;
  codeShareFlightNo?: string;
  cabinCode: string;
  cabinName: string;
  hasBreakfast: boolean;
}

export interface Train extends Journey {
  trainNo: string;
  /** Names of the cities. */
  departurePlace: string;
  arrivalPlace: string;
  departureStation: string;
  arrivalStation: string;
  seatType: ETrainSeatType;
}

export interface Stay {
  hotelId: string;
  hotelName: string;
  hotelAddress: string;
  /** The id of the city. */
  placeId: string;
  placeName: string;
  checkinTime: Date;
  checkoutTime: Date;
  roomTypeId: string;
  roomType: string;
  roomProductTypeName: string;
  bedTypeName: string;
  /** The price of each night, in yuan. */
  dayPrice: { checkInDate: Date; price: number }[];
}

/** Exactly one of these fields is set. */
export interface Product {
  flight?: Flight;
  train?: Train;
  hotel?: Stay;
}

export type Category = keyof Product;

export const categoryOf = ({ flight, train }: Product): Category => (flight ? 'flight' : train ? 'train' : 'hotel');

export const startOf = ({ flight, train, hotel }: Product): Date =>
  (flight ?? train)?.departureTime ?? hotel!.checkinTime;

export const secondsOf = ({ departureTime, arrivalTime }: Journey): number =>
  (arrivalTime.getTime() - departureTime.getTime()) / 1000;

/** For notifications and payments. */
export function titleOf({ flight, train, hotel }: Product): string {
  if (flight) return `机票 ${flight.flightNo} ${flight.departureplace}—${flight.arrivalplace}`;
  if (train) return `火车票 ${train.trainNo} ${train.departureStation}—${train.arrivalStation}`;
  return `酒店 ${hotel!.hotelName}`;
}
