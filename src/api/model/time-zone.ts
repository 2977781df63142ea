import { date, sameClockIn } from '@shared/dates';

/** Converts a time in a form to the destination's time zone: 18:00 in the form becomes 18:00 at the destination. */
export function ConvertTimeToDeptTz(time: Date | string, zone?: string | null): Date {
  return (zone ? sameClockIn(zone, time) : date(time)).toDate();
}
