/*
 * Checks how trips and stays get their default times, how a search becomes a trip, and how a
 * recent trip is stored and reused. The clock stands still at noon on 10 May 2030 in China, so the
 * expected days can be counted from the 10th. Times are compared as short texts of day and hour,
 * and routes through `routeText`.
 */
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { formatDate } from '@shared/dates';
import {
  type TripDefine,
  defaultTrip,
  formatHistoryTrip,
  formatToTrip,
  newDestination,
  routeText,
  setArrival,
} from './trip-define';

/**
 * Id and name are the same letter, so a route such as "A-B-A" shows directly which places were
 * used.
 */
const [a, b, c] = [...'ABC'].map((name) => ({ id: name, name }));
const times = ({ beginDate, endDate }: Pick<TripDefine, 'beginDate' | 'endDate'>) =>
  [beginDate, endDate].map((time) => formatDate(time, 'D HH:mm')).join(' - ');
const trip = (differences: Partial<TripDefine>) => ({ ...defaultTrip(), ...differences });

// Only `Date` is replaced. Timers keep running as usual.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-05-10T12:00:00+08:00') }));
afterEach(() => vi.useRealTimers());

it('starts with dates counted from today, written with the UTC offset of China', () => {
  expect(times(defaultTrip())).toBe('13 18:00 - 14 09:00');
  // The defaults are worked out at each call, not when the module loads: after the clock moves to
  // the 20th, they start on the 23rd.
  vi.setSystemTime(new Date('2030-05-20T23:59:00+08:00'));
  expect(times(defaultTrip())).toBe('23 18:00 - 24 09:00');
  expect(times(newDestination(a))).toBe('23 18:00 - 24 09:00');
  expect(defaultTrip().beginDate).toMatch(/:00\+08:00$/);
});

it.each([
  ['17:59', '15 18:00 - 16 09:00'],
  ['18:00', '16 18:00 - 17 09:00'],
])('adds a stay after one that ends on the 15th at %s', (end, expected) => {
  // `toISOString` writes 17:59 in China as 09:59 UTC. The hour must still be read as 17, which is
  // before 18, so the next stay begins the same evening.
  const previous = { ...newDestination(a), endDate: new Date(`2030-05-15T${end}+08:00`).toISOString() };
  expect(times(newDestination(b, previous))).toBe(expected);
});

it.each([
  ['14T08:59', '14 08:59 - 14 09:00'],
  ['14T09:00', '14 09:00 - 15 09:00'],
  ['20T23:00', '20 23:00 - 21 09:00'],
])('keeps the departure after an arrival at %s', (arrival, expected) => {
  // This stay ends on the 14th at 09:00. Arriving at 08:59 keeps that departure, but arriving at
  // exactly 09:00 moves it to the next morning.
  const stay = newDestination(a);
  setArrival(stay, new Date(`2030-05-${arrival}+08:00`));
  expect(times(stay)).toBe(expected);
});

const { HOTEL, FLIGHT } = EBudgetInfoType;
const leaveDate = '2030-05-21T10:00:00';

it.each([
  [{ bookingType: HOTEL, origin: a, leaveDate, arrivalDate: '2030-05-24T12:00:00' }, 'A', ['21 10:00 - 24 12:00']],
  [{ bookingType: FLIGHT, origin: a, leaveDate }, 'A-A', []],
  [{ bookingType: FLIGHT, origin: a, destination: b, leaveDate }, 'A-B-A', ['21 10:00 - 22 10:00']],
])('makes a trip from the search %j', (search, route, stays) => {
  // A hotel search turns its origin into the only stay, so the route has no start. A flight
  // without a destination gives no stay, and one without an end gets a single day.
  const made = formatToTrip(search);
  expect([routeText(made), made.destinationList.map(times)]).toEqual([route, stays]);
});

it('stores a recent trip without times, and reuses it with one stay after another', () => {
  // Each place is copied, so the renaming below doesn't touch the shared constants.
  const submitted = trip({ destinationList: [a, b, c].map((place) => newDestination({ ...place })) });
  const kept = formatHistoryTrip(submitted, 'storage');
  // The route must still read "ABC" further down, which shows that the stored trip shares no place
  // with the submitted one.
  submitted.destinationList[0].destinationPlace!.name = 'changed';
  // The trip and its three stays have two times each, which makes eight nulls.
  expect([kept, ...kept.destinationList].flatMap((each) => [each.beginDate, each.endDate])).toEqual(
    Array(8).fill(null),
  );
  expect(times(submitted)).toBe('13 18:00 - 14 09:00');

  const again = formatHistoryTrip(kept, 'reuse');
  expect(routeText(again)).toBe('ABC');
  expect(again.destinationList.map(times)).toEqual([
    '13 18:00 - 14 09:00',
    '14 18:00 - 15 09:00',
    '15 18:00 - 16 09:00',
  ]);
  // The trip isn't a round trip, so the return to A is left out. Otherwise the route would end in
  // "-A".
  expect(routeText({ ...again, origin: c, goBackPlace: a, round: false })).toBe('C-A-B-C');
});
