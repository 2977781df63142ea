import { EPayType } from '@models/trip/invoice.enums';
import { multiplyMoney, sumMoney } from '@shared/money';
import { type Booking, type Offer, type Order, type Price, State } from '../../tables/orders';

export const taxOf = ({ fuel, construction }: Price): number => sumMoney([fuel, construction]);

/** For one person. */
export const totalOf = (price: Price): number => sumMoney([price.ticket, taxOf(price)]);

const usualFee = ({ flight, train, price }: Offer) =>
  Math.round(multiplyMoney(price.ticket, flight ? 0.1 : train ? 0.05 : 0));

export function ordersOf(
  { travellers, ...booking }: Booking,
  booker: { id: string; companyId: string },
  bookingNo: string,
  tradeId: string,
): Order[] {
  return travellers.map((traveller, at) => {
    const id = at ? `${bookingNo}-${at + 1}` : bookingNo;
    return {
      ...{ ...booking, id, traveller, bookingNo, firstNo: id, tradeId },
      ...{ companyId: booker.companyId, staffId: booker.id },
      kind: booking.hotel ? 'masterOrder' : 'order',
      status: State.WAIT_CONFIRM,
      payStatus: State.WAIT_PAY,
      amount: totalOf(booking.price),
      fee: 0,
    };
  });
}

/** Changing a ticket costs the fee and, if the new ticket is more expensive, the difference. */
export function changeOf(ticket: Order, offer: Offer, id: string, tradeId: string, reason = ''): Order {
  const fee = ticket.changeFee ?? usualFee(ticket);
  const dearer = Math.max(0, sumMoney([totalOf(offer.price), -totalOf(ticket.price)]));
  return {
    ...{ ...followUpOf(ticket, id), ...offer, tradeId, reason, fee },
    kind: 'change',
    status: State.WAIT_CHANGE,
    payStatus: State.WAIT_PAY,
    amount: sumMoney([fee, dearer]),
    // The new ticket fits the trip, unless the old one had the wrong place or traveller.
    ...((!ticket.misses || ticket.misses === 'time') && { misses: undefined, madeFor: undefined }),
  };
}

export function refundOf(order: Order, id: string, reason = ''): Order {
  const { flight, train, hotel, price, supplier, rules, ticketNo, seatNum, payType, lateRefund } = order;
  return {
    ...{ ...followUpOf(order, id), flight, train, hotel, price, supplier, rules, ticketNo, seatNum, payType, reason },
    kind: 'return',
    status: hotel ? State.ROOM_CANCELLING : State.TICKET_REFUNDING,
    payStatus: State.WAIT_REFUND_MONEY,
    allowsReturn: false,
    amount: null,
    fee: lateRefund && lateRefund.from < new Date() ? lateRefund.fee : (order.refundFee ?? usualFee(order)),
  };
}

function followUpOf(origin: Order, id: string) {
  const { companyId, staffId, traveller, contact, tripId, tripDetailId, notes, firstNo, misses, madeFor } = origin;
  return {
    ...{ companyId, staffId, traveller, contact, tripId, tripDetailId, notes, firstNo, misses, madeFor },
    ...{ id, bookingNo: id, originNo: origin.id },
  };
}

/** The fields that an order gets when its supplier confirms it. */
export function issued({ id, kind, flight, train }: Order): Partial<Order> {
  const number = [...id].reduce((sum, letter) => (sum * 131 + letter.charCodeAt(0)) % 9_000_000_000, 7) + 1e9;
  const status = kind === 'change' ? State.NEW_SUCCESS_CHANGE : State.SUCCESS_OUT;
  if (flight) return { status, ticketNo: `999-${number}` };
  if (!train) return { status: State.SUCCESS_CONFIEM };
  const seatNum = `${(number % 15) + 1}车${(number % 17) + 1}${'ACDF'[number % 4]}`;
  return { status, ticketNo: `E${number}`, seatNum };
}

/** In yuan. Negative if a refund has arrived. */
export function spentOn({ kind, payStatus, amount }: Order): number {
  if (kind === 'return') return payStatus === State.SUCCESS_REFUND_MONEY ? -(amount ?? 0) : 0;
  return payStatus === State.PAID ? (amount ?? 0) : 0;
}

export const isPersonal = ({ payType }: Order): boolean => payType === EPayType.PERSONAL_PAY;

const past: State[] = [
  State.SUCCESS_CHANGE,
  State.TICKET_CHANGE_FAIL,
  State.TICKET_REFUND_FAIL,
  State.ROOM_REFUND_FAIL,
];

/**
 * False for orders that a change or refund has replaced, and for refused changes and refunds. These only appear in an
 * order's history.
 */
export const isCurrent = ({ refundNo, status }: Order): boolean => !refundNo && !past.includes(status);
