import { type Yuan } from '@shared/money';
import { type Aircraft } from '../../core/plane-line';
import { type SeatCount } from '../../core/results/seats';
import { type PlanePlace } from '../plane-records';

/*
 * Flights and their prices, as the booking service writes them.
 */

export interface FlightReply {
  airlineCode: string;
  flightNo: string;
  codeShare: boolean;
  codeShareFlightNo?: string | null;
  departureTime: string | number;
  arrivalTime: string | number;
  contractNo?: string | null;
  multipleSegments: boolean;
  prices?: { currency?: { value?: Yuan } | null; orderMode?: string | null } | null;
  tmc?: string[] | null;
  segments?: SegmentReply[] | null;
  stopNumber: number;
}

export interface SegmentReply {
  intervalTime: number;
  airline?: AirlineReply | null;
  /**
   * The partner, whose short name stands before its flight number. Assumed: what is known of the service doesn't name
   * the field. Without it the number stands alone.
   */
  codeShareAirline?: AirlineReply | null;
  departurePlace: Partial<PlanePlace>;
  arrivalPlace: Partial<PlanePlace>;
  aircraft?: Partial<Aircraft> | null;
}

interface AirlineReply {
  code?: string;
  name?: string;
  chineseName?: string;
  /** The short name. */
  chineseAcronymMedium?: string;
  countryCode?: string;
}

export interface CabinReply {
  /** The letter under which the airline sells the seats. */
  cabinName: string;
  /** The class in general: a key of `ECabinTypeText`. */
  cabinCode: string;
  /** The fare in percent of the full one. */
  discount: number | string;
  seatCount: SeatCount;
  feeList?: { feeType: string; price: { value: Yuan } }[] | null;
  infoChange: { description?: string | null };
  contractNo?: string | null;
  hint?: string | null;
  tmc: string;
  logoUrl: string;
}

export interface AirlineSeatClass {
  airlineSeatCode: string;
  /** The airline's own name for it. */
  airlineSeatLevel: string;
}
