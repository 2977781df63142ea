import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';

/** One flight of a form or an order, as far as `plan-line` and its modal show it. */
export interface PlaneLine {
  /** Cities. */
  departureName?: string;
  arrivalName?: string;
  /** Airports. */
  departurePlaceName?: string;
  arrivalPlaceName?: string;
  /** "--" where there is none. */
  departurePlaceTerminal?: string;
  arrivalPlaceTerminal?: string;
  departureTime?: Time;
  arrivalTime?: Time;
  stopNumber?: number;
  flightDetail?: Partial<PlaneFlightDetail> | null;
  /** The fare, and what it was before it changed. */
  ticketPrice?: Yuan;
  oldTicketPrice?: Yuan;
}

/** What an order keeps about its flight, as JSON text. */
export interface PlaneFlightDetail {
  airlineName: string;
  flightNo: string;
  aircraft: Aircraft;
  codeShare: boolean;
  codeShareFlightNo?: string;
  cabinCode: string;
  cabinName: string;
  hasBreakfast: boolean;
  /** Where passengers change planes. */
  transferCity?: string;
}

export interface Aircraft {
  code: string;
  /** An `EPlaneShape`, or empty. */
  shape: string;
}
