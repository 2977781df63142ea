import { type BudgetLine, type BudgetPlace, type TripApprove } from '@models/approval/trip-approve';
import { type TripDestination, type TripQuery } from '@models/trip/trip-query';
import { ETripType } from '@models/trip/trip.enums';
import { asList, asRecord } from '@shared/as-record';
import { type Time, formatDate } from '@shared/dates';

/** What the card of a destination, or of the way home, says of it. */
export interface DestinationHead {
  reason: string;
  /** City codes: from and to, one alone for a trip without a journey, or none. */
  cities: (string | undefined)[];
  dates: string;
  /** In place of the cities. */
  title?: string;
}

/** The card of what belongs to no destination. */
export const elsewhere: DestinationHead = { title: '其他安排', reason: '', cities: [], dates: '' };

/** Puts the items of a trip to its destinations, by the index that each names. Its budget counts those astray too. */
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

/** A destination of a request, with what the budget has for it. */
export interface Destination extends DestinationHead {
  lines: BudgetLine[];
}

/** What the application says about the time of a journey. */
export interface LegTimes {
  latestArrivalDateTime?: Time;
  earliestGoBackDateTime?: Time;
}

/** Tells a moment as the clocks of a city do: `timeIn` of `CityService`. */
export type TimeIn = (city: string | null | undefined, time: Time) => Time;
const asGiven: TimeIn = (_, time) => time;

type Stay = Omit<TripDestination, keyof LegTimes> & LegTimes;

/** The destinations that were applied for, with the times of each on its own clock. */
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

/** A destination for each city of the request, and one for lines that name none of them. */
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
  return astray.length ? [...destinations, { ...elsewhere, lines: linesAt(astray) }] : destinations;
}

/** The first and the last day of a stay, or of its allowances. */
function daysOf(
  { checkInDate, checkOutDate, fromDate, endDate }: BudgetLine,
  stay: Stay | undefined,
  timeIn: TimeIn,
): Partial<BudgetLine> {
  const days = Object.entries({ checkInDate, checkOutDate, fromDate, endDate }).filter(([, day]) => day);
  return Object.fromEntries(days.map(([name, day]) => [name, timeIn(placeCode(stay?.destinationPlace), day)]));
}

/** Why and when a request or a plan goes to the city at that place of its route. */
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

/** When an item of the destination at `index` has to be there and, on the way home, may leave. */
export function legTimes(type: ETripType, index: number | undefined, stays: readonly Stay[]): LegTimes {
  const stay: Stay | undefined = stays[index ?? -1];
  const last = stays.at(-1);
  const isWayHome = type === ETripType.BACK_TRIP && (!stay || stay === last);
  return {
    ...(stay && { latestArrivalDateTime: stay.latestArrivalDateTime }),
    ...(isWayHome && last && { earliestGoBackDateTime: last.earliestGoBackDateTime }),
  };
}

/** The codes of a journey's two cities. */
export function routeOf({ rawDepartPlace, originPlace, rawArrPlace, destination }: BudgetLine): (string | undefined)[] {
  return [rawDepartPlace || placeCode(originPlace), rawArrPlace || placeCode(destination)];
}

export function placeCode(place?: BudgetPlace | null): string | undefined {
  return typeof place === 'string' ? place : place?.id;
}

/** An allowance for one traveller and one day; nothing where there is no amount, or nothing to share it out over. */
export function dailyAmount(
  template: { price?: number | string; subsidyDay?: number },
  travellers: number,
  duringDays = 0,
): number | undefined {
  const amount = Number(template.price) / travellers / (Number(template.subsidyDay) || duringDays);
  return amount > 0 && Number.isFinite(amount) ? amount : undefined;
}
