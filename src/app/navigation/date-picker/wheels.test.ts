/*
 * Checks the numbers that wheels offer between bounds, the dates after a turn, and the months
 * listed for a calendar.
 */
import { date } from '@shared/dates';
import { monthsBetween } from './months';
import { wheelsFor } from './wheels';

it('offers only numbers that keep the date between the bounds', () => {
  const offered = (time: string, min?: string, max?: string) =>
    wheelsFor(
      date(time),
      ['month', 'date', 'hour', 'minute'],
      min ? date(min) : undefined,
      max ? date(max) : undefined,
    ).map(({ numbers }) => `${numbers[0]}-${numbers.at(-1)}`);

  expect(offered('2024-02-10T12:00')).toEqual(['1-12', '1-29', '0-23', '0-59']);
  // Hour 12 stays because it ends at 12:59, after the minimum of 12:15. Minute 14 goes because it
  // ends before that.
  expect(offered('2024-02-10T12:30', '2024-02-10T12:15', '2024-03-05T10:00')).toEqual([
    '2-3',
    '10-29',
    '12-23',
    '15-59',
  ]);
  // At 13:30, the minimum no longer limits the minutes, but the maximum of 13:45 does.
  expect(offered('2024-02-10T13:30', '2024-02-10T12:15', '2024-02-10T13:45')).toEqual([
    '2-2',
    '10-10',
    '12-13',
    '0-45',
  ]);
});

it('changes one number and keeps the others, except a day that the new month does not have', () => {
  // Each `turn` starts from 31 March, so the turn to February doesn't affect the turn of the year.
  const [year, month] = wheelsFor(date('2024-03-31T08:30:00'), ['year', 'month']);
  expect(month.turn(2).format('YYYY-MM-DDTHH:mm')).toBe('2024-02-29T08:30');
  expect(year.turn(2023).format('YYYY-MM-DD')).toBe('2023-03-31');
});

it('lists whole months, in weeks that begin on Sunday', () => {
  const months = monthsBetween(date('2023-12-31'), date('2024-02-01'));
  expect(months.map(({ name, offset, days }) => [name, offset, days.at(-1)!.key])).toEqual([
    ['2023年12月', 5, '2023-12-31'],
    ['2024年1月', 1, '2024-01-31'],
    ['2024年2月', 4, '2024-02-29'],
  ]);
});
