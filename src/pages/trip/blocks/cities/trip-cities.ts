import { Pipe, type PipeTransform, computed, inject } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type ApproveData } from '@models/approval/approve';
import { type Place } from '@models/place/place';
import { type TripQuery } from '@models/trip/trip-query';
import { asList, asRecord } from '@shared/as-record';
import { HOME_ZONE, type Time, formatDate } from '@shared/dates';
import { type LoadedRecord } from '@shared/loaded-record';
import { loadedFor } from '@ui/loaded-for';

/** The places and dates of a trip plan or an approval request. */
export interface Journey {
  /** The name of the departure city. Empty if the user only needs a hotel. */
  deptCity?: string | null;
  /** A list or its JSON text. */
  arrivalCityCodes?: string[] | string | null;
  startAt?: Date | null;
  backAt?: Date | null;
  /** The trip application or its JSON text. */
  query?: TripQuery | string | null;
  /** Contains `query` if the record itself has none. */
  data?: ApproveData | string | null;
}

/** Null: the server doesn't know the city. Undefined: the request failed. */
export type TripCities = (Place | null | undefined)[];

/** The destinations, in travel order. On a round trip, the home city comes last. Needs an injection context. */
export function tripCities(trip: () => Journey | null | undefined): LoadedRecord<TripCities> {
  const cities = inject(CityService);
  const codes = computed(() => trip()?.arrivalCityCodes);
  return loadedFor(
    codes,
    (all) =>
      Promise.all(
        asList<string>(all).map((code) =>
          cities.fetchCityMap(code).then(
            (city) => city ?? null,
            () => undefined,
          ),
        ),
      ),
    { hasGaps: true },
  );
}

/**
 * Formats the first and the last day of a trip, each in the time zone of its destination. On a round trip, `cities`
 * ends with the home city, which is ignored here.
 */
@Pipe({ name: 'tripDays' })
export class TripDaysPipe implements PipeTransform {
  transform(
    cities: TripCities | undefined,
    trip: Journey,
    pattern: string,
    between: string,
    start: Time = trip.startAt,
  ): string {
    if (!cities) return '';
    const query = asRecord<TripQuery>(trip.query) ?? asRecord<ApproveData>(trip.data)?.query;
    const stays = query?.destinationPlacesInfo?.length || cities.length;
    const first = formatDate(start, pattern, cities[0]?.timezone || HOME_ZONE);
    const last = formatDate(trip.backAt, pattern, cities.slice(0, stays).at(-1)?.timezone || HOME_ZONE);
    return `${first}${between}${last}`;
  }
}
