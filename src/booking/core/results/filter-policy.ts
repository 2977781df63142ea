import { type JourneyKind } from '@shared/booking-kinds';

const trainFilterName = ['trainSeat', 'trainTime', 'startStation', 'destinationStation'] as const;
const planeFilterName = ['cabin', 'share', 'planeTime', 'airCompany'] as const;

export const filterNames = {
  train: trainFilterName,
  plane: planeFilterName,
} satisfies Record<JourneyKind, readonly string[]>;

export type FilterKey = (typeof filterNames)[JourneyKind][number];

/**
 * The values that the filters of a flight or train list allow. Read them with `limitOf`. Seats are codes, stations and
 * airlines are names, and times are ranges such as "06:00-11:59", including both ends. In `share`, "2" hides flights
 * with several segments, and "3" hides code-share flights.
 */
export type TrafficFilterPolicy = Partial<Record<FilterKey, readonly (string | number)[]>>;

/** The values that the filters get when the user resets them. The fields below have no effect. */
export interface TrafficTravelPolicy extends Pick<TrafficFilterPolicy, 'cabin' | 'trainSeat'> {
  hotelPrefer?: number;
  hotelStar?: readonly number[];
  maxPriceLimit?: number | null;
  minPriceLimit?: number | null;
  trafficPrefer?: number;
}

export const noTravelPolicy: TrafficTravelPolicy = { cabin: [], trainSeat: [] };

export const noLimitValue = '0';

/** The values that a filter allows, as texts. Undefined if it allows all. */
export function limitOf(policy: TrafficFilterPolicy | undefined, key: FilterKey): string[] | undefined {
  const values = policy?.[key]?.map((value) => String(value ?? ''));
  return values?.[0] && !values.includes(noLimitValue) ? values : undefined;
}
