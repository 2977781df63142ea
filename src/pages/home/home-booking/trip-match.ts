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
export function isForTrip(trip: AnyTripDetail, { origin, destination, leaveDate, arrivalDate }: Wanted): boolean {
  const isHotel = trip.type === ETripType.HOTEL;
  const { city } = trip as TripDetailHotel;
  const { deptCity, arrivalCity } = trip as TripDetailTraffic;
  const chosen = isHotel ? [origin] : [origin, destination];
  // The form takes cities that aren't loaded yet from the trip, so these match.
  const isThere = (code: unknown, at: number) => !chosen[at] || chosen[at].id === code;
  const [first, last] = localDates(trip, chosen);
  const earlier = daysBetween(leaveDate, first);
  const later = isHotel ? daysBetween(last, arrivalDate) : -earlier;
  return (isHotel ? [city] : [deptCity, arrivalCity]).every(isThere) && !(Math.max(earlier, later) > daysOfLeeway);
}
