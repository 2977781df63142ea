import { type Time, date, daysBetween, weekday } from '@shared/dates';

/** The times on the card of a flight or a train. */
interface JourneySpan {
  /** The duration: "2时05分". */
  cycle?: string;
  departureWeek?: string;
  arrivalWeek?: string;
  /** The days between departure and arrival, by the local dates of both cities. */
  difference?: number;
}

interface Booked {
  departureTime?: Time;
  checkinTime?: Time;
}

const startOf = ({ departureTime, checkinTime }: Booked): number => date(departureTime ?? checkinTime).valueOf();

export const byStart = (a: Booked, b: Booked): number => startOf(a) - startOf(b) || 0;

/** Empty if one of the times is missing. */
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
