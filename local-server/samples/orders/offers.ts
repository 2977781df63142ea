/*
 * Makes flight, train and hotel offers for sample orders. Flights and trains share `journeyOf`,
 * which works out the times from the distance, while stays pick a real hotel and room of the
 * sample world and replace the prices. In all three the price parts add up to `total`, so callers
 * decide what an order costs.
 */
import { formatDate, HOME_ZONE } from '@shared/dates';
import { toFen, toYuan } from '@shared/money';
import { ETrainSeatType } from '../../../src/booking/core/booking.enums';
import { offerOf } from '../../rules/hotels/stays';
import { trainRules } from '../../rules/trains/offers';
import { type Offer } from '../../tables/orders';
import { cityOf, kilometres } from '../../world/cities';
import { airlines, fleet } from '../../world/flights/airlines';
import { airportsNear, inTurn } from '../../world/flights/airports';
import { townOf } from '../../world/hotels/areas';
import { type Hotel, hotelsOf } from '../../world/hotels/hotels';
import { dayOf, roomsOf } from '../../world/hotels/rooms';
import { stationsOf } from '../../world/trains/stations';

/* The functions below derive an offer's details from its number `at`. `total` is the price in yuan. */

export interface Route {
  /** Ids of cities. */
  from: string;
  to: string;
  /**
   * Either end of the journey, depending on `isArrival`.
   */
  time: Date;
  /** True: the journey ends at `time`. Otherwise, it starts at `time`. */
  isArrival?: boolean;
}

/**
 * Adds 30 minutes to the travel time and rounds to 5 minutes. At 12 km a minute, 1150 km take
 * 125.8 minutes, which becomes 125. For an arrival the start is moved back by this duration, so
 * `time` stays exact.
 */
function journeyOf({ from, to, time, isArrival }: Route, kilometresAMinute: number) {
  const duration = Math.round((30 + kilometres(from, to) / kilometresAMinute) / 5) * 5 * 60_000;
  const start = time.getTime() - (isArrival ? duration : 0);
  const times = { departureTime: new Date(start), arrivalTime: new Date(start + duration) };
  return { ...times, departureplaceCode: from, arrivalplaceCode: to };
}

export function sampleFlight(route: Route, at: number, total: number): Offer {
  const { shortName: airlineName, code: airlineCode } = inTurn(airlines, at);
  const aircraft = inTurn(fleet, at);
  // `inTurn` uses the same number for both cities, so another `at` can give other airports on the
  // same route.
  const [origin, end] = [route.from, route.to].map((city) => inTurn(airportsNear(city), at));
  const [from, to] = [cityOf(route.from).name, cityOf(route.to).name];
  const flightNo = `${airlineCode}${1700 + at}`;
  const cabin = { cabinCode: 'Y', cabinName: '经济舱' };
  const hasBreakfast = at % 2 === 0;
  // Fuel and construction are taken out of the ticket price first: a total of 500 gives 420 + 30 +
  // 50. The total must therefore exceed 80.
  return {
    flight: {
      ...{ ...journeyOf(route, 12), airlineName, airlineCode, flightNo, departureplace: from, arrivalplace: to },
      departurePlaceName: origin.name,
      arrivalPlaceName: end.name,
      departurePlaceTerminal: origin.terminal || '--',
      arrivalPlaceTerminal: end.terminal || '--',
      cabinLevel: cabin.cabinName,
      cabinCode: cabin.cabinCode,
      flightDetail: { airlineName, flightNo, aircraft, codeShare: false, ...cabin, hasBreakfast },
    },
    price: { ticket: total - 80, fuel: 30, construction: 50 },
    supplier: 'meiya',
    rules: '起飞前退票或改签，收取票面价10%的手续费；起飞后不得退改。不得签转。',
  };
}

/**
 * The seat class follows from `at` and does not affect the price. Both cities need a fast station,
 * since the first one is used.
 */
export function sampleTrain(route: Route, at: number, total: number): Offer {
  const [from, to] = [cityOf(route.from).name, cityOf(route.to).name];
  return {
    train: {
      ...{ ...journeyOf(route, 4), departurePlace: from, arrivalPlace: to },
      trainNo: `G${7300 + at}`,
      departureStation: stationsOf(route.from).fast[0],
      arrivalStation: stationsOf(route.to).fast[0],
      seatType: at % 4 === 3 ? ETrainSeatType.FIRST_SEAT : ETrainSeatType.SECOND_SEAT,
    },
    price: { ticket: total },
    supplier: 'meiya',
    rules: trainRules,
  };
}

/** A room in one of the city's hotels whose prices are near `total`. */
export function sampleStay(placeId: string, checkIn: Date, length: number, at: number, total: number): Offer {
  // The date is read in the home zone, so the first night does not depend on the zone of the
  // machine.
  const first = dayOf(formatDate(checkIn, 'YYYY-MM-DD', HOME_ZONE));
  const nights = Array.from({ length }, (_, night) => first + night);
  const usual = Math.floor(total / length);
  const off = ({ price }: Hotel) => Math.abs(price - usual);
  // Sorts a copy, so the list from `hotelsOf` keeps its order. `at` then picks among the ten
  // hotels closest in price; a town with fewer must still have one at that position.
  const hotel = [...hotelsOf(townOf(placeId)!)].sort((a, b) => off(a) - off(b))[at % 10];
  const [room] = roomsOf(hotel, nights);
  // The first night takes the rounding difference, calculated in fen to stay exact. A total of
  // 1000 for 3 nights gives 334, 333 and 333.
  const prices = nights.map((_, night) => (night ? usual : toYuan(toFen(total) - toFen(usual) * (length - 1))));
  return offerOf(hotel, room, { ...room.rates[0], prices }, nights);
}
