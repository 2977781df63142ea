import { type TripQuery } from '@models/trip/trip-query';
import { type RouteRecord, groupByTime, priceOf, tripDays } from './solutions';

const june = (day: number) => `2027-06-0${day}T12:00:00`;

it.each([
  ['one way', false, [2, 4], ['06月02日', '06月04日']],
  ['with the way home', true, [2, 4], ['06月02日', '06月04日', '06月05日']],
  ['two cities on one day', false, [2, 2], ['06月02日', '06月02日']],
  ['no city', true, [], []],
])('lists the days of a trip: %s', (_, isRoundTrip, arrivals, days) => {
  const destinationPlacesInfo = arrivals.map((day) => ({
    latestArrivalDateTime: june(day),
    earliestGoBackDateTime: june(day + 1),
  }));
  expect(tripDays({ isRoundTrip, query: { destinationPlacesInfo } as TripQuery }, {})).toEqual(days);
});

it('shows a route under all headings of its day, and adds up the prices of all routes', () => {
  const routes = [
    { id: 'out', type: 1, route: { departTime: june(2), arrivalTime: june(3), price: 530.5 } },
    null,
    { id: 'stay', type: 2, route: { checkInDate: june(2), checkOutDate: june(4), price: 800 } },
    { id: 'home', type: 1, route: { departTime: june(5), price: 500 } },
  ] as (RouteRecord | null)[];
  const groups = groupByTime(['06月02日', '06月02日', '06月04日'], routes, {});
  expect(groups.map((group) => group.routes.map(({ id }) => id))).toEqual([['out', 'stay'], ['out', 'stay'], []]);
  expect(priceOf(routes)).toBe(1830.5);
});

it('uses the time zone of the city for each day', () => {
  const cities = { beijing: {}, newYork: { timezone: 'America/New_York' } };
  const stay = {
    destinationPlace: 'newYork',
    latestArrivalDateTime: '2027-02-09T20:00:00-05:00',
    earliestGoBackDateTime: '2027-02-11T18:00:00-05:00',
  };
  const plan = { isRoundTrip: true, query: { destinationPlacesInfo: [stay] } as unknown as TripQuery };
  const routes = [
    { id: 'out', type: 1, route: { fromCity: 'beijing', toCity: 'newYork', departTime: '2027-02-09T13:00:00+08:00' } },
    { id: 'stay', type: 2, route: { city: 'newYork', checkInDate: '2027-02-09T18:00:00-05:00' } },
    { id: 'home', type: 1, route: { fromCity: 'newYork', departTime: '2027-02-11T22:00:00-05:00' } },
  ] as RouteRecord[];
  const shown = (known: typeof cities | { beijing: object }) =>
    groupByTime(tripDays(plan, known), routes, known).map((group) => [group.day, ...group.routes.map(({ id }) => id)]);
  expect(shown(cities)).toEqual([
    ['02月09日', 'out', 'stay'],
    ['02月11日', 'home'],
  ]);
  // Even if a city can't be loaded, no route is missing.
  expect(shown({ beijing: {} })).toEqual([
    ['02月10日', 'out', 'stay'],
    ['02月12日', 'home'],
  ]);
});
