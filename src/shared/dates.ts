import dayjs, { type Dayjs } from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime.js';
import { HOME_ZONE, clockIn, onClockOf, sameClock, zonedClock } from './zoned-clock';

dayjs.extend(zonedClock);
dayjs.extend(relativeTime);

/**
 * Calculate with dates only through the functions of this file. The app shows times in `HOME_ZONE`, wherever the phone
 * is. For events at a place with its own time zone, use `inZone`. Tests set the time with `vi.setSystemTime(…)`, or in
 * the browser with `page.clock.setFixedTime(…)`.
 */
export type Time = string | number | Date | Dayjs | null | undefined;
export type { Dayjs };
export { HOME_ZONE };

export function now(): Dayjs {
  return dayjs();
}

/**
 * Converts a value to a date in the app's time zone. A text without a zone is read in this zone, too. A date from
 * `inZone` keeps its own zone. Null gives an invalid date, not the current time.
 */
export function date(time: Time): Dayjs {
  return dayjs(time ?? null);
}

/**
 * Converts a value to a date in the time zone of a place: `inZone(plan.startAt, city.timezone)`. The result's
 * `format()` gives ISO text with the zone's offset. A text without a time of day means that day at the place.
 */
export function inZone(time: Time, zone?: string | null): Dayjs {
  const moment = date(time);
  if (!moment.isValid()) return moment;
  const isDay = typeof time === 'string' && time.length <= 10;
  return isDay ? sameClock(moment, knownZone(zone)) : clockIn(knownZone(zone), moment.valueOf());
}

/** The moment at which a calendar day begins at a place: `dayIn(city.timezone, '2031-03-05')`. */
export const dayIn = (zone: string | null | undefined, day: Time): Dayjs => sameClockIn(zone, date(day).startOf('day'));

/** Changes only the time zone: 2 pm in the app's zone becomes 2 pm in `zone`. Drops the milliseconds. */
export function sameClockIn(zone: string | null | undefined, time: Time): Dayjs {
  return sameClock(date(time).startOf('second'), knownZone(zone));
}

/** `pattern` is a dayjs format such as "MM月DD日". An invalid date gives an empty text. */
export function formatDate(time: Time, pattern: string, zone?: string | null): string {
  const moment = zone ? inZone(time, zone) : date(time);
  return moment.isValid() ? moment.format(pattern) : '';
}

export function weekday(time: Time): string {
  const moment = date(time);
  return moment.isValid() ? `周${'日一二三四五六'[moment.day()]}` : '';
}

/** Number of calendar days, whatever the time of day. Negative if `to` is earlier than `from`. */
export function daysBetween(from: Time, to: Time): number {
  const [first, last] = [from, to].map(date).map((day) => Date.UTC(day.year(), day.month(), day.date()));
  return (last - first) / 86_400_000;
}

/** Number of calendar days from today. For a date from `inZone`, today is the current day at that place. */
export function daysUntil(time: Time): number {
  const moment = date(time);
  return moment.isValid() ? daysBetween(onClockOf(moment, Date.now()), moment) : NaN;
}

export const isBeforeToday = (time: Time): boolean => daysUntil(time) < 0;

/** `daysFromToday(3, 18)` is 6 pm in three days. */
export function daysFromToday(days: number, hour = 0): Dayjs {
  return now().startOf('day').add(days, 'day').hour(hour);
}

// Nothing in the app uses this yet.
/** Such as "3天之前". */
export function fromNow(time: Time): string {
  const moment = date(time);
  return moment.isValid() ? moment.from(now()) : '';
}

/** Sets the texts of `fromNow` for the whole app. */
export function defineRelativeTimes(name: string, texts: Record<string, string>): void {
  dayjs.locale({ ...dayjs.Ls['en'], name, relativeTime: texts } as ILocale);
}

/**
 * The browser's name for each time zone name of the servers. The home zone is here from the start, because the
 * browser's first lookup is slow, and most trips need no other zone.
 */
const zones = new Map([[HOME_ZONE, HOME_ZONE]]);

/** Corrects upper and lower case in a server's zone name. An invalid name becomes the home zone. */
function knownZone(name: string | null | undefined): string {
  if (!name) return HOME_ZONE;
  let zone = zones.get(name);
  if (!zone) {
    try {
      zone = new Intl.DateTimeFormat('en', { timeZone: name }).resolvedOptions().timeZone;
    } catch {
      zone = HOME_ZONE;
    }
    zones.set(name, zone);
  }
  return zone;
}
