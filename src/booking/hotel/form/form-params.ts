import { topic } from '@shared/event-bus';
import { pick } from '@shared/pick';
import { type BookingContact, type BookingSearchParams } from '../../core/booking-search';
import { type NightPrice } from '../../core/prices';
import { type BookingTraveller } from '../../core/traveller';
import { type HotelDetail, type HotelRateItem, type HotelRoom } from '../client/hotel';
import { type BookingFor } from '../detail/detail-params';
import { getHotelPrice } from '../rates';

const ofHotel = ['checkInDate', 'checkOutDate', 'hotelAddress', 'hotelId', 'hotelName'] as const;

export interface HotelInfoParams extends Pick<HotelDetail, (typeof ofHotel)[number]> {
  /** The city of the search. */
  placeId: string;
  placeName: string;
  /** The city's time zone. If it is empty, the app's time zone is used. */
  timezone?: string;
  /** `items` has only the chosen rate. */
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

/** Published after the app has reloaded a hotel's offers while its booking form is open. */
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
