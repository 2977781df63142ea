import {
  date,
  daysBetween,
  daysFromToday,
  defineRelativeTimes,
  formatDate,
  fromNow,
  inZone,
  sameClockIn,
  weekday,
} from './dates';

describe('dates', () => {
  afterEach(() => vi.useRealTimers());

  it('shows a moment on the clock of a place, whatever the case of its zone name', () => {
    const moment = '2024-07-31T17:30:00Z';
    expect(inZone(moment).format()).toBe('2024-08-01T01:30:00+08:00');
    expect(inZone(moment, 'asia/shanghai').format()).toBe('2024-08-01T01:30:00+08:00');
    expect(inZone(moment, 'America/New_York').format()).toBe('2024-07-31T13:30:00-04:00');
    expect(inZone(moment, 'Nowhere/Land').format()).toBe('2024-08-01T01:30:00+08:00');
    expect(formatDate(moment, 'MM月DD日', 'Asia/Shanghai')).toBe('08月01日');
    expect(formatDate(null, 'MM月DD日')).toBe('');
  });

  it('carries a clock reading over to another place', () => {
    const tenHere = date('2024-01-15T10:00:00');
    expect(sameClockIn('Europe/Paris', tenHere).toISOString()).toBe('2024-01-15T09:00:00.000Z');
    expect(sameClockIn('America/New_York', date('2024-07-15T10:00:00')).toISOString()).toBe('2024-07-15T14:00:00.000Z');
  });

  it('counts calendar days, not hours', () => {
    expect(daysBetween('2024-02-28T23:59:00', '2024-03-01T00:01:00')).toBe(2);
    expect(daysBetween('2024-03-01T08:00:00', '2024-03-01T23:00:00')).toBe(0);
    expect(daysBetween('2024-03-02', '2024-02-29T23:00:00')).toBe(-2);
    expect(daysBetween(undefined, '2024-02-29')).toBeNaN();
  });

  it('counts from the day that the clock shows', () => {
    vi.setSystemTime(new Date(2024, 1, 27, 23, 30));
    expect(daysFromToday(3, 18).format('YYYY-MM-DD HH:mm:ss')).toBe('2024-03-01 18:00:00');
    expect(weekday(daysFromToday(5))).toBe('周日');
  });

  it('tells how far away a moment is in the texts of the app', () => {
    defineRelativeTimes('test', { future: '%s之后', past: '%s之前', M: '1个月', MM: '%d月', d: '1天' });
    expect(fromNow(daysFromToday(-91))).toBe('3月之前');
    expect(fromNow(date(new Date()).add(30, 'hour'))).toBe('1天之后');
    expect(date('2024-03-01').format('MMM')).toBe('Mar');
  });
});
