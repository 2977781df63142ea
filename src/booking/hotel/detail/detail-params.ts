import { pick } from '@shared/pick';
import { type BookingSearch, type BookingSearchParams } from '../../core/booking-search';
import { nightsLeft } from '../stay-dates';

const handedOn = [
  ...(['searchObj', 'travellerList', 'travellerNote', 'contact'] as const),
  ...(['tripId', 'detailId', 'orderOptions'] as const),
] as const;

export type StayDays = Pick<BookingSearch, 'inDate' | 'outDate'>;

/** The parameters that the list of hotels gives to the map and to a hotel's page. */
export interface BookingFor extends Pick<BookingSearchParams, (typeof handedOn)[number]> {
  /** The days that were planned for the trip, or else the days of the first search. */
  defaultTime: StayDays;
}

export interface HotelDetailParams extends BookingFor {
  hotelObj: { fromDate?: string; hotelId: string; toDate?: string };
}

export function detailParams(booking: BookingFor, hotelId: string): HotelDetailParams {
  const { searchObj } = booking;
  const { inDate: fromDate, outDate: toDate } = nightsLeft(searchObj, searchObj.arriveCity.timezone);
  return { ...pick(booking, ...handedOn, 'defaultTime'), hotelObj: { fromDate, hotelId, toDate } };
}
