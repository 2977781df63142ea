/*
 * Converts the service's replies about flights and cabins to the records that the pages use.
 * Missing values are replaced here, once, so that the pages need few checks of their own. The
 * functions only calculate and send no requests; the time zones and the airline's class names are
 * passed in.
 */
import { inZone } from '@shared/dates';
import { sumMoney } from '@shared/money';
import { type PlaneCabin, type PlaneItem, type PlanePlace, type PlaneSegment } from '../plane-records';
import { type AirlineSeatClass, type CabinReply, type FlightReply, type SegmentReply } from './plane-replies';

/*
 * These functions convert null texts to empty ones, because an order sends the texts back to the service. The service
 * would receive a null as an empty object.
 */

/** The name of a class if its airline has no name for it. */
const ECabinTypeText: Readonly<Partial<Record<string, string>>> = {
  ECONOMY: '经济舱',
  PREMIUM_ECONOMY: '高端经济舱',
  BUSINESS: '商务舱',
  FIRST: '头等舱',
};

/** `from` and `to` are the time zones of the two cities. */
export function formatPlaneList(
  flights: readonly FlightReply[] | null,
  [from, to]: readonly (string | undefined)[] = [],
): PlaneItem[] {
  return (flights ?? []).flatMap((flight) => {
    const { airlineCode, flightNo, codeShare, multipleSegments, stopNumber, prices, segments } = flight;
    // Returning an empty array makes `flatMap` leave the flight out. This keeps the rule that
    // `segments` is never empty, on which other code relies when it reads `segments[0]`.
    if (!segments?.length) return [];
    const partner = segments[0].codeShareAirline?.chineseAcronymMedium ?? '';
    // Each time gets the zone of its own city. The difference is still the real duration: from
    // 12:00 in 杭州 to 13:30 on the same day in 纽约 it is 14.5 hours, not 1.5.
    const [depDateTime, arrDateTime] = [inZone(flight.departureTime, from), inZone(flight.arrivalTime, to)];
    return {
      ...{ airlineCode, flightNo, codeShare, multipleSegments, stopNumber, depDateTime, arrDateTime },
      codeShareFlightNo: partner + (flight.codeShareFlightNo ?? ''),
      intervalTime: arrDateTime.diff(depDateTime, 'second'),
      contractNo: flight.contractNo ?? '',
      // An amount of 0 means that there is no price.
      prices: String(Number(prices?.currency?.value) || ''),
      orderMode: prices?.orderMode ?? '',
      tmc: flight.tmc ?? [],
      segments: segments.map(segmentOf),
    };
  });
}

/** Throws if the reply has no flight. */
export function formatPlaneCabin(
  [{ cabins }]: readonly { cabins?: CabinReply[] | null }[],
  seatClasses: readonly AirlineSeatClass[],
): PlaneCabin[] {
  return (cabins ?? []).map((cabin) => {
    // Kept as a list for the sum below. If a fee type occurs twice, `price` has only the last
    // amount, but `totalPrice` counts both.
    const fees = (cabin.feeList ?? []).map(({ feeType, price }) => [feeType, price.value] as const);
    const price = Object.fromEntries(fees);
    // Fees of 1000.10, 50.2, 50 and 5 give a total of 1105.3, whatever the service fee and the
    // discount are.
    const counted = fees.filter(([kind]) => kind !== 'SERVICE' && kind !== 'DISCOUNT');
    // Two names change their meaning here. The reply's `cabinName` is the airline's letter and
    // becomes `cabinCode`, while the reply's `cabinCode` is only the key for the general name.
    return {
      price,
      totalPrice: sumMoney(counted.map(([, amount]) => amount)),
      ticketPrice: 'TICKET' in price ? String(Number(price['TICKET'])) : '',
      cabinName: matchSeatCodeToName(seatClasses, cabin.cabinName) ?? ECabinTypeText[cabin.cabinCode] ?? '',
      cabinCode: cabin.cabinName ?? '',
      discount: discountText(Number(cabin.discount)),
      seatCount: cabin.seatCount,
      contractNo: cabin.contractNo ?? '',
      hint: cabin.hint ?? '',
      tmc: cabin.tmc,
      logo: cabin.logoUrl,
      infoChange: cabin.infoChange.description ?? '',
    };
  });
}

/**
 * An entry with an empty name is skipped, so that the caller's `??` can fall back to the general
 * name of the class.
 */
function matchSeatCodeToName(seatClasses: readonly AirlineSeatClass[], code: string): string | undefined {
  return seatClasses.find((seat) => seat.airlineSeatCode === code && seat.airlineSeatLevel)?.airlineSeatLevel;
}

/**
 * 75 gives 7.5折 and 42.6 is rounded to 43, which gives 4.3折. The comparison with 100 comes before
 * the rounding, so 99.6 gives 10折 and not 全价. A discount that is not a number gives an empty text.
 */
function discountText(percent: number): string {
  if (Number.isNaN(percent)) return '';
  return percent >= 100 ? '全价' : `${Math.round(percent) / 10}折`;
}

/**
 * For the airline's name `||` is used, so an empty short name also falls back to the long one. A
 * missing airline or aircraft becomes an object with empty texts, which lets readers use its
 * fields without a check.
 */
function segmentOf({ intervalTime, airline, departurePlace, arrivalPlace, aircraft }: SegmentReply): PlaneSegment {
  return {
    intervalTime,
    airline: {
      chineseName: airline?.chineseAcronymMedium || airline?.chineseName || '',
      code: airline?.code ?? '',
      countryCode: airline?.countryCode ?? '',
      name: airline?.name ?? '',
    },
    departurePlace: placeOf(departurePlace),
    arrivalPlace: placeOf(arrivalPlace),
    aircraft: { code: aircraft?.code ?? '', shape: aircraft?.shape ?? '' },
  };
}

/**
 * Lists each field instead of spreading the reply, so that nulls become empty texts and no
 * additional field gets through.
 */
function placeOf(place: Partial<PlanePlace>): PlanePlace {
  return {
    airportChineseName: place.airportChineseName ?? '',
    airportIata: place.airportIata ?? '',
    cityChineseName: place.cityChineseName ?? '',
    cityId: place.cityId ?? '',
    countryChineseName: place.countryChineseName ?? '',
    terminal: place.terminal ?? '',
  };
}
