import { HOME_ZONE, type Time, date, formatDate, inZone, now } from '@shared/dates';

/** Milliseconds as "mm:ss". Like the hands of a clock, it starts anew every hour, in both directions. */
export function clockText(span: number): string {
  return formatDate(span, 'mm:ss', 'UTC');
}

/**
 * How many milliseconds have passed since then; 0 when nobody knows when that was, and on a phone whose clock is behind
 * that of the server.
 */
export function since(time: Time): number {
  return Math.max(0, Date.now() - date(time).valueOf()) || 0;
}

/** Whether that time is still to come. */
export function isAhead(time: Time): boolean {
  return date(time).isAfter(now());
}

/**
 * A time that the user has picked, on the clock of a zone. Its digits are those of the app's clock, even where
 * the text ends in "Z".
 */
export function pickedTimeIn(picked: string, zone = HOME_ZONE) {
  return inZone(picked.replace('Z', ''), zone);
}
