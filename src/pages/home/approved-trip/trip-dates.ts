import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { ETripType } from '@models/trip/trip.enums';
import { type Time, formatDate } from '@shared/dates';

type Zoned = { timezone?: string } | null | undefined;

/**
 * The start and end of a hotel stay, or the time of a journey, in local time. For a journey to a destination, this is
 * the time zone of the last city, otherwise that of the first. `cities` are the trip's cities in sequence. Until their
 * time zones are known, the result is in the app's own time zone.
 */
export function datesThere(detail: AnyTripDetail, cities: readonly Zoned[]): [first: string, last: string] {
  const { checkInDate, checkOutDate } = detail as TripDetailHotel;
  const { leaveDate } = detail as TripDetailTraffic;
  const zone = cities.at(detail.type === ETripType.OUT_TRIP ? -1 : 0)?.timezone;
  const told = (time: Time) => formatDate(time, 'YYYY-MM-DDTHH:mm:ss', zone);
  return [told(checkInDate ?? leaveDate), told(checkOutDate)];
}
