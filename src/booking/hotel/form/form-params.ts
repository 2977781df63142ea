import { topic } from '@shared/event-bus';
import { pick } from '@shared/pick';
import { type BookingContact, type BookingSearchParams } from '../../core/booking-search';
import { type NightPrice } from '../../core/prices';
import { type BookingTraveller } from '../../core/traveller';
import { type HotelDetail, type HotelRateItem, type HotelRoom } from '../client/hotel';
import { type BookingFor } from '../detail/detail-params';
import { getHotelPrice } from '../rates';

const ofHotel = ['checkInDate', 'checkOutDate', 'hotelAddress', 'hotelId', 'hotelName'] as const;

/** What is being booked, and for whom. */
export interface HotelInfoParams extends Pick<HotelDetail, (typeof ofHotel)[number]> {
  /** The city that was searched. */
  placeId: string;
  placeName: string;
  /** The zone of the city that was searched, where it has one of its own. */
  timezone?: string;
  /** With the chosen rate alone. */
  hotelRoom: HotelRoom & { items: [HotelRateItem] };
  travellerList: BookingTraveller[];
  contact: BookingContact;
}

export interface HotelFormParams extends Pick<
  BookingSearchParams,
  'travellerNote' | 'tripId' | 'detailId' | 'orderOptions'
> {
  hotelInfoParams: HotelInfoParams;
  /** For one room. */
  hotelPrice: NightPrice[];
}

/** The hotel of an open form was asked again what it offers. */
export const hotelRenewed = topic<HotelDetail>('hotel:renewed');

export function formParams(
  booking: BookingFor,
  hotel: HotelDetail,
  room: HotelRoom,
  rate: HotelRateItem,
): HotelFormParams {
  const { id: placeId, name: placeName, timezone } = booking.searchObj.arriveCity;
  return {
    hotelInfoParams: {
      ...pick(hotel, ...ofHotel),
      placeId,
      placeName,
      timezone,
      hotelRoom: { ...structuredClone(room), items: [structuredClone(rate)] },
      travellerList: booking.travellerList ?? [],
      contact: booking.contact,
    },
    hotelPrice: getHotelPrice(rate, timezone),
    ...pick(booking, 'travellerNote', 'tripId', 'detailId', 'orderOptions'),
  };
}
