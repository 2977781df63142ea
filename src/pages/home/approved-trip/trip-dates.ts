import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { ETripType } from '@models/trip/trip.enums';
import { type Time, formatDate } from '@shared/dates';

type Zoned = { timezone?: string } | null | undefined;

/**
 * The check-in and check-out of a hotel stay, or the departure of a journey, in the time zone of the city that the
 * traveller visits. This is the destination of an outward journey and the departure city of a return journey. If the
 * time zone isn't known yet, uses the app's own.
 */
export function localDates(detail: AnyTripDetail, cities: readonly Zoned[]): [first: string, last: string] {
  const { checkInDate, checkOutDate } = detail as TripDetailHotel;
  const { leaveDate } = detail as TripDetailTraffic;
  const zone = cities.at(detail.type === ETripType.OUT_TRIP ? -1 : 0)?.timezone;
  const told = (time: Time) => formatDate(time, 'YYYY-MM-DDTHH:mm:ss', zone);
  return [told(checkInDate ?? leaveDate), told(checkOutDate)];
}
