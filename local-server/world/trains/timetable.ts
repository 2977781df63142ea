import { ETrainSeatType as Seat } from '../../../src/booking/core/booking.enums';
import { sampleId } from '../../core/samples';
import { cityOf, kilometres } from '../cities';
import { placeOf } from '../places';
import { type Train } from '../products';
import { isJunction, stationsOf } from './stations';

/** A train on one day. `timetable()` counts booked seats as free. */
export interface Run extends Omit<Train, 'seatType'> {
  classes: { seatType: Seat; fare: number; seats: number }[];
}

interface Kind {
  letter: string;
  isFast: boolean;
  /** The straight-line distance per hour, with all stops, in km/h. */
  speed: number;
  /** The fare in yuan per kilometre. More than 0.6 usually exceeds the travel budget. */
  rates: Partial<Record<Seat, number>>;
}

const highSpeed: Kind = {
  ...{ letter: 'G', isFast: true, speed: 215 },
  rates: { [Seat.SECOND_SEAT]: 0.54, [Seat.FIRST_SEAT]: 0.88, [Seat.BUSINESS_SEAT]: 1.8 },
};
const express: Kind = {
  ...{ letter: 'D', isFast: true, speed: 165 },
  rates: { [Seat.SECOND_SEAT]: 0.4, [Seat.FIRST_SEAT]: 0.64, [Seat.NO_SEAT]: 0.4 },
};
const ordinary: Kind = {
  ...{ letter: 'K', isFast: false, speed: 75 },
  rates: { [Seat.HARD_SEAT]: 0.16, [Seat.HARD_SLEEPER]: 0.3, [Seat.SOFT_SLEEPER]: 0.47, [Seat.NO_SEAT]: 0.16 },
};
const nightTrain: Kind = {
  ...{ letter: 'Z', isFast: false, speed: 100 },
  rates: { [Seat.HARD_SEAT]: 0.16, [Seat.HARD_SLEEPER]: 0.3, [Seat.SOFT_SLEEPER]: 0.47 },
};

const kindsOfTheDay = [highSpeed, highSpeed, express, highSpeed, ordinary, highSpeed, express];

/** The first departure and the last fast train's arrival, in minutes since midnight. */
const [morning, night] = [6 * 60, 23 * 60 + 30];

/** A whole number below `limit` that looks random, but is always the same for the same names. */
const pseudoRandomBelow = (limit: number, ...names: (string | number)[]) =>
  parseInt(sampleId(...names).slice(0, 8), 16) % limit;

/**
 * Sorted by departure. Times are the same every day, but free seats differ. No train goes further than 2500 km or
 * across the border.
 */
export function timetable(from: string, to: string, day: string): Run[] {
  const midnight = Date.parse(`${day}T00:00:00+08:00`);
  const distance = kilometres(from, to);
  const isInland = [from, to].map(placeOf).every((place) => place?.latitude && !place.isAbroad);
  if (!isInland || from === to || distance > 2500 || Number.isNaN(midnight)) return [];

  const count = [from, to].every(isJunction) ? 22 + pseudoRandomBelow(6, from, to) : 7 + pseudoRandomBelow(5, from, to);
  const firstNumber = 100 + pseudoRandomBelow(80, 'line', from, to) * 100;

  const runs = Array.from({ length: count }, (_, at): Run => {
    const isLast = at === count - 1;
    const kind = isLast ? nightTrain : kindsOfTheDay[at % kindsOfTheDay.length];
    const trainNo = `${kind.letter}${firstNumber + 2 * at + 1}`;
    const minutes = Math.round(12 + (distance / kind.speed) * (60 + pseudoRandomBelow(12, 'stops', trainNo)));
    const gap = Math.floor(((kind.isFast ? night - minutes : night) - morning) / count);
    // The night train arrives after midnight, even on a short route.
    const start = isLast
      ? Math.max(20 * 60 + 48, 24 * 60 + 14 - minutes)
      : morning + at * gap + pseudoRandomBelow(gap, trainNo);
    const stationIn = (place: string) => {
      const { fast, slow } = stationsOf(place);
      return kind.isFast ? (fast[pseudoRandomBelow(2 * fast.length, place, trainNo)] ?? fast[0]) : slow;
    };
    return {
      trainNo,
      departureTime: new Date(midnight + start * 60_000),
      arrivalTime: new Date(midnight + (start + minutes) * 60_000),
      ...{ departureplaceCode: from, departurePlace: cityOf(from).name, departureStation: stationIn(from) },
      ...{ arrivalplaceCode: to, arrivalPlace: cityOf(to).name, arrivalStation: stationIn(to) },
      classes: Object.entries(kind.rates).map(([seatType, rate], rank) => ({
        seatType: Number(seatType),
        fare: Math.max(8 + rank, Math.round(distance * rate * 2) / 2),
        seats: seatsOf(pseudoRandomBelow(100, day, trainNo, seatType)),
      })),
    };
  });
  return runs.sort((a, b) => a.departureTime.getTime() - b.departureTime.getTime());
}

/** About one class in eight is sold out, and one in four has few seats left. */
const seatsOf = (luck: number) => (luck < 12 ? 0 : luck < 36 ? 1 + ((luck - 12) % 12) : 2 * luck);
