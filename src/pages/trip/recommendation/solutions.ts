import { type Place } from '@models/place/place';
import { EStepType } from '@models/recommendation/recommendation.enums';
import { type JourneyOffer, type StayOffer } from '@models/recommendation/travel-route';
import { type TripPlan } from '@models/trip/trip-plan';
import { formatDate, type Time } from '@shared/dates';
import { sumMoney } from '@shared/money';

/** What is offered for one step of a trip: a flight, a train or a room. */
export type RouteRecord = {
  /** The id of the stored route, where the server keeps one. */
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

/** Cities by their codes. Each day is that of the city where it is spent. */
type Cities = Record<string, Pick<Place, 'timezone'> | null | undefined>;

/** The codes of the city that a route stays in, or of those that it leads from and to. */
export const citiesOf = ({ type, route }: RouteRecord): string[] =>
  type === EStepType.HOTEL ? [route.city] : [route?.fromCity, route?.toCity];

const dayIn = (cities: Cities, city: string, time: Time) => formatDate(time, 'MM月DD日', cities[city]?.timezone);

function routeDay(record: RouteRecord, cities: Cities): string {
  const [city] = citiesOf(record);
  return dayIn(cities, city, record.type === EStepType.HOTEL ? record.route.checkInDate : record.route?.departTime);
}

/** The day of each arrival and that of the way home. Equal days both stay. */
export function tripDays({ query, isRoundTrip }: Pick<TripPlan, 'query' | 'isRoundTrip'>, cities: Cities): string[] {
  const stays = query?.destinationPlacesInfo ?? [];
  const home = isRoundTrip ? stays.slice(-1) : [];
  return [
    ...stays.map((stay) => dayIn(cities, stay.destinationPlace, stay.latestArrivalDateTime)),
    ...home.map((stay) => dayIn(cities, stay.destinationPlace, stay.earliestGoBackDateTime)),
  ];
}

/**
 * The routes under each of the days, in their order. One on any other day is left out, unless the clock of a city is
 * not known: its days may be off by one then, and it stands under the next.
 */
export function groupByTime(days: readonly string[], routes: Solution['routes'], cities: Cities): DayGroup[] {
  const dayOf = (route: RouteRecord) => {
    const day = routeDay(route, cities);
    const isSure = citiesOf(route).every((city) => !city || cities[city]);
    return isSure || days.includes(day) ? day : (days.find((each) => each > day) ?? days.at(-1));
  };
  const present = routes.filter((route) => !!route);
  return days.map((day) => ({ day, routes: present.filter((route) => dayOf(route) === day) }));
}

export function priceOf(routes: Solution['routes']): number {
  return sumMoney(routes.map((record) => record?.route?.price));
}
