/*
 * Checks the duration, weekdays and day difference of a journey, and the order of mixed bookings.
 */
import { byStart, spanOf } from './journey-span';

it.each([
  ['03T08:00', '03T08:45:59', { cycle: '45分', departureWeek: '周日', difference: 0 }],
  ['03T08:00', '03T08:05', { cycle: '05分' }],
  ['03T08:00', '03T09:00', { cycle: '1时00分' }],
  ['03T23:30', '04T01:35', { cycle: '2时05分', arrivalWeek: '周一', difference: 1 }],
  ['03T08:00', '04T09:00', { cycle: '25时00分', difference: 1 }],
  ['05T08:00', '03T07:00', { cycle: undefined, difference: 0 }],
])('describes a journey from the %s to the %s', (from, to, span) => {
  // March 3, 2024 is a Sunday, hence 周日. From 23:30 to 01:35 are 125 minutes: 2 hours and 5,
  // padded to "05".
  expect(spanOf({ departureTime: `2024-03-${from}`, arrivalTime: `2024-03-${to}` })).toMatchObject(span);
});

it('returns nothing if a time is missing', () => {
  expect(spanOf({ departureTime: '2024-03-03T08:00' })).toEqual({});
});

it('sorts flights and stays by their start', () => {
  const booked = [
    { departureTime: '2024-03-05T08:00' },
    { checkinTime: '2024-03-03T14:00' },
    { checkinTime: '2024-03-04' },
  ];
  // `sort` changes its array in place, so a copy is sorted and `booked` keeps the indexes used
  // here.
  expect([...booked].sort(byStart)).toEqual([booked[1], booked[2], booked[0]]);
});
