// Nothing in the app uses this yet.
import { date, formatDate } from '@shared/dates';
import { hoursAndMinutes } from '@shared/duration';

/** One flight. Dates and times are texts on the app's clock. What it lacks is left out. */
export interface LineRecord {
  depDate?: string;
  depTime?: string;
  /** The airport; `originName` stands in for it. */
  orgAirport?: string;
  originName?: string;
  depTerm?: string;
  arrDate?: string;
  arrTime?: string;
  desAirport?: string;
  destinationName?: string;
  arrTerm?: string;
  /** As `getDueTime` writes it. */
  dueTime?: string;
  airline?: string;
  flightNo?: string;
  planeMode?: string;
  flightPriceInfoList?: { cabin?: string }[];
  /** Who operates a shared flight. */
  carrier?: string;
  /** The city of a stopover, the arrival there and the departure. One entry or none: no stopover. */
  stopItem?: string[];
}

/** A way between two cities: itself one flight, or with a `stopNumber` the two of `stopList`. */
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

/** From one landing to the next. */
interface Leg {
  /** The wait before it. */
  stop?: { duration: string; city: string };
  from: End;
  to: End;
  duration?: string;
  carrier?: string;
}

/** "26小时0分"; empty where one of the two is no time. */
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

/** "国航CA1701 I 321". */
export function flightOf({ airline, flightNo, planeMode }: LineRecord): string {
  return [joined(airline, flightNo), planeMode].filter(Boolean).join(' I ');
}

const dayOf = (time: string | undefined) => formatDate(time, 'MM-DD');
const joined = (...texts: (string | undefined)[]) => texts.join('');
