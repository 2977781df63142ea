import { daysOfLeeway } from '@app/packages/leeway';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { ETripType } from '@models/trip/trip.enums';
import { daysBetween } from '@shared/dates';
import { localDates } from '../approved-trip/trip-dates';
import { type SearchForm } from './search-builder';

type Wanted = Pick<SearchForm, 'origin' | 'destination' | 'leaveDate' | 'arrivalDate'>;

/**
 * The places must be the same, and the dates may differ by at most `daysOfLeeway` days. A hotel stay may also be
 * shorter than approved.
 */
export function isForTrip(trip: AnyTripDetail, wanted: Wanted): boolean {
  const { places, earlier, later } = compare(trip, wanted);
  // The form takes cities that aren't loaded yet from the trip, so these match.
  return places.every((isThere) => isThere !== false) && !(Math.max(earlier, later) > daysOfLeeway);
}

/** Whether the search has the places and days of the trip. False until its cities are loaded. */
export function isExactly(trip: AnyTripDetail, wanted: Wanted): boolean {
  const { places, earlier, later } = compare(trip, wanted);
  return places.every((isThere) => isThere) && earlier === 0 && later === 0;
}

/**
 * `earlier` says by how many days the search begins before the trip, and `later` by how many it ends after the trip.
 * `places` has undefined for a city that isn't loaded.
 */
function compare(trip: AnyTripDetail, { origin, destination, leaveDate, arrivalDate }: Wanted) {
  const isHotel = trip.type === ETripType.HOTEL;
  const { city } = trip as TripDetailHotel;
  const { deptCity, arrivalCity } = trip as TripDetailTraffic;
  const chosen = isHotel ? [origin] : [origin, destination];
  const [first, last] = localDates(trip, chosen);
  const earlier = daysBetween(leaveDate, first);
  return {
    places: (isHotel ? [city] : [deptCity, arrivalCity]).map((code, at) => chosen[at] && chosen[at].id === code),
    earlier,
    later: isHotel ? daysBetween(last, arrivalDate) : -earlier,
  };
}
