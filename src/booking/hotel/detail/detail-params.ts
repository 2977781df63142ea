import { type Time } from '@shared/dates';
import { pick } from '@shared/pick';
import { type BookingSearchParams } from '../../core/booking-search';

const handedOn = [
  ...(['searchObj', 'travellerList', 'travellerNote', 'contact'] as const),
  ...(['tripId', 'detailId', 'orderOptions'] as const),
] as const;

/** The days of a stay. */
export interface StayDays {
  inDate?: Time;
  outDate?: Time;
}

/** For whom and for what a hotel is booked. It goes from the list, through the map or not, to the detail. */
export interface BookingFor extends Pick<BookingSearchParams, (typeof handedOn)[number]> {
  /** The stay that the trip plans, else that with which the search began. */
  defaultTime: StayDays;
}

export interface HotelDetailParams extends BookingFor {
  hotelObj: { fromDate: Time; hotelId: string; toDate: Time };
}

export function detailParams(booking: BookingFor, hotelId: string): HotelDetailParams {
  const { inDate: fromDate, outDate: toDate } = booking.searchObj;
  return { ...pick(booking, ...handedOn, 'defaultTime'), hotelObj: { fromDate, hotelId, toDate } };
}
