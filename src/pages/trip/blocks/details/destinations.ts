import { type BudgetLine, type BudgetPlace, type TripApprove } from '@models/approval/trip-approve';
import { type TripDestination, type TripQuery } from '@models/trip/trip-query';
import { ETripType } from '@models/trip/trip.enums';
import { asList, asRecord } from '@shared/as-record';
import { type Time, formatDate } from '@shared/dates';

/** The heading of a card for a destination or the way home. */
export interface DestinationHead {
  reason: string;
  /** The codes of the journey's two cities, or of the hotel's city. May be empty. */
  cities: (string | undefined)[];
  dates: string;
  /** Shown instead of the cities. */
  title?: string;
}

/** For items that belong to no destination. */
export const otherItemsHead: DestinationHead = { title: '其他安排', reason: '', cities: [], dates: '' };

/**
 * Groups a trip's items by the index of their destination. Items without a valid index go into `astray`. They must be
 * shown too, because the trip's budget includes them.
 */
export function byDestination<Item>(
  count: number,
  items: readonly Item[],
  indexOf: (item: Item) => unknown,
): { placed: Item[][]; astray: Item[] } {
  const placed = Array.from({ length: count }, (): Item[] => []);
  const astray: Item[] = [];
  for (const item of items) (placed[Number(indexOf(item) ?? -1)] ?? astray).push(item);
  return { placed, astray };
}

export interface Destination extends DestinationHead {
  lines: BudgetLine[];
}

/** The times that the applicant entered for a journey. */
export interface LegTimes {
  latestArrivalDateTime?: Time;
  earliestGoBackDateTime?: Time;
}

/** Converts a time to the city's time zone, as `CityService.timeIn` does. */
export type TimeIn = (city: string | null | undefined, time: Time) => Time;
const asGiven: TimeIn = (_, time) => time;

type Stay = Omit<TripDestination, keyof LegTimes> & LegTimes;

/** The destinations as entered, with times in their own time zones. */
export function staysOf(trip: Partial<Pick<TripApprove, 'query'>>, timeIn = asGiven): Stay[] {
  const stays = asRecord<TripQuery>(trip.query)?.destinationPlacesInfo ?? [];
  return stays.map((stay) => {
    const { latestArrivalDateTime, earliestGoBackDateTime } = stay;
    const city = placeCode(stay.destinationPlace);
    return {
      ...stay,
      latestArrivalDateTime: timeIn(city, latestArrivalDateTime),
      earliestGoBackDateTime: timeIn(city, earliestGoBackDateTime),
    };
  });
}

/** Groups a request's budget by destination. Lines without a valid destination come last. */
export function destinationsOf(request: TripApprove, timeIn = asGiven): Destination[] {
  const stays = staysOf(request, timeIn);
  const codes = asList<string>(request.arrivalCityCodes);
  const { placed, astray } = byDestination(codes.length, asList<BudgetLine>(request.budgetInfo), (line) => line.index);
  const linesAt = (lines: BudgetLine[], at?: number) =>
    lines
      .map((line) => ({ ...line, ...daysOf(line, stays[at ?? -1], timeIn), ...legTimes(line.tripType, at, stays) }))
      .sort((a, b) => a.type - b.type);

  const destinations = placed.map((items, at) => {
    const lines = linesAt(items, at);
    const hasRoute = !!lines[0]?.originPlace && !!lines[0].destination;
    const cities = request.deptCityCode ? (hasRoute ? routeOf(lines[0]) : []) : [codes[0]];
    return { ...stayAt(request, at, timeIn), cities, lines };
  });
  return astray.length ? [...destinations, { ...otherItemsHead, lines: linesAt(astray) }] : destinations;
}

/** The first and last day of a hotel stay or an allowance, in the destination's time zone. */
function daysOf(
  { checkInDate, checkOutDate, fromDate, endDate }: BudgetLine,
  stay: Stay | undefined,
  timeIn: TimeIn,
): Partial<BudgetLine> {
  const days = Object.entries({ checkInDate, checkOutDate, fromDate, endDate }).filter(([, day]) => day);
  return Object.fromEntries(days.map(([name, day]) => [name, timeIn(placeCode(stay?.destinationPlace), day)]));
}

/** The reason and the dates of the destination at this index. On a round trip, the last index is the way home. */
export function stayAt(
  trip: Partial<Pick<TripApprove, 'query' | 'deptCityCode' | 'arrivalCityCodes'>>,
  at: number,
  timeIn = asGiven,
): Omit<DestinationHead, 'cities'> {
  const stays = staysOf(trip, timeIn);
  const isRoundTrip = asRecord<TripQuery>(trip.query)?.isRoundTrip;
  const isWayHome = !!trip.deptCityCode && !!isRoundTrip && at === asList(trip.arrivalCityCodes).length - 1;
  const stay: Stay | undefined = stays[at];
  const days = isWayHome
    ? [stays[at - 1]?.earliestGoBackDateTime]
    : [stay?.latestArrivalDateTime, stay?.earliestGoBackDateTime];
  return {
    reason: `${stay?.reason ?? ''}${isWayHome ? '返程' : ''}`,
    dates: days
      .map((day) => formatDate(day, 'MM月DD日'))
      .filter(Boolean)
      .join('-'),
  };
}

/**
 * The latest arrival at destination `index`, if this destination exists. The way home has the earliest departure from
 * the last destination.
 */
export function legTimes(type: ETripType, index: number | undefined, stays: readonly Stay[]): LegTimes {
  const stay: Stay | undefined = stays[index ?? -1];
  const last = stays.at(-1);
  const isWayHome = type === ETripType.BACK_TRIP && (!stay || stay === last);
  return {
    ...(stay && { latestArrivalDateTime: stay.latestArrivalDateTime }),
    ...(isWayHome && last && { earliestGoBackDateTime: last.earliestGoBackDateTime }),
  };
}

/** The city codes where a journey starts and ends. */
export function routeOf({ rawDepartPlace, originPlace, rawArrPlace, destination }: BudgetLine): (string | undefined)[] {
  return [rawDepartPlace || placeCode(originPlace), rawArrPlace || placeCode(destination)];
}

export function placeCode(place?: BudgetPlace | null): string | undefined {
  return typeof place === 'string' ? place : place?.id;
}

/** The allowance per traveller and day. Undefined unless it is a positive number. */
export function dailyAmount(
  template: { price?: number | string; subsidyDay?: number },
  travellers: number,
  duringDays = 0,
): number | undefined {
  const amount = Number(template.price) / travellers / (Number(template.subsidyDay) || duringDays);
  return amount > 0 && Number.isFinite(amount) ? amount : undefined;
}
