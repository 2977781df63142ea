import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { ETripType } from '@models/trip/trip.enums';
import { type Time, formatDate } from '@shared/dates';

type Zoned = { timezone?: string } | null | undefined;

/**
 * The check-in and check-out, or the departure, in the time zone of the visited city. For a return journey, this is the
 * departure city. Until the time zone is known, uses the app's own.
 */
export function localDates(detail: AnyTripDetail, cities: readonly Zoned[]): [first: string, last: string] {
  const { checkInDate, checkOutDate } = detail as TripDetailHotel;
  const { leaveDate } = detail as TripDetailTraffic;
  const zone = cities.at(detail.type === ETripType.OUT_TRIP ? -1 : 0)?.timezone;
  const told = (time: Time) => formatDate(time, 'YYYY-MM-DDTHH:mm:ss', zone);
  return [told(checkInDate ?? leaveDate), told(checkOutDate)];
}
