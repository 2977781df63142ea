import { bend, flatten, spotAt, streetAt, streetBefore, unbend, type Flat, type Spot } from './terrain';

/** Cars use streets of this rank (0: motorways, 4: alleys). */
const rank = 3;

/** A car's route: along a street, a crossing street and a third street. */
export function wayBetween(from: Spot, to: Spot): Spot[] {
  const [start, end] = [from, to].map((spot) => unbend(flatten(spot)));
  const [first, last] = [start, end].map(({ y }) => nearestStreet('y', y));
  const across = first === last ? end.x : nearestStreet('x', (start.x + end.x) / 2);
  const turns = [
    start,
    { x: start.x, y: first },
    { x: across, y: first },
    { x: across, y: last },
    { x: end.x, y: last },
    end,
  ];
  const bends = turns.slice(1).flatMap((turn, at) => stepsBetween(turns[at], turn));
  return [from, ...bends.slice(0, -1).map((grid) => spotAt(bend(grid))), to];
}

export function metresBetween(a: Spot, b: Spot): number {
  const [from, to] = [flatten(a), flatten(b)];
  // The flat map stretches distances, most of all in the north.
  return Math.hypot(from.x - to.x, from.y - to.y) * Math.cos(((a.lat + b.lat) * Math.PI) / 360);
}

export function lengthOf(way: Spot[]): number {
  return way.slice(1).reduce((sum, spot, at) => sum + metresBetween(way[at], spot), 0);
}

/** The beginning of a route, or the whole route if `share` is 1. */
export function partOf(way: Spot[], share: number): Spot[] {
  let left = lengthOf(way) * Math.max(share, 0);
  for (let at = 1; at < way.length; at++) {
    const [from, to] = [way[at - 1], way[at]];
    const step = metresBetween(from, to);
    if (left < step) {
      const between = (axis: keyof Spot) => from[axis] + ((to[axis] - from[axis]) * left) / step;
      return [...way.slice(0, at), { lat: between('lat'), lng: between('lng') }];
    }
    left -= step;
  }
  return way;
}

function nearestStreet(axis: 'x' | 'y', place: number): number {
  const index = streetBefore(axis, rank, place);
  const [before, after] = [index, index + 1].map((each) => streetAt(axis, rank, each));
  return place - before < after - place ? before : after;
}

/** Streets are bent on the map, so a long street needs many points. */
function stepsBetween(from: Flat, to: Flat): Flat[] {
  const count = Math.min(100, Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / 150));
  return Array.from({ length: count }, (_, at) => ({
    x: from.x + ((to.x - from.x) * (at + 1)) / count,
    y: from.y + ((to.y - from.y) * (at + 1)) / count,
  }));
}
