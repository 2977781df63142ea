import { type BookingKind } from '@shared/booking-kinds';
import { type Time, date } from '@shared/dates';
import { EplaneOrderStatus, EplaneOrderStatusText, isValidOrder } from '../order.enums';
import { type Spending, stateOf } from '../trade';

/** An order of a trip, with the data that shows whose ticket or room it is. */
export interface TripOrder extends Spending {
  kind: BookingKind;
  orderId?: string | null;
  /** The user who made the booking. Some services don't send it. */
  bookingUserId?: string | null;
  tripDetailId?: string | null;
  bookingTime?: Time;
  /** The two cities of a journey, or the city of a stay. */
  places: (string | null | undefined)[];
  tickets: TripTicket[];
}

/** The ticket or room of one person. Only some services send a state for each ticket. */
interface TripTicket {
  orderStatus?: number | null;
  orderId?: string | null;
  name?: string | null;
  mobile?: string | null;
}

/** An item of a trip, with the data that shows which orders belong to it. */
export interface BookedItem {
  id: string;
  orderNo?: string | null;
  places: (string | null | undefined)[];
  /** For a changed trip: the numbers of older orders that may no longer fit, and the time of the change. */
  outdatedOrders?: readonly string[];
  since?: Time;
}

export interface TripTraveller {
  id: string;
  name?: string | null;
  mobile?: string | null;
}

/**
 * The travellers who have no valid ticket or room for an item of their trip. A paid order counts, even if its ticket
 * isn't issued yet. A refunded, refused or unpaid order doesn't count.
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

/** The unpaid orders for an item of a trip that include at least one of these `people`. */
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

/** An order for several people has several numbers. */
export const numbersOf = ({ orderId, tickets }: TripOrder): string[] =>
  [orderId, ...tickets.map((ticket) => ticket.orderId)].flatMap((number) => number || []);

/** An order without `tripDetailId` is recognised by its number or its places. */
function isFor(order: TripOrder, { id, orderNo, outdatedOrders, since, ...item }: BookedItem): boolean {
  const { tripDetailId, bookingTime, places } = order;
  const numbers = numbersOf(order);
  const isThere =
    places.length === item.places.length && places.every((place, at) => place && place === item.places[at]);
  // A new `bookingTime` isn't enough: a ticket changed to another day has one, too, but may be for the trip's old
  // cities. So `isThere` compares the cities.
  const isNew = isThere && date(bookingTime).isAfter(date(since));
  if (!isNew && numbers.some((number) => outdatedOrders?.includes(number))) return false;
  if (tripDetailId) return tripDetailId === id;
  return isThere || (!!orderNo && numbers.includes(orderNo));
}

const isValid = ({ orderStatus }: TripTicket, order: TripOrder): boolean =>
  isValidOrder(stateOf({ ...order, orderStatus: orderStatus ?? order.orderStatus }));

/**
 * A ticket has the name from the person's document. The mobile number is only compared if several travellers have this
 * name, or none has, because travellers may share a number.
 */
function isOf({ name, mobile }: TripTicket, person: TripTraveller, travellers: readonly TripTraveller[]): boolean {
  const called = travellers.filter((each) => name && each.name === name);
  if (called.length === 1) return called[0] === person;
  if (called.length && !called.includes(person)) return false;
  return mobile ? mobile === person.mobile : called.length > 0;
}
