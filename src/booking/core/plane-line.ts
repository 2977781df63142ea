import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';

/** A flight on a form or in an order, with the fields that `plan-line` and its modal show. */
export interface PlaneLine {
  /** The names of the cities. */
  departureName?: string;
  arrivalName?: string;
  /** The names of the airports. */
  departurePlaceName?: string;
  arrivalPlaceName?: string;
  /** "--" if there is no terminal. */
  departurePlaceTerminal?: string;
  arrivalPlaceTerminal?: string;
  departureTime?: Time;
  arrivalTime?: Time;
  stopNumber?: number;
  flightDetail?: Partial<PlaneFlightDetail> | null;
  /** The current fare, and the old fare if it has changed. */
  ticketPrice?: Yuan;
  oldTicketPrice?: Yuan;
}

/** The data about the flight that an order stores as JSON text. */
export interface PlaneFlightDetail {
  airlineName: string;
  flightNo: string;
  aircraft: Aircraft;
  codeShare: boolean;
  codeShareFlightNo?: string;
  cabinCode: string;
  cabinName: string;
  hasBreakfast: boolean;
  /** The city where passengers change planes. */
  transferCity?: string;
}

export interface Aircraft {
  code: string;
  /** An `EPlaneShape`, or empty. */
  shape: string;
}
