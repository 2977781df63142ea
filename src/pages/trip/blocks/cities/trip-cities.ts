import { Pipe, type PipeTransform, computed, inject } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type ApproveData } from '@models/approval/approve';
import { type Place } from '@models/place/place';
import { type TripQuery } from '@models/trip/trip-query';
import { asList, asRecord } from '@shared/as-record';
import { HOME_ZONE, type Time, formatDate } from '@shared/dates';
import { type LoadedRecord } from '@shared/loaded-record';
import { loadedFor } from '@ui/loaded-for';

/** What trip plans and requests both say of where and when. */
export interface Journey {
  /** The name of the city of departure; none for a hotel alone. */
  deptCity?: string | null;
  /** A list or its JSON text. */
  arrivalCityCodes?: string[] | string | null;
  startAt?: Date | null;
  backAt?: Date | null;
  /** What was applied for: a record or its JSON text. */
  query?: TripQuery | string | null;
  /** Holds the `query` on the applicant's own record. */
  data?: ApproveData | string | null;
}

/** Null for a city that the server does not know, undefined for one whose look-up failed. */
export type TripCities = (Place | null | undefined)[];

/** The cities that a widget's trip goes to, in their order. Make it where `inject` works. */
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
 * The first day of a trip on the clock of its first city, and the last on that of the city which it leaves then; empty
 * until the cities are known. Behind that one may stand the home that a round trip returns to.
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
