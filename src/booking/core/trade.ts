import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';
import {
  EOtherOrderStatus,
  EplaneOrderStatus,
  EplaneOrderStatusText,
  type OrderKind,
  priceChanged,
} from './order.enums';

/** What an order says about its payment. */
export interface Trade {
  tradeId?: string;
  /** Empty where the order has no trade. */
  tradeStatus?: string | null;
  /** When an open trade closes. */
  tradeEndTime?: Time;
  orderPayStatus?: number;
}

const closed = 'TRADE_CLOSED';
const paid = 'WAIT_PAYEE_DELIVER';

export const isClosed = ({ tradeStatus }: Trade): boolean => tradeStatus === closed;

const isOpen = ({ tradeStatus }: Trade): boolean => !!tradeStatus && tradeStatus !== closed && tradeStatus !== paid;

/** What all lists of orders ask before they offer payment; each has a condition of its own besides. */
export const awaitsPayment = (trade: Trade): boolean =>
  isOpen(trade) && trade.orderPayStatus === EplaneOrderStatus.WAIT_PAY;

/** Whether the trade leaves room for the order's state: it has neither run out, nor an end to count down to. */
export const isUntimed = (trade: Trade): boolean => !trade.tradeStatus || (!isClosed(trade) && !trade.tradeEndTime);

/** Closes the open trades that end at that time, on this device only. */
export function closeTrades(trades: readonly Trade[], endTime: Time): void {
  for (const trade of trades) {
    if (isOpen(trade) && trade.tradeEndTime === endTime) trade.tradeStatus = closed;
  }
}

/** An order's money, in yuan. */
export interface Spending extends Trade {
  orderStatus?: number;
  orderType?: OrderKind;
  /** What it costs, or what a refund gives back; missing while that is not settled. */
  payPrice?: Yuan;
  /** The fee for a refund or a change. */
  poundage?: Yuan;
}

const { WAIT_PAY, SUCCESS_REFUND_MONEY, WAIT_CONFIRM, WAIT_CHANGE } = EplaneOrderStatus;
const { TICKET_CONFIRGING, TICKET_CHANGEING, TICKET_REFUNDING } = EplaneOrderStatus;
const { CANCELLED, TICKET_RETURNED, ROOM_CANCELLED, PRICE_CHANGED } = EOtherOrderStatus;
const isIn = (code: number | undefined, ...codes: number[]) => code !== undefined && codes.includes(code);

/** Whether it has still to be paid, and can be. */
export function isOwed(order: Spending): boolean {
  return order.orderPayStatus === WAIT_PAY && isIn(order.orderStatus, WAIT_CONFIRM, WAIT_CHANGE) && !isClosed(order);
}

const requests: Partial<Record<string, number>> = { change: TICKET_CHANGEING, return: TICKET_REFUNDING };

/**
 * The state of an order, in the one word that lists, trips, histories and its own page have for it. `isDue` is for who
 * knows from elsewhere that it can be paid.
 */
export function stateOf(order: Spending, isDue = false): string | undefined {
  const { orderStatus, orderType = '' } = order;
  if (orderStatus === PRICE_CHANGED) return priceChanged;
  if (isClosed(order) && isIn(orderStatus, WAIT_CONFIRM, WAIT_CHANGE, CANCELLED)) return '已过期';
  // A change that waits for its payment says what it is; the ticket stands meanwhile.
  const isUnpaid = orderStatus === WAIT_CONFIRM && (isDue || isOwed(order));
  // While a supplier confirms, the order is named by what was asked of it.
  const request = isIn(orderStatus, WAIT_CONFIRM, TICKET_CONFIRGING) ? requests[orderType] : undefined;
  return EplaneOrderStatusText[isUnpaid ? WAIT_PAY : (request ?? orderStatus ?? -1)];
}

/** What was paid for an order and has not come back. Nothing while that is not settled. */
export function spentOn({ orderStatus, orderType, orderPayStatus, payPrice, poundage }: Spending): Yuan {
  const { TICKET_REFUND_SUCCESS, ROOM_REFUND_SUCCESS } = EplaneOrderStatus;
  const returned = [TICKET_REFUND_SUCCESS, ROOM_REFUND_SUCCESS, TICKET_RETURNED, ROOM_CANCELLED];
  // All but the fee has come back.
  if (orderType === 'return' || isIn(orderStatus, ...returned)) return payPrice == null ? payPrice : poundage;
  return isIn(orderPayStatus, WAIT_PAY, SUCCESS_REFUND_MONEY) || orderStatus === CANCELLED ? 0 : payPrice;
}

/** The amount that stands with an order: what is to be paid, then what was spent. */
export const amountOf = (order: Spending): Yuan => (isOwed(order) ? order.payPrice : spentOn(order));

/** `amountOf` with its name, for the order's own page. */
export function costOf(order: Spending): { amountLabel: string; amount: Yuan } {
  return { amountLabel: isOwed(order) ? '应付金额：' : '订单总支出：', amount: amountOf(order) };
}

/** Names the total in a booking's breakdown, unless that was spent. */
export const totalLabelOf = (order: Spending): string | undefined =>
  spentOn(order) === order.payPrice ? undefined : '订单总价';
