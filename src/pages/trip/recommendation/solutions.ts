import { type Place } from '@models/place/place';
import { EStepType } from '@models/recommendation/recommendation.enums';
import { type JourneyOffer, type StayOffer } from '@models/recommendation/travel-route';
import { type TripPlan } from '@models/trip/trip-plan';
import { formatDate, type Time } from '@shared/dates';
import { sumMoney } from '@shared/money';

/** An offer for one step of a trip: a flight, a train or a hotel room. */
export type RouteRecord = {
  /** The id of the `TravelRoute` record, if the server has stored the offer. */
  id: string;
  /** The first step is 1. */
  step: number;
  approveId: string;
  budgetId: string;
  /** Whether the user has selected the offer. Never sent to the server. */
  isUse?: boolean;
} & ({ type: EStepType.TRAFFIC; route: JourneyOffer } | { type: EStepType.HOTEL; route: StayOffer });

export type StayRecord = Extract<RouteRecord, { type: EStepType.HOTEL }>;

/** A recommended travel plan: an offer for each journey and hotel stay of a trip. */
export interface Solution {
  /** One entry for each step. Null if there is no offer. */
  routes: (RouteRecord | null)[];
}

export interface DayGroup {
  day: string;
  routes: RouteRecord[];
}

/** Cities by their codes. */
type Cities = Record<string, Pick<Place, 'timezone'> | null | undefined>;

export const citiesOf = ({ type, route }: RouteRecord): string[] =>
  type === EStepType.HOTEL ? [route.city] : [route?.fromCity, route?.toCity];

const dayIn = (cities: Cities, city: string, time: Time) => formatDate(time, 'MM月DD日', cities[city]?.timezone);

function routeDay(record: RouteRecord, cities: Cities): string {
  const [city] = citiesOf(record);
  return dayIn(cities, city, record.type === EStepType.HOTEL ? record.route.checkInDate : record.route?.departTime);
}

/** The days of all arrivals and of the way home. A day can appear twice. */
export function tripDays({ query, isRoundTrip }: Pick<TripPlan, 'query' | 'isRoundTrip'>, cities: Cities): string[] {
  const stays = query?.destinationPlacesInfo ?? [];
  const home = isRoundTrip ? stays.slice(-1) : [];
  return [
    ...stays.map((stay) => dayIn(cities, stay.destinationPlace, stay.latestArrivalDateTime)),
    ...home.map((stay) => dayIn(cities, stay.destinationPlace, stay.earliestGoBackDateTime)),
  ];
}

/**
 * Omits offers whose day isn't in `days`. If a city's time zone isn't known, the day may be wrong, so the offer appears
 * under the next day in `days` instead.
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
