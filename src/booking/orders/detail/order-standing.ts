import { Injectable, inject } from '@angular/core';
import { type BookingKind, type JourneyKind } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type PayOrder } from '../../../pay/pay-order';
import { ConfigService } from '../../core/config.service';
import { type CurrentUser } from '../../core/host-callbacks';
import { EOtherOrderStatus, EplaneOrderStatus } from '../../core/order.enums';
import { type OrderCard } from '../list/order-card.component';
import { type OrderPage, type OrderQuery } from '../list/order-list';

/** A payment that an order waits for. */
export interface DuePayment {
  endsAt?: Time;
  order: PayOrder;
}

/** What the user may do about an order. */
export interface OrderStanding<Entry = unknown> {
  /** The user booked it or travels on it. Companions of their trip may only look at it. */
  isOwn: boolean;
  due?: DuePayment;
  /** Its entry in the list of the user, where it waits for something that they have to do. */
  entry?: Entry;
}

interface OrderFacts {
  orderId: string;
  orderStatus: number;
  /** Not every service names the one who booked. */
  bookingUserId?: string | null;
  travellers: readonly { name?: string | null; phone?: string | null }[];
}

/** An order for one passenger. */
interface Ticket extends Omit<OrderFacts, 'travellers'> {
  passengerName?: string | null;
  passengerPhone?: string | null;
}

/** The user's orders of a kind, as its list shows them. */
interface OrderBook<Entry> {
  find(query: OrderQuery): Promise<OrderPage<Entry>>;
  cardOf(entry: Entry): OrderCard;
}

/** The order waits for whoever booked it. */
const openStates: number[] = [
  EplaneOrderStatus.WAIT_CONFIRM,
  EplaneOrderStatus.WAIT_CHANGE,
  EOtherOrderStatus.PRICE_CHANGED,
];

export function payOrderOf(orderType: BookingKind, { trade, tickets }: OrderCard): PayOrder {
  // The trade's amount is for one person.
  return { tradeId: trade.tradeId ?? '', orderId: '', payMoney: 0, orderType, personNum: tickets.length };
}

/** Travellers are known by their name or their number. In doubt the service decides, which refuses companions. */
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

  async of<Entry>(kind: BookingKind, order: OrderFacts, book: OrderBook<Entry>): Promise<OrderStanding<Entry>> {
    const isOwn = isOwnOrder(order, await this.config.getCurrentUserInfo().catch(() => undefined));
    const entry = isOwn && openStates.includes(order.orderStatus) ? await entryOf(order, book) : undefined;
    return { isOwn, entry, due: entry && duePayment(kind, book.cardOf(entry)) };
  }

  ofTicket<Entry>(kind: JourneyKind, ticket: Ticket, book: OrderBook<Entry>): Promise<OrderStanding<Entry>> {
    const { passengerName: name, passengerPhone: phone } = ticket;
    return this.of(kind, { ...ticket, travellers: [{ name, phone }] }, book);
  }
}

/** Only the lists know the trade and the change of price, for both are those of all who were booked together. */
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
