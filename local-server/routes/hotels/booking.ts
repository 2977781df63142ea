/*
 * Answers two requests about one hotel: its details with rooms and rates for a stay, and the
 * booking of rooms at one of those rates. Both look up the hotel first, because its town is needed
 * to turn the two dates into nights, and then work out the rates for exactly those nights. The
 * booking counts the free rooms again from the database, so it doesn't depend on the number shown
 * earlier. Each check refuses by throwing, and the order is placed after all of them have passed.
 */
import { pick } from '@shared/pick';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { isTooLate, offerOf, roomsLeft, staysSold } from '../../rules/hotels/stays';
import { alertingRefusal, refusal } from '../../rules/orders/book';
import { placeBooking } from '../../rules/orders/booking';
import { type Hotel, hotelOf } from '../../world/hotels/hotels';
import { addressOf } from '../../world/hotels/pictures';
import { dayText, freeUntil, type Nights, type Rate, type Room, roomsOf } from '../../world/hotels/rooms';
import { money, nightsOf, photosOf } from './wire';

interface Customer {
  customerId: string;
  customerName: string;
  customerPhone: string;
  customerEmail: string;
}

interface HotelBooking {
  hotelId?: string;
  checkInDate?: string;
  checkOutDate?: string;
  roomTypeId?: string;
  roomTypeProductId?: string;
  roomCount?: number;
  customers?: Customer[];
  contact?: Customer;
  tripDetailId?: string;
  orderOptions?: object;
  overSpendsDesc?: string;
  overSpendsType?: string;
}

export default {
  'POST /chengfan-tmc/hotel/detail': (
    { db },
    { body }: HttpRequest<{ hotelId?: string; fromDate?: string; toDate?: string } | undefined>,
  ) => {
    const hotel = needHotel(body?.hotelId);
    const nights = nightsOf(body?.fromDate, body?.toDate, hotel.town);
    const images = photosOf(hotel);
    // Read once and passed on for every rate below, so all counts in one reply rest on the same
    // sales.
    const sold = staysSold(db);
    // `nights` has one consecutive day number per night, so the first plus the length is the day
    // of departure: nights 100, 101 and 102 give check-out on day 103. A hotel without photos gets
    // no room pictures either.
    return {
      ...{ hotelId: hotel.id, hotelName: hotel.name, hotelAddress: hotel.address, images },
      ...{ star: hotel.star, rating: hotel.rating, latitude: hotel.spot.lat, longitude: hotel.spot.lng },
      phoneNumbers: [`400-000-${1000 + (hotel.seed % 9000)}`],
      earlyCheckInTime: '14:00',
      latestCheckOutTime: '12:00',
      checkInDate: dayText(nights[0]),
      checkOutDate: dayText(nights[0] + nights.length),
      hotelRooms: roomsOf(hotel, nights).map((room) => ({
        ...{ roomTypeId: room.id, roomName: room.name, strandardRoomName: room.name, bedType: room.bed },
        ...{ area: room.area, areaUnit: '㎡', maxPerson: room.persons, allowsSmoking: false },
        ...pick(room, 'floors', 'hasWindows'),
        images: images.length ? [{ url: addressOf(['双床', '多床'].includes(room.bed) ? 'twin' : 'king', hotel) }] : [],
        items: room.rates.map((rate) =>
          rateItem(hotel, room, rate, nights, roomsLeft(sold, hotel, room, rate, nights)),
        ),
      })),
    };
  },

  'POST /chengfan-tmc/hotel/order/create': (context, { body }: HttpRequest<HotelBooking | undefined>) => {
    const { customers, contact, tripDetailId, ...asked } = body ?? {};
    const hotel = needHotel(asked.hotelId);
    const nights = nightsOf(asked.checkInDate, asked.checkOutDate, hotel.town);
    const room = roomsOf(hotel, nights).find(({ id }) => id === asked.roomTypeId);
    const rate = room?.rates.find(({ id }) => id === asked.roomTypeProductId);

    if (!room || !rate?.available) throw alertingRefusal('该房型暂不可预订');
    if (isTooLate(nights, hotel.town)) throw alertingRefusal('入住日期已过，请重新选择');
    // There is one customer per room, and the comparison is strict: the text "2" doesn't match two
    // customers. From here on, the number of customers also serves as the number of rooms.
    if (!Array.isArray(customers) || customers.length !== asked.roomCount)
      throw alertingRefusal('入住人数与房间数不符');
    if (customers.length > roomsLeft(staysSold(context.db), hotel, room, rate, nights))
      throw alertingRefusal('剩余房间数量不足');
    if (!contact?.customerName) throw alertingRefusal('请填写联系人');

    return placeBooking(context, {
      ...offerOf(hotel, room, rate, nights),
      travellers: customers.map((each) => ({
        id: each.customerId,
        name: each.customerName,
        phone: each.customerPhone,
      })),
      contact: { name: contact.customerName, phone: contact.customerPhone, email: contact.customerEmail },
      tripDetailId,
      notes: pick(asked, 'orderOptions', 'overSpendsDesc', 'overSpendsType'),
    });
  },
} satisfies Routes;

function needHotel(id: unknown): Hotel {
  // A missing id is looked up as the text "undefined", and finding nothing ends in the refusal
  // below.
  const hotel = hotelOf(String(id));
  if (!hotel) throw refusal('未找到该酒店');
  return hotel;
}

function rateItem({ town }: Hotel, room: Room, rate: Rate, nights: Nights, left: number) {
  // JSON drops `undefined` but keeps `null`, so the fields stay in the reply. A deadline brings
  // one penalty, the price of the first night: prices 500 and 600 give 500. The count of free
  // rooms is a number up to 9 and the text "10+" from 10 on, and at 0 the rate is unavailable.
  const deadline = freeUntil(rate, nights, town) ?? null;
  return {
    ...{ roomProductTypeId: rate.id, roomProductName: rate.name, bedType: room.bed, hint: '' },
    available: rate.available && left > 0,
    roomCount: left >= 10 ? '10+' : left,
    directConfirm: rate.directConfirm,
    allowsReturn: rate.cancellation !== 'none',
    // Suppliers send the end of free cancellation in one of these two fields.
    cancelPenaltyStartDate: rate.cancellation === 'eve' ? deadline : null,
    cancelPenaltyEndDate: rate.cancellation === 'arrival' ? deadline : null,
    penalties: deadline ? [{ price: money(rate.prices[0]) }] : [],
    dailayHotelRoomInfo: nights.map((night, at) => ({
      dailayDate: dayText(night),
      dailayCurrencyWithTax: money(rate.prices[at]),
      breakfastCount: rate.breakfasts,
    })),
  };
}
