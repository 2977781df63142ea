/*
 * Checks date calculations against fixed results, most of them written with an offset or in UTC,
 * so that a wrong zone shows up as a wrong text. The cases lie where errors are likely: midnight,
 * a leap day, a date that differs between two places, and the night when New York's clocks change.
 * Some tests set the system time, which is restored after each test.
 */
import {
  date,
  daysBetween,
  daysFromToday,
  daysUntil,
  defineRelativeTimes,
  formatDate,
  fromNow,
  inZone,
  isBeforeToday,
  sameClockIn,
  weekday,
} from './dates';

describe('dates', () => {
  afterEach(() => vi.useRealTimers());

  it('shows a moment in the time zone of a place, whatever the case of the zone name', () => {
    const moment = '2024-07-31T17:30:00Z';
    // 17:30 UTC is already 01:30 of the next day in the home zone, eight hours ahead.
    expect(inZone(moment).format()).toBe('2024-08-01T01:30:00+08:00');
    expect(inZone(moment, 'asia/shanghai').format()).toBe('2024-08-01T01:30:00+08:00');
    expect(inZone(moment, 'America/New_York').format()).toBe('2024-07-31T13:30:00-04:00');
    // A text of ten characters is a day without a time, so it means midnight at the place and
    // isn't converted.
    expect(inZone('2024-07-31', 'America/New_York').format()).toBe('2024-07-31T00:00:00-04:00');
    // `Intl` rejects this zone name, so the home zone is used.
    expect(inZone(moment, 'Nowhere/Land').format()).toBe('2024-08-01T01:30:00+08:00');
    expect(['Asia/Shanghai', 'America/New_York'].map((zone) => formatDate(moment, 'MM月DD日', zone))).toEqual([
      '08月01日',
      '07月31日',
    ]);
    expect(formatDate(null, 'MM月DD日')).toBe('');
  });

  it('converts a local time to the same local time in another zone', () => {
    const tenHere = date('2024-01-15T10:00:00');
    // Paris is one hour ahead of UTC in January, so 10:00 there is 09:00 UTC. New York is four
    // hours behind in July, which gives 14:00 UTC.
    expect(sameClockIn('Europe/Paris', tenHere).toISOString()).toBe('2024-01-15T09:00:00.000Z');
    expect(sameClockIn('America/New_York', date('2024-07-15T10:00:00')).toISOString()).toBe('2024-07-15T14:00:00.000Z');
  });

  it('counts calendar days, not hours', () => {
    // Little more than 24 hours pass, but the dates are two days apart, because 2024 has a
    // February 29.
    expect(daysBetween('2024-02-28T23:59:00', '2024-03-01T00:01:00')).toBe(2);
    expect(daysBetween('2024-03-01T08:00:00', '2024-03-01T23:00:00')).toBe(0);
    expect(daysBetween('2024-03-02', '2024-02-29T23:00:00')).toBe(-2);
    expect(daysBetween(undefined, '2024-02-29')).toBeNaN();
  });

  it("counts from the current day in the app's time zone", () => {
    vi.setSystemTime('2024-02-27T23:30:00+08:00');
    expect(daysFromToday(3, 18).format('YYYY-MM-DD HH:mm:ss')).toBe('2024-03-01 18:00:00');
    expect(weekday(daysFromToday(5))).toBe('周日');
  });

  it('counts the days until a moment, and for a date from `inZone` by the calendar of its place', () => {
    // In New York, the date is still February 27.
    vi.setSystemTime('2024-02-28T10:00:00+08:00');
    const afternoon = '2024-02-28T14:00:00+08:00';
    // The afternoon is 01:00 on February 28 in New York, where it is now 21:00 on February 27.
    // That makes one day there and none in the home zone.
    expect([daysUntil(afternoon), daysUntil(inZone(afternoon, 'America/New_York')), daysUntil(null)]).toEqual([
      0,
      1,
      NaN,
    ]);
    expect(['2024-02-27T23:59:59', '2024-02-28T00:00:00'].map(isBeforeToday)).toEqual([true, false]);
  });

  it('shows relative times in the texts of the app', () => {
    defineRelativeTimes('test', { future: '%s之后', past: '%s之前', M: '1个月', MM: '%d月', d: '1天' });
    // 91 days are about 2.99 months, which dayjs rounds to 3.
    expect(fromNow(daysFromToday(-91))).toBe('3月之前');
    expect(fromNow(date(new Date()).add(30, 'hour'))).toBe('1天之后');
    // The new locale copies the English one and replaces only the relative times, so month names
    // stay English.
    expect(date('2024-03-01').format('MMM')).toBe('Mar');
  });

  // The device's time zone must not change the results.
  it('keeps the time zones of the app and of places, also when clocks change to summer time', () => {
    // New York skips 02:30 on this day, but the home zone doesn't, so the time must stay as it is.
    const night = date('2027-03-14 02:30');
    expect([night.toISOString(), night.format()]).toEqual(['2027-03-13T18:30:00.000Z', '2027-03-14T02:30:00+08:00']);
    expect(date('2027-03-07').add(10, 'day').toISOString()).toBe('2027-03-16T16:00:00.000Z');
    expect(date(date('2027-01-18').toDate()).format('M月D日 HH:mm')).toBe('1月18日 00:00');

    // New York's clocks skip an hour that night.
    const evening = inZone('2027-03-14T01:30:00Z', 'America/New_York');
    expect(evening.format('D HH:mm')).toBe('13 20:30');
    // Adding hours counts real time: 20:30 plus eight hours shows 05:30, because the clock skips
    // an hour.
    expect(evening.add(8, 'hour').format()).toBe('2027-03-14T05:30:00-04:00');
    // Adding a day keeps the clock time of 20:30, so only 23 hours pass.
    expect(evening.add(1, 'day').toISOString()).toBe('2027-03-15T00:30:00.000Z');
    expect(evening.startOf('day').toISOString()).toBe('2027-03-13T05:00:00.000Z');
    expect(daysBetween(evening, evening.add(1, 'day').startOf('day'))).toBe(1);
  });
});
