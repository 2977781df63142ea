import { EStepType } from '@models/recommendation/recommendation.enums';
import { type JourneyOffer, type StayOffer } from '@models/recommendation/travel-route';
import { type TripPlan } from '@models/trip/trip-plan';
import { formatDate, type Time } from '@shared/dates';
import { sumMoney } from '@shared/money';

/** What is offered for one step of a trip: a flight, a train or a room. */
export type RouteRecord = {
  /** That of the stored route, where the server keeps one. */
  id: string;
  /** Counted from 1. */
  step: number;
  approveId: string;
  budgetId: string;
  /** Set while the traveller has taken the route. The servers never see it. */
  isUse?: boolean;
} & ({ type: EStepType.TRAFFIC; route: JourneyOffer } | { type: EStepType.HOTEL; route: StayOffer });

export type StayRecord = Extract<RouteRecord, { type: EStepType.HOTEL }>;

/** A way to make a whole trip. */
export interface Solution {
  /** One entry for each step; null where the solution has nothing for it. */
  routes: (RouteRecord | null)[];
}

export interface DayGroup {
  day: string;
  routes: RouteRecord[];
}

const dayOf = (time: Time) => formatDate(time, 'MM月DD日');

const routeDay = (record: RouteRecord) =>
  dayOf(record.type === EStepType.HOTEL ? record.route.checkInDate : record.route?.departTime);

/** The day of each arrival and that of the way home. Equal days both stay. */
export function tripDays({ query, isRoundTrip }: Pick<TripPlan, 'query' | 'isRoundTrip'>): string[] {
  const stays = query?.destinationPlacesInfo ?? [];
  const home = isRoundTrip ? stays.slice(-1).map((stay) => stay.earliestGoBackDateTime) : [];
  return [...stays.map((stay) => stay.latestArrivalDateTime), ...home].map(dayOf);
}

/** The routes under each of the days, in their order. One on any other day is left out. */
export function groupByTime(days: readonly string[], routes: Solution['routes']): DayGroup[] {
  const present = routes.filter((route) => !!route);
  return days.map((day) => ({ day, routes: present.filter((route) => routeDay(route) === day) }));
}

export function priceOf(routes: Solution['routes']): number {
  return sumMoney(routes.map((record) => record?.route?.price));
}
