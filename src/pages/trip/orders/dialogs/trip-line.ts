// Nothing in the app uses this yet.
import { date, formatDate } from '@shared/dates';
import { hoursAndMinutes } from '@shared/duration';

/** A flight. Dates and times are texts in the app's time zone. */
export interface LineRecord {
  depDate?: string;
  depTime?: string;
  /** The departure airport. Without it, `originName` is shown. */
  orgAirport?: string;
  originName?: string;
  depTerm?: string;
  arrDate?: string;
  arrTime?: string;
  desAirport?: string;
  destinationName?: string;
  arrTerm?: string;
  /** The duration, for example "2小时5分". */
  dueTime?: string;
  airline?: string;
  flightNo?: string;
  planeMode?: string;
  flightPriceInfoList?: { cabin?: string }[];
  /** The airline that operates a code-share flight. */
  carrier?: string;
  /** City, arrival and departure of a stopover. Without a stopover, the list is empty or `['']`. */
  stopItem?: string[];
}

/** With a `stopNumber`, the journey has two flights in `stopList`. Otherwise, it is one flight itself. */
export interface JourneyRecord extends LineRecord {
  departure?: string;
  arrival?: string;
  stopNumber?: number;
  stopList?: LineRecord[];
  stopTime?: string;
  stopStation?: { cityName?: string }[];
}

interface End {
  day: string;
  time?: string;
  place?: string;
}

/** A part of a flight, from take-off to landing. */
interface Leg {
  /** The stopover before this part. */
  stop?: { duration: string; city: string };
  from: End;
  to: End;
  duration?: string;
  carrier?: string;
}

/** For example, "26小时0分". Empty if a time is invalid. */
export function getDueTime(start: string | undefined, end: string | undefined): string {
  const minutes = date(end).diff(date(start), 'minute');
  return Number.isNaN(minutes) ? '' : hoursAndMinutes(minutes);
}

export function legsOf(line: LineRecord): Leg[] {
  const { depDate, depTime, arrDate, arrTime, stopItem = [] } = line;
  const from = { day: dayOf(depDate), time: depTime, place: joined(line.orgAirport || line.originName, line.depTerm) };
  const to = {
    day: dayOf(arrDate),
    time: arrTime,
    place: joined(line.desAirport || line.destinationName, line.arrTerm),
  };
  if (stopItem.length <= 1) return [{ from, to, duration: line.dueTime, carrier: line.carrier }];

  const [city, landing, takeOff] = stopItem;
  const atStop = (time?: string) => ({ day: dayOf(time), time: formatDate(time, 'HH:mm'), place: city });
  return [
    { from, to: atStop(landing), duration: getDueTime(`${depDate} ${depTime}`, landing) },
    {
      stop: { duration: getDueTime(landing, takeOff), city },
      from: atStop(takeOff),
      to,
      duration: getDueTime(takeOff, `${arrDate} ${arrTime}`),
    },
  ];
}

/** For example, "国航CA1701 I 321". */
export function flightOf({ airline, flightNo, planeMode }: LineRecord): string {
  return [joined(airline, flightNo), planeMode].filter(Boolean).join(' I ');
}

const dayOf = (time: string | undefined) => formatDate(time, 'MM-DD');
const joined = (...texts: (string | undefined)[]) => texts.join('');
