/*
 * Turns a hotel room, a rate and a run of nights into an offer, and works out how many such rooms
 * are left. `offerOf` fixes times, prices and cancellation rules at the moment of the offer.
 * `staysSold` gathers the stays from the orders, and `roomsLeft` compares them with the wanted
 * nights. Hours are reckoned for the hotel's town.
 */
import { formatDate } from '@shared/dates';
import { sumMoney } from '@shared/money';
import { type Database } from '../../core/database';
import { type Offer, orders } from '../../tables/orders';
import { type Town } from '../../world/hotels/areas';
import { type Hotel } from '../../world/hotels/hotels';
import { freeUntil, hourOf, type Nights, type Rate, type Room } from '../../world/hotels/rooms';
import { type Stay } from '../../world/products';
import { isPending, isValid } from '../orders/booking';

export function offerOf(hotel: Hotel, room: Room, rate: Rate, nights: Nights): Offer {
  // Undefined if the rate has no free period that ends at a set time. The offer then has no
  // `lateRefund`; otherwise, the first night's price is the fee from that moment.
  const deadline = freeUntil(rate, nights, hotel.town);
  // The nights are consecutive day numbers. For nights 5 and 6, check-in is on day 5 at 14:00 and
  // checkout on day 7 at 12:00.
  return {
    hotel: {
      ...{ hotelId: hotel.id, hotelName: hotel.name, hotelAddress: hotel.address },
      ...{ placeId: hotel.town.id, placeName: hotel.town.name },
      ...{ roomTypeId: room.id, roomType: room.name, roomProductTypeName: rate.name, bedTypeName: room.bed },
      checkinTime: hourOf(nights[0], 14, hotel.town),
      checkoutTime: hourOf(nights[0] + nights.length, 12, hotel.town),
      dayPrice: nights.map((night, at) => ({ checkInDate: hourOf(night, 14, hotel.town), price: rate.prices[at] })),
    },
    price: { ticket: sumMoney(rate.prices) },
    supplier: 'ctrip',
    rules: rulesOf(rate, hotel, deadline),
    allowsReturn: rate.cancellation !== 'none',
    ...(deadline && { lateRefund: { from: deadline, fee: rate.prices[0] } }),
  };
}

/** Guests can still book a room on the day of their arrival. */
export const isTooLate = ([first]: Nights, town: Town): boolean => hourOf(first, 24, town).getTime() < Date.now();

/** The stays for which rooms are booked or reserved. */
export const staysSold = (db: Database): Stay[] =>
  db
    .table(orders)
    .find()
    .flatMap((order) => (order.hotel && (isValid(order) || isPending(order)) ? [order.hotel] : []));

/** Each of the `sold` stays takes a room if it includes one of these nights. */
export function roomsLeft(sold: Stay[], { town }: Hotel, room: Room, rate: Rate, nights: Nights): number {
  // These must be the same hours as in `offerOf`. As checkout at 12:00 is before check-in at
  // 14:00, a stay that ends on the day of arrival doesn't overlap.
  const [start, end] = [hourOf(nights[0], 14, town), hourOf(nights[0] + nights.length, 12, town)];
  // A booked stay holds the name of its rate, not an id, so renaming a rate would hide its earlier
  // bookings from this count.
  const taken = sold
    .filter(({ roomTypeId, roomProductTypeName }) => roomTypeId === room.id && roomProductTypeName === rate.name)
    .filter(({ checkinTime, checkoutTime }) => checkinTime < end && checkoutTime > start);
  // With a stock of 3, one stay on night 5 and another on night 6 leave 1 room for both nights.
  // The result doesn't go below zero.
  return Math.max(0, rate.stock - taken.length);
}

/**
 * The three texts match the offer's fields: no return, a return without a deadline, and a fee of
 * the first night's price after the deadline.
 */
function rulesOf({ cancellation }: Rate, { town }: Hotel, deadline?: Date): string {
  if (cancellation === 'none') return '订单确认后不可取消或变更。';
  if (!deadline) return '入住当日结束前可申请取消，以酒店确认为准。';
  return `${formatDate(deadline, 'MM月DD日 HH:mm', town.timezone)}前可免费取消；此后取消或未入住，收取首日房费。`;
}
