/*
 * Runs `filter` and `sort` over three small records and compares the names that are left, in
 * order. Both read fields by the same lookup, so column names such as `start_at` appear in the
 * tests of each. The last test covers `timeOf`, on which comparisons with dates depend.
 */
import { filter, sort, timeOf, type Order, type Where } from './query';

/**
 * The last trip has null in `days` and `startAt`, for the rules about missing values. Only the
 * first has `agency_userId`, whose underscore must not be converted.
 */
const trips = [
  { name: '杭州拜访', status: 1, days: 2, startAt: new Date('2026-03-01T01:00:00Z'), agency_userId: 'a' },
  { name: '北京Expo', status: 4, days: 10, startAt: new Date('2026-05-01T01:00:00Z') },
  { name: '上海 100% 展会', status: -4, days: null, startAt: null },
];
const namesOf = (found: { name: string }[]) => found.map(({ name }) => name.slice(0, 2)).join(' ');

// An empty result means that no trip matches. The text "2026-03-01 09:00:01" is 01:00:01 in UTC,
// one second after the first trip starts. In the `$like` row, the backslash is ordinary text and
// doesn't escape "%", so "100%" in a name doesn't match.
it.each<[string, Where | undefined, string]>([
  ['nothing', undefined, '杭州 北京 上海'],
  ['a value', { status: 4 }, '北京'],
  ['one of a bare list', { status: [1, -4] }, '杭州 上海'],
  ['no value', { days: null }, '上海'],
  ['an unset condition', { status: undefined }, '杭州 北京 上海'],
  ['a column name', { start_at: { $gte: new Date('2026-05-01T01:00:00Z') } }, '北京'],
  ['a field that has an underscore', { agency_userId: 'a' }, '杭州'],
  ['a range, which excludes records without a value', { days: { $gt: 1, $lte: 10 } }, '杭州 北京'],
  ["a time as text, in China's time zone", { startAt: { $lt: '2026-03-01 09:00:01' } }, '杭州'],
  ['the same time, which $lt excludes', { startAt: { $lt: '2026-03-01 09:00:00' } }, ''],
  ['$in and $ne together', { status: { $in: [1, 4], $ne: 4 } }, '杭州'],
  ['$notIn, which includes records without a value', { days: { $notIn: [2] } }, '北京 上海'],
  ['a pattern with a special character of regular expressions', { name: { $like: '%100\\%%' } }, ''],
  ['a case-sensitive pattern', { name: { $like: '%expo%' } }, ''],
  ['a case-insensitive pattern', { name: { $ilike: '%expo%' } }, '北京'],
  ['a condition with alternatives', { status: [1, -4], $or: [{ days: 10 }, { days: null }] }, '上海'],
])('finds by %s', (_, where, found) => expect(namesOf(trips.filter(filter(where)))).toBe(found));

// The error comes while the filter is built, before it sees a record.
it('throws for an unknown operator', () => {
  expect(() => filter({ status: { $between: [1, 2] } })).toThrow('$between');
});

// The trip without `startAt` stays last in descending order too. No record has the field
// `missing`, so that key ties and `status` decides: 4, 1, -4.
it.each<[Order | undefined, string]>([
  [undefined, '杭州 北京 上海'],
  [[['start_at', 'desc']], '北京 杭州 上海'],
  [['startAt', 'asc'], '杭州 北京 上海'],
  ['name', '北京 杭州 上海'],
  [
    [
      ['missing', 'asc'],
      ['status', 'DESC'],
    ],
    '北京 杭州 上海',
  ],
])('sorts by %j', (order, found) => expect(namesOf(sort(trips, order))).toBe(found));

it('reads a day as midnight in China', () => {
  expect(timeOf('2026-03-01')).toBe(Date.parse('2026-02-28T16:00:00Z'));
  expect(timeOf('2026-03-01T00:00:00Z')).toBe(Date.parse('2026-03-01T00:00:00Z'));
});
