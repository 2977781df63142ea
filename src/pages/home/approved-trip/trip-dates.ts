import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { ETripType } from '@models/trip/trip.enums';
import { type Time, formatDate } from '@shared/dates';

type Zoned = { timezone?: string } | null | undefined;

/**
 * When a stay begins and ends, or when a journey is, as the clocks there tell it. A journey out is known by its arrival,
 * the way home by its start. `cities` are those of the trip in their order; until they are known, the app's clock counts.
 */
export function datesThere(detail: AnyTripDetail, cities: readonly Zoned[]): [first: string, last: string] {
  const { checkInDate, checkOutDate } = detail as TripDetailHotel;
  const { leaveDate } = detail as TripDetailTraffic;
  const zone = cities.at(detail.type === ETripType.OUT_TRIP ? -1 : 0)?.timezone;
  const told = (time: Time) => formatDate(time, 'YYYY-MM-DDTHH:mm:ss', zone);
  return [told(checkInDate ?? leaveDate), told(checkOutDate)];
}
