import { type JourneyKind } from '@shared/booking-kinds';

const trainFilterName = ['trainSeat', 'trainTime', 'startStation', 'destinationStation'] as const;
const planeFilterName = ['cabin', 'share', 'planeTime', 'airCompany'] as const;

/** By what the list of each kind can be narrowed. */
export const filterNames = {
  train: trainFilterName,
  plane: planeFilterName,
} satisfies Record<JourneyKind, readonly string[]>;

export type FilterKey = (typeof filterNames)[JourneyKind][number];

/**
 * What a list of flights or trains is narrowed to; read it with `limitOf`. Seats stand as their codes, stations and
 * airlines as their names, times as ranges "06:00-11:59" with both ends. The `share` "2" drops flights of several
 * segments, "3" those that are code-shared.
 */
export type TrafficFilterPolicy = Partial<Record<FilterKey, readonly (string | number)[]>>;

/** What the filter is reset to. Of its keys, only `cabin` and `trainSeat` name a filter. */
export interface TrafficTravelPolicy extends Pick<TrafficFilterPolicy, 'cabin' | 'trainSeat'> {
  hotelPrefer?: number;
  hotelStar?: readonly number[];
  maxPriceLimit?: number | null;
  minPriceLimit?: number | null;
  trafficPrefer?: number;
}

/** Resets every filter to no limit. */
export const noTravelPolicy: TrafficTravelPolicy = { cabin: [], trainSeat: [] };

export const noLimitValue = '0';

/** The values that a key allows, as texts; nothing where it allows all. */
export function limitOf(policy: TrafficFilterPolicy | undefined, key: FilterKey): string[] | undefined {
  const values = policy?.[key]?.map((value) => String(value ?? ''));
  return values?.[0] && !values.includes(noLimitValue) ? values : undefined;
}
