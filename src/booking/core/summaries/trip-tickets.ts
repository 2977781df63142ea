import { type BookingKind } from '@shared/booking-kinds';
import { type Time, date } from '@shared/dates';
import { EplaneOrderStatus, EplaneOrderStatusText, isStanding } from '../order.enums';
import { type Spending, stateOf } from '../trade';

/** An order of a trip, with what tells whose ticket or room it is. The service may leave out any field. */
export interface TripOrder extends Spending {
  kind: BookingKind;
  orderId?: string | null;
  /** Not every service names the one who booked. */
  bookingUserId?: string | null;
  tripDetailId?: string | null;
  bookingTime?: Time;
  /** The cities of a journey, or the one of a stay. */
  places: (string | null | undefined)[];
  tickets: TripTicket[];
}

/** For one person. Some services give each its own state. */
interface TripTicket {
  orderStatus?: number | null;
  orderId?: string | null;
  name?: string | null;
  mobile?: string | null;
}

/** An item of a trip, as orders are told apart by it. */
export interface BookedItem {
  id: string;
  orderNo?: string | null;
  places: (string | null | undefined)[];
  /** The numbers of orders that may not fit the trip any more, and when it became what it is: later ones do fit. */
  misfits?: readonly string[];
  since?: Time;
}

export interface TripTraveller {
  id: string;
  name?: string | null;
  mobile?: string | null;
}

/**
 * Who of a trip's travellers has no valid ticket, or no room, for one of its items. What is paid for counts, issued or
 * not; what is given back, refused or still to be paid does not.
 */
export function withoutTicket<Traveller extends TripTraveller>(
  item: BookedItem,
  travellers: readonly Traveller[],
  orders: readonly TripOrder[],
): Traveller[] {
  const tickets = orders
    .filter((order) => isFor(order, item))
    .flatMap((order) => order.tickets.filter((ticket) => isValid(ticket, order)));
  return travellers.filter((person) => !tickets.some((ticket) => isOf(ticket, person, travellers)));
}

/** The orders of an item that are still to be paid, for any of these people. */
export function unpaidFor(
  people: readonly TripTraveller[],
  item: BookedItem,
  travellers: readonly TripTraveller[],
  orders: readonly TripOrder[],
): TripOrder[] {
  const isUnpaid = (order: TripOrder) => stateOf(order) === EplaneOrderStatusText[EplaneOrderStatus.WAIT_PAY];
  const isForThem = ({ tickets }: TripOrder) =>
    people.some((person) => tickets.some((ticket) => isOf(ticket, person, travellers)));
  return orders.filter((order) => isFor(order, item) && isUnpaid(order) && isForThem(order));
}

/** An order has several numbers where it is for several people. */
export const numbersOf = ({ orderId, tickets }: TripOrder): string[] =>
  [orderId, ...tickets.map((ticket) => ticket.orderId)].flatMap((number) => number || []);

/** An order that names no item is known by its number, or by where it goes. */
function isFor(order: TripOrder, { id, orderNo, misfits, since, ...item }: BookedItem): boolean {
  const { tripDetailId, bookingTime, places } = order;
  const numbers = numbersOf(order);
  const isThere =
    places.length === item.places.length && places.every((place, at) => place && place === item.places[at]);
  // A ticket for another place stays one when its day is changed.
  const isNew = isThere && date(bookingTime).isAfter(date(since));
  if (!isNew && numbers.some((number) => misfits?.includes(number))) return false;
  if (tripDetailId) return tripDetailId === id;
  return isThere || (!!orderNo && numbers.includes(orderNo));
}

const isValid = ({ orderStatus }: TripTicket, order: TripOrder): boolean =>
  isStanding(stateOf({ ...order, orderStatus: orderStatus ?? order.orderStatus }));

/**
 * Tickets name people as their documents do. The number tells namesakes apart, and whoever was renamed; companions may
 * have given the same one.
 */
function isOf({ name, mobile }: TripTicket, person: TripTraveller, travellers: readonly TripTraveller[]): boolean {
  const called = travellers.filter((each) => name && each.name === name);
  if (called.length === 1) return called[0] === person;
  if (called.length && !called.includes(person)) return false;
  return mobile ? mobile === person.mobile : called.length > 0;
}
