import { type Yuan } from '@shared/money';
import { type Aircraft } from '../../core/plane-line';
import { type SeatCount } from '../../core/results/seats';
import { type PlanePlace } from '../plane-records';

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
   * The partner airline, whose short name is shown before the partner's flight number. The name of this field is a
   * guess: if it is wrong, only the number is shown.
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
  /** The airline's letter for the class. */
  cabinName: string;
  /** The type of the class: a key of `ECabinTypeText`. */
  cabinCode: string;
  /** The fare in percent of the full fare. */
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
  /** The airline's name for the class. */
  airlineSeatLevel: string;
}
