import { HOME_ZONE, type Time, date, formatDate, inZone, now } from '@shared/dates';

/** Milliseconds as "mm:ss". After an hour, the minutes start at 00 again. */
export function clockText(span: number): string {
  return formatDate(span, 'mm:ss', 'UTC');
}

/** In milliseconds. 0 if the time is unknown, or in the future because the phone's clock is slow. */
export function since(time: Time): number {
  return Math.max(0, Date.now() - date(time).valueOf()) || 0;
}

export function isAhead(time: Time): boolean {
  return date(time).isAfter(now());
}

/**
 * Converts a picked time from the app's time zone to `zone`. A "Z" at the end of `picked` is ignored.
 */
export function pickedTimeIn(picked: string, zone = HOME_ZONE) {
  return inZone(picked.replace('Z', ''), zone);
}
