import { sameClockIn } from '@shared/dates';
import { sampleId } from '../../core/samples';
import { codeOf, kilometres, sites } from '../cities';
import { type Airline, airlines, fleet } from './airlines';
import { type Airport, airportsNear, inTurn } from './airports';

/** One flight on one day. */
export interface Departure {
  flightNo: string;
  airline: Airline;
  aircraft: { code: string; shape: string };
  /** The airline that flies the plane, if `airline` only sells seats on it. */
  partner?: { airline: Airline; flightNo: string };
  departureTime: Date;
  arrivalTime: Date;
  /** Two if passengers have to change planes. */
  legs: Leg[];
  /** The number of stops at which passengers stay on board. */
  stopNumber: number;
  /** The full fare in economy class, in yuan. */
  fullFare: number;
  isSoldOut: boolean;
}

interface Leg {
  from: Airport;
  to: Airport;
  minutes: number;
}

/** A whole number that looks random, but is always the same for the same words. */
export const pseudoRandom = (...words: (string | number)[]): number => parseInt(sampleId(...words).slice(0, 8), 16);

const hubs = ['武汉', '郑州', '西安', '长沙', '广州', '北京', '青岛', '厦门'].map(codeOf);
const isBig = (id: string) => sites.some((site) => site.id === id);

/**
 * `day` is in the first place's time zone. Flight numbers and times are the same every day. Between cities less than
 * 200 km apart, all flights go through a third city.
 */
export function departuresOf(fromId: string, toId: string, day: string): Departure[] {
  const [origins, ends] = [fromId, toId].map(airportsNear);
  if (!origins.length || !ends.length || origins === ends) return [];
  const [from, to] = [origins[0].city, ends[0].city];
  const distance = kilometres(from.id, to.id);
  const isNear = distance < 200;
  const count = !isNear && isBig(fromId) && isBig(toId) ? 28 : 9;
  const hub = hubBetween(from.id, to.id);
  const midnight = sameClockIn(from.timezone, `${day}T00:00`);
  const route = pseudoRandom(from.id, to.id);

  return Array.from({ length: count }, (_, at) => {
    const luck = pseudoRandom(from.id, to.id, at);
    const [origin, end] = [inTurn(origins, route + at), inTurn(ends, route + at)];
    const connects = isNear || at % 9 === 4;
    const legs = connects ? [legOf(origin, hub, luck), legOf(hub, end, luck)] : [legOf(origin, end, luck)];
    const stopNumber = Number(!connects && distance > 1000 && at % 11 === 6);
    legs[0].minutes += stopNumber * 70;

    // The flights leave between 06:30 and 23:15.
    const start = midnight.add(390 + Math.round((at * 198) / (count - 1)) * 5 + (luck % 4) * 5, 'minute');
    const minutes = legs.reduce((sum, leg) => sum + leg.minutes, connects ? 95 : 0);
    const [airline, other] = [inTurn(airlines, route + at), inTurn(airlines, route + at + 3)];
    const number = 1001 + (route % 8000) + at * 26;
    return {
      ...{ airline, legs, stopNumber },
      flightNo: `${airline.code}${number}`,
      aircraft: inTurn(fleet, luck),
      partner: at % 6 === 2 ? { airline: other, flightNo: `${other.code}${number + 13}` } : undefined,
      departureTime: start.toDate(),
      arrivalTime: start.add(minutes, 'minute').toDate(),
      fullFare: Math.round(45 + distance * (distance > 3000 ? 0.08 : 0.11)) * 10,
      isSoldOut: at === 17,
    };
  });
}

function legOf(from: Airport, to: Airport, luck: number): Leg {
  const minutes = Math.round((35 + kilometres(from.city.id, to.city.id) / 12) / 5 + (luck % 3)) * 5;
  return { from, to, minutes };
}

/** The airport for changing planes, on the shortest way and at least 200 km from both ends. */
function hubBetween(from: string, to: string): Airport {
  const ways = hubs
    .map((hub) => ({ hub, legs: [kilometres(from, hub), kilometres(hub, to)] }))
    .filter(({ legs }) => Math.min(...legs) >= 200)
    .sort((a, b) => a.legs[0] + a.legs[1] - b.legs[0] - b.legs[1]);
  return airportsNear(ways[0].hub)[0];
}
