import { date, sameClockIn } from '@shared/dates';

/** The moment at which a destination's clocks show what the phone's show at `time`: a form's 18:00 is 18:00 there. */
export function ConvertTimeToDeptTz(time: Date | string, zone?: string | null): Date {
  return (zone ? sameClockIn(zone, time) : date(time)).toDate();
}
