/*
 * Makes up the offers that sample orders are based on: a flight, a train or a stay, each with its
 * price, supplier and rules. Flights and trains share journeyOf, which works out both times from
 * the distance and one fixed time. The caller sets the total, and the parts of a price are fitted
 * to it, so that they add up to what the order costs.
 */
import { toFen, toYuan } from '@shared/money';
import { ETrainSeatType } from '../../../src/booking/core/booking.enums';
import { sampleId } from '../../core/samples';
import { airlines, fleet } from '../flights/airlines';
import { airportsNear, inTurn } from '../flights/airports';
import { stationsOf } from '../trains/stations';
import { cityOf, kilometres } from '../trips/cities';
import { type Offer } from './order';

/*
 * What the sample orders were made for. `at` tells offers on one route apart; `total` is what one costs, in yuan.
 */

export interface Route {
  /** Ids of cities. */
  from: string;
  to: string;
  time: Date;
  /** The time is that of the arrival. */
  isArrival?: boolean;
}

function journeyOf({ from, to, time, isArrival }: Route, kilometresAMinute: number) {
  // Half an hour plus the way itself, rounded to five minutes: 1000 kilometres at 12 a minute come
  // to 113.3 minutes, which gives 115.
  const duration = Math.round((30 + kilometres(from, to) / kilometresAMinute) / 5) * 5 * 60_000;
  // For an arrival at 12:00 and 115 minutes, the start is 10:05. Without isArrival the journey
  // starts at 12:00.
  const start = time.getTime() - (isArrival ? duration : 0);
  const times = { departureTime: new Date(start), arrivalTime: new Date(start + duration) };
  // These codes are the ids of the cities, not of airports or stations.
  return { ...times, departureplaceCode: from, arrivalplaceCode: to };
}

export function sampleFlight(route: Route, at: number, total: number): Offer {
  const { shortName: airlineName, code: airlineCode } = inTurn(airlines, at);
  const aircraft = inTurn(fleet, at);
  // `at` picks the airport at both ends, just as it picks the airline and the aircraft above.
  const [origin, end] = [route.from, route.to].map((city) => inTurn(airportsNear(city), at));
  const [from, to] = [cityOf(route.from).name, cityOf(route.to).name];
  const flightNo = `${airlineCode}${1700 + at}`;
  const cabin = { cabinCode: 'Y', cabinName: '经济舱' };
  const hasBreakfast = at % 2 === 0;
  // Fuel and construction take 80 yuan of the total and the ticket is the rest: 880 gives 800 + 30
  // + 50. The total therefore has to be above 80.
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

export const trainRules = '开车前退票，收取票面价5%的退票费；开车后不得退票。';

export function sampleTrain(route: Route, at: number, total: number): Offer {
  const [from, to] = [cityOf(route.from).name, cityOf(route.to).name];
  // Leaves from and arrives at the first fast station of each city. Every fourth offer, with `at`
  // 3, 7 and so on, is first class.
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

const day = 24 * 60 * 60 * 1000;

export function sampleStay(placeId: string, checkinTime: Date, nights: number, at: number, total: number): Offer {
  const placeName = cityOf(placeId).name;
  // Whole yuan for each night but the first. There has to be at least one night, as the total is
  // divided by them.
  const usual = Math.floor(total / nights);
  // The first night takes what rounding left over, so the nights add up to the total: 1000 yuan
  // for three nights give 334, 333 and 333. The subtraction is done in fen and turned back into
  // yuan.
  const dayPrice = Array.from({ length: nights }, (_, night) => ({
    checkInDate: new Date(checkinTime.getTime() + night * day),
    price: night ? usual : toYuan(toFen(total) - toFen(usual) * (nights - 1)),
  }));
  // Check-out is at the same hour as check-in, as many times 24 hours later as there are nights.
  return {
    hotel: {
      ...{ placeId, placeName, checkinTime, dayPrice },
      checkoutTime: new Date(checkinTime.getTime() + nights * day),
      hotelId: sampleId('hotel', placeId),
      hotelName: `${placeName}云栖商务酒店`,
      hotelAddress: `${placeName}市中心人民路${100 + at}号`,
      roomTypeId: sampleId('room', placeId),
      roomType: '高级大床房',
      roomProductTypeName: '高级大床房（含双早）',
      bedTypeName: '大床',
    },
    price: { ticket: total },
    supplier: 'ctrip',
    rules: '入住当日结束前可免费取消。',
    allowsReturn: true,
  };
}
