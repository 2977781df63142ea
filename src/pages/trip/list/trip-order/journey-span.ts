import { type Time, date, daysBetween, weekday } from '@shared/dates';

/** What the card of a flight or a train says about its times. */
interface JourneySpan {
  /** How long it takes: "2时05分". */
  cycle?: string;
  departureWeek?: string;
  arrivalWeek?: string;
  /** How many days after the departure it arrives, by the calendars of both places. */
  difference?: number;
}

interface Booked {
  departureTime?: Time;
  checkinTime?: Time;
}

const startOf = ({ departureTime, checkinTime }: Booked): number => date(departureTime ?? checkinTime).valueOf();

/** What begins first stands first, whatever was booked or changed last. */
export const byStart = (a: Booked, b: Booked): number => startOf(a) - startOf(b) || 0;

/** Nothing of it without both times. */
export function spanOf({ departureTime, arrivalTime }: { departureTime?: Time; arrivalTime?: Time }): JourneySpan {
  const minutes = date(arrivalTime).diff(date(departureTime), 'minute');
  if (Number.isNaN(minutes)) return {};
  const hours = minutes >= 60 ? `${Math.trunc(minutes / 60)}时` : '';
  return {
    cycle: minutes > 0 ? `${hours}${String(minutes % 60).padStart(2, '0')}分` : undefined,
    departureWeek: weekday(departureTime),
    arrivalWeek: weekday(arrivalTime),
    difference: Math.max(0, daysBetween(departureTime, arrivalTime)),
  };
}
