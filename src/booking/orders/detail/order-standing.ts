import { Injectable, inject } from '@angular/core';
import { type BookingKind, type JourneyKind } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type PayOrder } from '../../../pay/pay-order';
import { ConfigService } from '../../core/config.service';
import { type CurrentUser } from '../../core/host-callbacks';
import { EOtherOrderStatus, EplaneOrderStatus } from '../../core/order.enums';
import { type OrderCard } from '../list/order-card.component';
import { type OrderPage, type OrderQuery } from '../list/order-list';

export interface DuePayment {
  endsAt?: Time;
  order: PayOrder;
}

/** Whether the user may change an order, and what the user still has to do for it. */
export interface OrderAccess<Entry = unknown> {
  /** Whether the user has booked the order or travels on it. Others on the same trip may only look at the order. */
  isOwn: boolean;
  due?: DuePayment;
  /** The order's entry in the list of orders, if the user has to pay or to accept a new price. */
  entry?: Entry;
}

interface OrderFacts {
  orderId: string;
  orderStatus: number;
  /** The user who made the booking. Some services don't send it. */
  bookingUserId?: string | null;
  travellers: readonly { name?: string | null; phone?: string | null }[];
}

/** An order for one passenger. */
interface Ticket extends Omit<OrderFacts, 'travellers'> {
  passengerName?: string | null;
  passengerPhone?: string | null;
}

interface OrderBook<Entry> {
  find(query: OrderQuery): Promise<OrderPage<Entry>>;
  cardOf(entry: Entry): OrderCard;
}

/** In these states, the user may have to pay, or to accept a new price. */
const openStates: number[] = [
  EplaneOrderStatus.WAIT_CONFIRM,
  EplaneOrderStatus.WAIT_CHANGE,
  EOtherOrderStatus.PRICE_CHANGED,
];

export function payOrderOf(orderType: BookingKind, { trade, tickets }: OrderCard): PayOrder {
  // The booking service has the amount for one person, so the payment page multiplies this amount by `personNum`.
  return { tradeId: trade.tradeId ?? '', orderId: '', payMoney: 0, orderType, personNum: tickets.length };
}

/** In doubt, the result is true, because the booking service itself refuses other users. */
export function isOwnOrder(
  { bookingUserId, travellers }: Pick<OrderFacts, 'bookingUserId' | 'travellers'>,
  user: Pick<CurrentUser, 'userId' | 'name' | 'mobile'> | undefined,
): boolean {
  if (!user || !bookingUserId || bookingUserId === user.userId) return true;
  return travellers.some(({ name, phone }) => name === user.name || (!!phone && phone === user.mobile));
}

@Injectable({ providedIn: 'root' })
export class OrderStandingService {
  private readonly config = inject(ConfigService);

  async of<Entry>(kind: BookingKind, order: OrderFacts, book: OrderBook<Entry>): Promise<OrderAccess<Entry>> {
    const isOwn = isOwnOrder(order, await this.config.getCurrentUserInfo().catch(() => undefined));
    const entry = isOwn && openStates.includes(order.orderStatus) ? await entryOf(order, book) : undefined;
    return { isOwn, entry, due: entry && duePayment(kind, book.cardOf(entry)) };
  }

  ofTicket<Entry>(kind: JourneyKind, ticket: Ticket, book: OrderBook<Entry>): Promise<OrderAccess<Entry>> {
    const { passengerName: name, passengerPhone: phone } = ticket;
    return this.of(kind, { ...ticket, travellers: [{ name, phone }] }, book);
  }
}

/**
 * The payment and a new price are for all travellers of a booking, so the list of orders has them, but not the order of
 * one traveller.
 */
async function entryOf<Entry>(
  { orderId, orderStatus: state }: OrderFacts,
  { find, cardOf }: OrderBook<Entry>,
): Promise<Entry | undefined> {
  const { entries } = await find({ sort: 'bookTime', nowPage: 1, pageSize: 10, selectTerms: 'ALL', state });
  return entries?.find((entry) => cardOf(entry).tickets.some((ticket) => ticket.orderId === orderId));
}

function duePayment(kind: BookingKind, card: OrderCard): DuePayment | undefined {
  return card.offersPayment ? { endsAt: card.trade.tradeEndTime, order: payOrderOf(kind, card) } : undefined;
}
