import { type BudgetLine, type BudgetPlace, type TripApprove } from '@models/approval/trip-approve';
import { type TripDestination, type TripQuery } from '@models/trip/trip-query';
import { ETripType } from '@models/trip/trip.enums';
import { asList, asRecord } from '@shared/as-record';
import { formatDate } from '@shared/dates';

/** A destination of a request, or its way home, with what the budget has for it. */
export interface Destination {
  reason: string;
  /** City codes: from and to, one alone for a trip without a journey, or none. */
  cities: (string | undefined)[];
  dates: string;
  lines: BudgetLine[];
}

/** What the application says about the time of a journey. */
export interface LegTimes {
  latestArrivalDateTime?: Date | string;
  earliestGoBackDateTime?: Date | string;
}

/** One for each city of the request. A line belongs to the one that its `index` names. */
export function destinationsOf(request: TripApprove): Destination[] {
  const query = asRecord<TripQuery>(request.query);
  const stays = query?.destinationPlacesInfo ?? [];
  const codes = asList<string>(request.arrivalCityCodes);
  const all = asList<BudgetLine>(request.budgetInfo);

  return codes.map((_, at) => {
    const lines = all
      .filter(({ index }) => Number(index) === at)
      .map((line) => ({ ...line, ...legTimes(line.tripType, at, stays) }))
      .sort((a, b) => a.type - b.type);
    const isWayHome = !!request.deptCityCode && !!query?.isRoundTrip && at === codes.length - 1;
    const stay: TripDestination | undefined = stays[at];
    const days = isWayHome
      ? [stays[at - 1]?.earliestGoBackDateTime]
      : [stay?.latestArrivalDateTime, stay?.earliestGoBackDateTime];
    const hasRoute = !!lines[0]?.originPlace && !!lines[0].destination;
    return {
      reason: `${stay?.reason ?? ''}${isWayHome ? '返程' : ''}`,
      cities: request.deptCityCode ? (hasRoute ? routeOf(lines[0]) : []) : [codes[0]],
      dates: days
        .map((day) => formatDate(day, 'MM月DD日'))
        .filter(Boolean)
        .join('-'),
      lines,
    };
  });
}

/** When an item of the destination at `index` has to be there and, on the way home, may leave. */
export function legTimes(type: ETripType, index: number | undefined, stays: readonly TripDestination[]): LegTimes {
  const stay: TripDestination | undefined = stays[index ?? -1];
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

export function placeCode(place?: BudgetPlace): string | undefined {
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
