/*
 * Checks how far a stay can move and which of its nights can still be booked, with the clock set
 * to late evening on New Year's Day.
 */
import { movableDaysOf, nightsLeft } from './stay-dates';

afterEach(() => vi.useRealTimers());

it.each([
  [3, '2031-01-11', 3, 3],
  [3, '2031-01-04', 3, 3],
  [3, '2031-01-02', 1, 3],
  [7, '2031-01-05', 4, 7],
  [3, '2030-12-31', -1, 3],
  [-1, '2031-01-11', 0, 0],
  // In New Zealand, the next day has already begun.
  [3, '2031-01-02', 0, 3, 'Pacific/Auckland'],
])(
  'on New Year, with %i days of leeway, a stay from %s can begin %i days earlier and end %i days later',
  (days, inDate, changeInArea, changeOutArea, zone?) => {
    // At this moment it is 04:30 on 2 January in Auckland, so a stay from 2 January can't begin
    // earlier there. Seven days of leeway for 5 January shrink to the 4 days that are left.
    vi.setSystemTime(new Date('2031-01-01T23:30:00+08:00'));
    expect(movableDaysOf(days, inDate, zone)).toEqual({ changeInArea, changeOutArea });
  },
);

it.each([
  ['2030-12-30', '2031-01-03', '2031-01-01'],
  ['2031-01-01', '2031-01-03', '2031-01-01'],
  ['2031-01-05', '2031-01-07', '2031-01-05'],
  // No night is left, so the user has to choose other days.
  ['2030-12-30', '2031-01-01', '2030-12-30'],
  ['2030-12-30', '2031-01-03', '2031-01-02', 'Pacific/Auckland'],
])('on New Year, a stay from %s to %s can still be booked from %s on', (inDate, outDate, first, zone?) => {
  vi.setSystemTime(new Date('2031-01-01T23:30:00+08:00'));
  expect(nightsLeft({ inDate, outDate }, zone)).toEqual({ inDate: first, outDate });
});
