import { date, sameClockIn } from '@shared/dates';

/** 18:00 in a form becomes 18:00 in the destination's time zone. */
export function ConvertTimeToDeptTz(time: Date | string, zone?: string | null): Date {
  return (zone ? sameClockIn(zone, time) : date(time)).toDate();
}
