import dayjs, { type Dayjs } from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime.js';
import { HOME_ZONE, clockIn, onClockOf, sameClock, zonedClock } from './zoned-clock';

dayjs.extend(zonedClock);
dayjs.extend(relativeTime);

/**
 * Every calculation with dates. The app lives on one clock, that of its home, wherever the phone is; what happens at a
 * place with a zone of its own is told on that place's clock, by `inZone`. Tests set the time for everything at once:
 * `vi.setSystemTime(…)`, in the browser `page.clock.setFixedTime(…)`.
 */
export type Time = string | number | Date | Dayjs | null | undefined;
export type { Dayjs };
export { HOME_ZONE };

export function now(): Dayjs {
  return dayjs();
}

/**
 * The moment on the app's clock; one from `inZone` stays on its place's clock. A text without a zone tells what the
 * app's clock shows. Invalid, not now, when there is none.
 */
export function date(time: Time): Dayjs {
  return dayjs(time ?? null);
}

/**
 * The moment on the clock of a place: `inZone(plan.startAt, city.timezone)`. Its `format()` is ISO text with the zone's
 * offset. A text that is a day alone is that day of the place.
 */
export function inZone(time: Time, zone?: string | null): Dayjs {
  const moment = date(time);
  if (!moment.isValid()) return moment;
  const isDay = typeof time === 'string' && time.length <= 10;
  return isDay ? sameClock(moment, knownZone(zone)) : clockIn(knownZone(zone), moment.valueOf());
}

/** The moment at which a calendar day begins at a place: `dayIn(city.timezone, '2031-03-05')`. */
export const dayIn = (zone: string | null | undefined, day: Time): Dayjs => sameClockIn(zone, date(day).startOf('day'));

/** The moment at which the clock of a place shows what the app's clock shows at `time`, to the second. */
export function sameClockIn(zone: string | null | undefined, time: Time): Dayjs {
  return sameClock(date(time).startOf('second'), knownZone(zone));
}

/** Text for a screen, by dayjs patterns such as "MM月DD日"; empty when there is no date. */
export function formatDate(time: Time, pattern: string, zone?: string | null): string {
  const moment = zone ? inZone(time, zone) : date(time);
  return moment.isValid() ? moment.format(pattern) : '';
}

/** 周日 to 周六. */
export function weekday(time: Time): string {
  const moment = date(time);
  return moment.isValid() ? `周${'日一二三四五六'[moment.day()]}` : '';
}

/** Calendar days from one date to another, whatever the time of day; negative when the second is earlier. */
export function daysBetween(from: Time, to: Time): number {
  const [first, last] = [from, to].map(date).map((day) => Date.UTC(day.year(), day.month(), day.date()));
  return (last - first) / 86_400_000;
}

/** Calendar days from today to a moment; by the days of its place for one from `inZone`. */
export function daysUntil(time: Time): number {
  const moment = date(time);
  return moment.isValid() ? daysBetween(onClockOf(moment, Date.now()), moment) : NaN;
}

/** Whether the day of a moment is over. */
export const isBeforeToday = (time: Time): boolean => daysUntil(time) < 0;

/** So many calendar days from today, at a full hour: `daysFromToday(3, 18)`. */
export function daysFromToday(days: number, hour = 0): Dayjs {
  return now().startOf('day').add(days, 'day').hour(hour);
}

// Nothing in the app uses this yet.
/** How far away a moment is, as "3天之前". */
export function fromNow(time: Time): string {
  const moment = date(time);
  return moment.isValid() ? moment.from(now()) : '';
}

/** Sets the texts of `fromNow` for the whole app. Months and formats stay as they are. */
export function defineRelativeTimes(name: string, texts: Record<string, string>): void {
  dayjs.locale({ ...dayjs.Ls['en'], name, relativeTime: texts } as ILocale);
}

/** To ask the browser about its first zone takes it long, and most trips stay at home. */
const zones = new Map([[HOME_ZONE, HOME_ZONE]]);

/** Servers' zone names differ in case, and some are no zones at all. */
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
