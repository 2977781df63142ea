import { type Dayjs } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { EPlaneStyleText } from '../core/booking.enums';
import { type Aircraft } from '../core/plane-line';
import { type SeatCount } from '../core/results/seats';

/** One flight in a search result. Durations are in seconds, amounts in yuan. */
export interface PlaneItem {
  airlineCode: string;
  flightNo: string;
  codeShare: boolean;
  /** The partner airline's short name, if known, and its flight number, such as 东航MU5101. */
  codeShareFlightNo: string;
  /** Both times are in the time zones of their cities. */
  depDateTime: Dayjs;
  arrDateTime: Dayjs;
  /** From departure to arrival, including the wait for a connecting flight. */
  intervalTime: number;
  contractNo: string;
  /** The lowest fare, or empty. */
  prices: string;
  orderMode: string;
  /** The codes of the suppliers that sell this flight. */
  tmc: string[];
  multipleSegments: boolean;
  /** Never empty. */
  segments: PlaneSegment[];
  stopNumber: number;

  /**
   * `cabins` has the flight's prices, and `toggle` says whether they are shown. Sorting or filtering the list changes
   * neither.
   */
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

/** The price of one supplier for one class of seats, for one person. */
export interface PlaneCabin {
  /** The sum of all fees except the service fee and the discount. */
  totalPrice: number;
  /** Empty if there is no fare. */
  ticketPrice: string;
  /** The fees. The keys are their types, such as "FUEL". */
  price: Partial<Record<string, Yuan>>;
  cabinName: string;
  /** The airline's letter for the class. */
  cabinCode: string;
  /** Such as 全价 or 7.5折. */
  discount: string;
  seatCount: SeatCount;
  contractNo: string;
  hint: string;
  tmc: string;
  logo: string;
  /** The rules for refunds and changes. */
  infoChange: string;
}

export function arrivalOf({ segments }: PlaneItem): PlanePlace {
  return segments[segments.length - 1].arrivalPlace;
}

/** The cities where passengers change planes. */
export function transferOf({ multipleSegments, segments }: PlaneItem): string | undefined {
  const changes = multipleSegments ? segments.slice(1) : [];
  return changes.map(({ departurePlace }) => departurePlace.cityChineseName).join('、') || undefined;
}

export function sizeOf(aircraft: Aircraft | undefined): string {
  const size = EPlaneStyleText[aircraft?.shape ?? ''];
  return size ? `(${size})` : '';
}
