/*
 * Invents the fares of a flight and turns a chosen fare into an offer that an order can hold.
 * `faresOf` derives prices from the flight number and departure time, then takes off the seats
 * that `soldOn` finds in the orders. `flightOfferOf` copies price, rules and fees from the fare,
 * and times and places from the departure.
 */
import { type Database } from '../../core/database';
import { type Offer, orders, type Price } from '../../tables/orders';
import { cityOf, kilometres } from '../../world/cities';
import { type Departure, pseudoRandom } from '../../world/flights/timetable';
import { type Flight, type FlightDetail } from '../../world/products';
import { isPending, isValid } from '../orders/booking';

/** One supplier's price for one class of a flight. */
export interface Fare extends Pick<Offer, 'supplier' | 'rules' | 'refundFee' | 'changeFee'> {
  /** The airline's letter for the class. */
  letter: string;
  cabin: 'ECONOMY' | 'PREMIUM_ECONOMY' | 'BUSINESS' | 'FIRST';
  /** The fare in percent of the full economy fare. */
  percent: number;
  price: Price;
  /**
   * Seats still free, after those in existing orders are taken off.
   */
  seats: number;
}

/** The cheapest fare comes first. Prices differ from day to day. */
export function faresOf(db: Database, flight: Departure): Fare[] {
  if (flight.isSoldOut) return [];
  const { flightNo, departureTime, fullFare, legs } = flight;
  // Depends on nothing but the flight number and the departure time, so a repeated search shows
  // the same prices.
  const luck = pseudoRandom(flightNo, departureTime.getTime());
  // From 38 to 63 percent for one leg, and 8 points less for each further leg. If `luck` is 100,
  // the remainder is 22, which gives 60 percent for one leg and 52 for two.
  const lowest = 38 + (luck % 26) - (legs.length - 1) * 8;
  const second = luck % 4 ? 'ctrip' : 'meiya';
  // Keep the rows in ascending order of percent: nothing sorts them later, and the cheapest must
  // come first. The second row is at most 77 percent, so it stays below the full fare.
  const classes: [Fare['letter'], Fare['cabin'], percent: number, seats: number, supplier: string, fee: number][] = [
    ['V', 'ECONOMY', lowest, 2, second, 30],
    ['M', 'ECONOMY', lowest + 14, 40, 'meiya', 20],
    ['Y', 'ECONOMY', 100, 80, second, 10],
    luck % 3 ? ['C', 'BUSINESS', 240, 6, 'meiya', 5] : ['W', 'PREMIUM_ECONOMY', 130, 8, 'meiya', 10],
    ['F', 'FIRST', 300, 4, 'meiya', 5],
  ];
  // The distance runs from the first airport's city to the last one's, but the surcharge is due
  // per leg: two legs over 1000 km in total cost 60.
  const fuel = kilometres(legs[0].from.city.id, legs[legs.length - 1].to.city.id) > 800 ? 30 : 20;
  // Each order takes one seat of its class. Class V starts with 2, so two orders remove it from
  // the list.
  const sold = soldOn(db, flight);

  return classes
    .map(([letter, cabin, percent, seats, supplier, fee]) => {
      // Rounds to whole tens: a full fare of 1240 at 60 percent is 744 and becomes 740.
      const ticket = Math.round((fullFare * percent) / 1000) * 10;
      // Based on the rounded ticket price, without fuel and construction: 30 percent of 740 is
      // 222.
      const charge = Math.round((ticket * fee) / 100);
      return {
        ...{ letter, cabin, percent, supplier, refundFee: charge, changeFee: charge },
        price: { ticket, fuel: fuel * legs.length, construction: 50 * legs.length },
        seats: seats - sold.filter((each) => each === letter).length,
        rules: `起飞前退票或改签，收取票面价${fee}%的手续费（¥${charge}/人）；起飞后不得退改。不得签转。`,
      };
    })
    .filter(({ seats }) => seats > 0);
}

/** The offer for one seat. `cabinLevel` is the name of its class. */
export function flightOfferOf(
  departure: Departure,
  { letter: cabinCode, price, supplier, rules, refundFee, changeFee }: Fare,
  {
    departureplaceCode,
    arrivalplaceCode,
    cabinLevel,
  }: Pick<Flight, 'departureplaceCode' | 'arrivalplaceCode' | 'cabinLevel'>,
  detail: Partial<FlightDetail> = {},
): Offer {
  const { flightNo, airline, aircraft, partner, departureTime, arrivalTime, legs } = departure;
  // Only the two ends of the journey appear in the offer, not the airports between the legs.
  const [{ from }, { to }] = [legs[0], legs[legs.length - 1]];
  // `detail` is spread last, so the caller's values replace these defaults.
  const flightDetail: FlightDetail = {
    ...{ airlineName: airline.shortName, flightNo, aircraft, codeShare: !!partner },
    ...{ cabinCode, cabinName: cabinLevel, hasBreakfast: false },
    ...detail,
  };
  return {
    ...{ price, supplier, rules, refundFee, changeFee },
    flight: {
      ...{ flightNo, departureTime, arrivalTime, departureplaceCode, arrivalplaceCode, cabinCode, cabinLevel },
      flightDetail,
      airlineName: airline.shortName,
      airlineCode: airline.code,
      departureplace: cityOf(departureplaceCode).name,
      arrivalplace: cityOf(arrivalplaceCode).name,
      departurePlaceName: from.name,
      arrivalPlaceName: to.name,
      departurePlaceTerminal: from.terminal || '--',
      arrivalPlaceTerminal: to.terminal || '--',
    },
  };
}

/** The class letter of each seat that is sold or reserved. */
function soldOn(db: Database, { flightNo, departureTime }: Departure): string[] {
  // The plus signs compare the times as numbers, because two Date objects with the same time
  // aren't equal under ===. Pending orders count too, so a seat is held before its order becomes
  // valid.
  return db
    .table(orders)
    .find()
    .filter(({ flight }) => flight?.flightNo === flightNo && +flight.departureTime === +departureTime)
    .filter((order) => isValid(order) || isPending(order))
    .map(({ flight }) => flight!.cabinCode);
}
