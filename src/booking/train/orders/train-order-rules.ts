/*
 * Turns train orders and bookings into what the pages show: cards, status lines, messages, price
 * breakdowns and the request for a refund. The functions keep no state of their own and work from
 * the order they are given, with `orderStatus` deciding many of the cases. An order of one
 * passenger is also a booking by type, so the functions for a ticket can build on those for a
 * booking, as `breakdownOfOrder` does.
 */
import { type Time, formatDate } from '@shared/dates';
import { ETrainSeatTypeText } from '../../core/booking.enums';
import { EOtherOrderStatus, ESupplierNameText, EplaneOrderStatus as State } from '../../core/order.enums';
import { type PriceBreakdown } from '../../core/prices';
import { amountOf, costOf, spentOn, stateOf, totalLabelOf } from '../../core/trade';
import { type OrderCard, type OrderNotice, type OrderStatus, awaitsPayment, isClosed, showsState } from '../../orders';
import type { TicketRequest } from '../../orders/pages';
import {
  type ReserveTrainDetail,
  type ReserveTrainOrderDetail,
  type TrainBookingReply,
  type TrainTicketLine,
} from './train-order';

/* What the train order pages show in each state of an order. */

export const minuteOf = (time: Time): string => formatDate(time, 'YYYY-MM-DD HH:mm');

const isIn = (state: number, ...states: number[]) => states.includes(state);

/**
 * A price of 0 is settled. Only null and undefined count as not known yet.
 */
const isUnsettled = ({ payPrice }: ReserveTrainDetail) => (payPrice ?? null) === null;

// The list

export function cardOf({ masterOrderDetail: summary, orderDetails }: TrainBookingReply): OrderCard {
  const state = summary.orderStatus;
  // A missing list counts as no tickets, so the card still gets an empty array.
  const tickets = orderDetails ?? [];
  // A refund that is running or done gets the stamp for any number of tickets, but a refused one
  // needs at least two: one ticket in that state gives no stamp, two give 'refund'.
  const isRefund =
    isIn(state, State.TICKET_REFUNDING, State.TICKET_REFUND_SUCCESS, State.SUCCESS_REFUND_MONEY) ||
    (tickets.length > 1 && state === State.TICKET_REFUND_FAIL);
  // An open payment alone doesn't offer the pay button; the order must also wait for confirmation
  // or a change. An order waiting for a change shows its state even where `showsState` says no,
  // unless it is closed. Each ticket is priced with the trade status of the summary, which
  // replaces its own, so the tickets on a card follow one payment state. A ticket without a seat
  // type gets an undefined `grade`.
  return {
    trade: summary,
    state: showsState(summary) || (!isClosed(summary) && state === State.WAIT_CHANGE) ? stateOf(summary) : undefined,
    offersPayment: awaitsPayment(summary) && isIn(state, State.WAIT_CONFIRM, State.WAIT_CHANGE),
    greyed: isClosed(summary) || isIn(state, State.TICKET_REFUND_SUCCESS, State.TICKET_OUT_FAIL),
    stamps: isRefund ? ['refund'] : [],
    names: summary.passengerName?.replaceAll(',', '、'),
    tickets: tickets.map((ticket) => ({
      orderId: ticket.orderId,
      name: ticket.passengerName,
      grade: ETrainSeatTypeText[ticket.seatType!],
      payPrice: amountOf({ ...ticket, tradeStatus: summary.tradeStatus }),
    })),
  };
}

// The history

export const amountLabels: Partial<Record<number, string>> = {
  [State.TICKET_REFUND_SUCCESS]: '应退票款',
  [State.SUCCESS_OUT]: '出票费用',
};

// One ticket

const isGivenBack = ({ orderStatus }: ReserveTrainOrderDetail): boolean =>
  isIn(orderStatus, State.TICKET_REFUNDING, State.TICKET_REFUND_SUCCESS);

/** Whether the page shows the ticket. Otherwise it shows only the passenger. */
export const showsTicket = ({ orderStatus }: ReserveTrainOrderDetail): boolean =>
  !isIn(orderStatus, EOtherOrderStatus.TICKETING, State.TICKET_OUT_FAIL, State.TICKET_REFUND_FAIL);

/**
 * Looks at the state only. Whether the order belongs to the user is a separate check, which the
 * order page makes with `isOwn`.
 */
export const canRefund = ({ orderStatus }: ReserveTrainOrderDetail): boolean => orderStatus === State.SUCCESS_OUT;

export const hasFailed = ({ orderStatus }: ReserveTrainOrderDetail): boolean => orderStatus === State.TICKET_OUT_FAIL;

/**
 * `isDue` only affects the caption. The fields below `costOf` win over any of the same name in its
 * result, and those above it lose.
 */
export function statusOf(order: ReserveTrainOrderDetail, isDue?: boolean): OrderStatus {
  const failed = hasFailed(order);
  return {
    caption: stateOf(order, isDue),
    stamps: isGivenBack(order) ? ['refund'] : [],
    ...costOf(order),
    unsettled: isUnsettled(order) ? '确认中' : undefined,
    greyed: failed,
    failedAt: failed ? minuteOf(order.updateTime) : undefined,
  };
}

/**
 * A ticket counts as given back even while the refund is still running. A supplier without an
 * entry in the table adds no brackets to the title.
 */
export function titleOf(order: ReserveTrainOrderDetail): string {
  const supplier = ESupplierNameText[order.supplierName ?? ''];
  return (isGivenBack(order) ? '已退车程' : '预订车程') + (supplier ? `（${supplier}）` : '');
}

/**
 * If the user has already closed the message (`isRead`), returns undefined for a successful refund. For a refused
 * refund, `<order-notice>` hides the message.
 */
export function noticeOf(order: ReserveTrainOrderDetail, isRead: boolean): OrderNotice | undefined {
  // Only the result of a refund that the user still has to read gives a message; the result of a
  // change ends here.
  if (!order.call || order.frontType !== 'return') return undefined;
  const updateTime = minuteOf(order.updateTime);
  if (order.result === 'fail') {
    return { title: '退票失败', failed: true, updateTime, facts: [['失败原因', order.explain]] };
  }
  // This also ends the case where `result` is missing or has some other value, so no message
  // claims a success that the service didn't report.
  if (order.result !== 'success' || isRead) return undefined;
  // `== null` covers undefined too, so only an unknown amount gives 待确认, and a refund of 0 shows
  // ¥0. `Number` removes trailing zeros if the amount is a text: '88.50' becomes 88.5.
  const returned = order.returnPrice == null ? '待确认' : `¥${Number(order.returnPrice)}`;
  return { title: '退票成功', failed: false, updateTime, facts: [['退款总额', returned]] };
}

/**
 * Starts from the breakdown of a booking, then replaces the paid and the returned amount, while
 * the tax stays 0. The price type is 1 for a return, 2 for a change and 0 otherwise. Only a return
 * takes the paid amount from `spentOn`. An order made by `formatReserveTrainOrderDetail` holds
 * itself as its single ticket, so `peopleNum` is 1.
 */
export function breakdownOfOrder(order: ReserveTrainOrderDetail, isHistory: boolean): PriceBreakdown {
  const { priceDetail, tripType } = breakdownOfBooking(order);
  const priceType = order.orderType === 'return' ? 1 : order.orderType === 'change' ? 2 : 0;
  const payPrice = priceType === 1 ? spentOn(order) : order.payPrice;
  const amounts = { ...priceDetail, payPrice, return: order.returnPrice };
  return { priceType, tripType, isHistory, totalLabel: totalLabelOf(order), priceDetail: amounts };
}

/**
 * `flightDetail` carries the train number here. `reserveDetail` is the order itself, not a copy,
 * so a change made through the request would also reach the page's record.
 */
export function refundOf(order: ReserveTrainOrderDetail): TicketRequest {
  const { orderId, contact, tripId, tripDetailId } = order;
  const tripObj = {
    departCity: { name: order.departureStation, time: order.departureTime },
    arriveCity: { name: order.arrivalStation, time: order.arrivalTime },
    flightDetail: order.trainNo,
  };
  const ticket = { reserveDetail: order, passenger: passengersOf(order), orderId, contact, tripId, tripDetailId };
  return { tripType: 'train', changeType: 1, tripObj, ...ticket };
}

// A booking

export function statusOfBooking(booking: ReserveTrainDetail): OrderStatus {
  // The unit counts tickets: three tickets give /3人. If the price is missing, `amount` stays null
  // or undefined, and `unsettled` carries the text for that case.
  return {
    caption: stateOf(booking),
    amountLabel: '订单总价：',
    unsettled: isUnsettled(booking) ? '待确认' : undefined,
    amount: booking.payPrice,
    unit: `/${booking.trainList.length}人`,
  };
}

/**
 * The number of tickets serves as the number of people. `breakdownOfOrder` relies on the zeros as
 * defaults, and adds the total label and the history flag, which are absent here.
 */
export function breakdownOfBooking({ payPrice, ticketPrice, poundage, trainList }: ReserveTrainDetail): PriceBreakdown {
  const priceDetail = { payPrice, ticketPrice, poundage, tax: 0, return: 0, peopleNum: trainList.length };
  return { priceType: 0, tripType: 'train', priceDetail };
}

/**
 * Never true together with `listsPassengers` for the same ticket, but both can be false: a ticket
 * that isn't issued yet and isn't second in the list shows neither.
 */
export const hasTicketBlock = ({ orderStatus }: TrainTicketLine): boolean =>
  !isIn(orderStatus, EOtherOrderStatus.WAIT_TICKET, State.TICKET_REFUND_FAIL);

/**
 * Whether the page lists all passengers in place of this ticket: after a refused refund, or if this is the second
 * ticket (`at` is 1) and isn't issued yet.
 */
export const listsPassengers = ({ orderStatus }: TrainTicketLine, at: number): boolean =>
  orderStatus === State.TICKET_REFUND_FAIL || (at === 1 && orderStatus === EOtherOrderStatus.WAIT_TICKET);

/**
 * Keeps the order and number of the tickets. Missing texts become empty ones, but
 * `certificateType` stays undefined if the ticket has no `cardType`.
 */
export function passengersOf({ trainList }: ReserveTrainDetail) {
  return trainList.map(({ passengerName, phoneNumber, ticketNo, idCard, cardType }) => ({
    fullName: passengerName ?? '',
    mobile: phoneNumber ?? '',
    ticketNo: ticketNo ?? '',
    idNo: idCard ?? '',
    certificateType: cardType,
  }));
}
