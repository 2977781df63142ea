import { type Dayjs } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { EPlaneStyleText } from '../core/booking.enums';
import { type Aircraft } from '../core/plane-line';
import { type SeatCount } from '../core/results/seats';

/** One flight of a search. Durations are seconds, amounts yuan. */
export interface PlaneItem {
  airlineCode: string;
  flightNo: string;
  codeShare: boolean;
  /** With the short name of the partner before it, where that is known. */
  codeShareFlightNo: string;
  /** On the clocks of their places. */
  depDateTime: Dayjs;
  arrDateTime: Dayjs;
  /** From departure to arrival, with the wait for a connection. */
  intervalTime: number;
  contractNo: string;
  /** The lowest fare; empty where there is none. */
  prices: string;
  orderMode: string;
  /** The suppliers that offer it. */
  tmc: string[];
  multipleSegments: boolean;
  /** At least one. */
  segments: PlaneSegment[];
  stopNumber: number;

  /** The row keeps `cabins` and `toggle` here, so that they outlast sorting and filtering. */
  cabins?: PlaneCabin[];
  toggle?: boolean;
}

export interface PlaneSegment {
  intervalTime: number;
  airline: { chineseName: string; code: string; countryCode: string; name: string };
  departurePlace: PlanePlace;
  arrivalPlace: PlanePlace;
  aircraft: Aircraft;
}

export interface PlanePlace {
  airportChineseName: string;
  airportIata: string;
  cityChineseName: string;
  cityId: string;
  countryChineseName: string;
  terminal: string;
}

/** What one supplier asks for one class of seats on a flight, for each person. */
export interface PlaneCabin {
  /** All fees but the service fee and the discount. */
  totalPrice: number;
  /** Empty where there is no fare. */
  ticketPrice: string;
  /** The fees by their kinds. */
  price: Partial<Record<string, Yuan>>;
  cabinName: string;
  /** The letter under which the airline sells the class. */
  cabinCode: string;
  /** "全价", "7.5折". */
  discount: string;
  seatCount: SeatCount;
  contractNo: string;
  hint: string;
  tmc: string;
  logo: string;
  /** The rules for refunds and changes. */
  infoChange: string;
}

/** Where the journey ends: a connecting flight does not end where its first segment does. */
export function arrivalOf({ segments }: PlaneItem): PlanePlace {
  return segments[segments.length - 1].arrivalPlace;
}

/** The cities where passengers change planes. */
export function transferOf({ multipleSegments, segments }: PlaneItem): string | undefined {
  const changes = multipleSegments ? segments.slice(1) : [];
  return changes.map(({ departurePlace }) => departurePlace.cityChineseName).join('、') || undefined;
}

/** "(宽)"; empty where the size is unknown. */
export function sizeOf(aircraft: Aircraft | undefined): string {
  const size = EPlaneStyleText[aircraft?.shape ?? ''];
  return size ? `(${size})` : '';
}
