import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';
import {
  EOtherOrderStatus,
  EplaneOrderStatus,
  EplaneOrderStatusText,
  type OrderKind,
  priceChanged,
} from './order.enums';

/** The payment of an order, which the booking service calls a trade. */
export interface Trade {
  tradeId?: string;
  /** Empty if the order has no payment. */
  tradeStatus?: string | null;
  /** The deadline of the payment. */
  tradeEndTime?: Time;
  orderPayStatus?: number;
}

const closed = 'TRADE_CLOSED';
const paid = 'WAIT_PAYEE_DELIVER';

export const isClosed = ({ tradeStatus }: Trade): boolean => tradeStatus === closed;

const isOpen = ({ tradeStatus }: Trade): boolean => !!tradeStatus && tradeStatus !== closed && tradeStatus !== paid;

/** A list of orders checks further conditions before it offers the payment. */
export const awaitsPayment = (trade: Trade): boolean =>
  isOpen(trade) && trade.orderPayStatus === EplaneOrderStatus.WAIT_PAY;

/**
 * If false, a list of orders shows the payment's deadline, or that the payment is closed, in place of the order's
 * state. An unpaid ticket change shows its state, too.
 */
export const showsState = (trade: Trade): boolean => !trade.tradeStatus || (!isClosed(trade) && !trade.tradeEndTime);

/** Marks unpaid payments with this deadline as closed, on this device only. */
export function closeTrades(trades: readonly Trade[], endTime: Time): void {
  for (const trade of trades) {
    if (isOpen(trade) && trade.tradeEndTime === endTime) trade.tradeStatus = closed;
  }
}

/** The amounts of an order, in yuan. */
export interface Spending extends Trade {
  orderStatus?: number;
  orderType?: OrderKind;
  /** The price of the order, or the amount of a refund. Undefined until it is final. */
  payPrice?: Yuan;
  /** The fee for a refund or a change. */
  poundage?: Yuan;
}

const { WAIT_PAY, SUCCESS_REFUND_MONEY, WAIT_CONFIRM, WAIT_CHANGE } = EplaneOrderStatus;
const { TICKET_CONFIRGING, TICKET_CHANGEING, TICKET_REFUNDING } = EplaneOrderStatus;
const { CANCELLED, TICKET_RETURNED, ROOM_CANCELLED, PRICE_CHANGED } = EOtherOrderStatus;
const isIn = (code: number | undefined, ...codes: number[]) => code !== undefined && codes.includes(code);

export function isPayable(order: Spending): boolean {
  return order.orderPayStatus === WAIT_PAY && isIn(order.orderStatus, WAIT_CONFIRM, WAIT_CHANGE) && !isClosed(order);
}

const requests: Partial<Record<string, number>> = { change: TICKET_CHANGEING, return: TICKET_REFUNDING };

/** `isDue`: whether the order can still be paid. An order's own page takes this from the list of orders. */
export function stateOf(order: Spending, isDue = false): string | undefined {
  const { orderStatus, orderType = '' } = order;
  if (orderStatus === PRICE_CHANGED) return priceChanged;
  if (isClosed(order) && isIn(orderStatus, WAIT_CONFIRM, WAIT_CHANGE, CANCELLED)) return '已过期';
  // Only the state `WAIT_CONFIRM` is shown as 待支付. An unpaid change stays 待改签, because the old ticket is still valid.
  const isUnpaid = orderStatus === WAIT_CONFIRM && (isDue || isPayable(order));
  // While a supplier confirms a change or a refund, the text is 改签中 or 退票中.
  const request = isIn(orderStatus, WAIT_CONFIRM, TICKET_CONFIRGING) ? requests[orderType] : undefined;
  return EplaneOrderStatusText[isUnpaid ? WAIT_PAY : (request ?? orderStatus ?? -1)];
}

/** The amount that was paid for an order, minus refunds. Undefined until it is final. */
export function spentOn({ orderStatus, orderType, orderPayStatus, payPrice, poundage }: Spending): Yuan {
  const { TICKET_REFUND_SUCCESS, ROOM_REFUND_SUCCESS } = EplaneOrderStatus;
  const returned = [TICKET_REFUND_SUCCESS, ROOM_REFUND_SUCCESS, TICKET_RETURNED, ROOM_CANCELLED];
  // Everything except the fee was refunded, so only the fee was spent.
  if (orderType === 'return' || isIn(orderStatus, ...returned)) return payPrice == null ? payPrice : poundage;
  return isIn(orderPayStatus, WAIT_PAY, SUCCESS_REFUND_MONEY) || orderStatus === CANCELLED ? 0 : payPrice;
}

export const amountOf = (order: Spending): Yuan => (isPayable(order) ? order.payPrice : spentOn(order));

export function costOf(order: Spending): { amountLabel: string; amount: Yuan } {
  return { amountLabel: isPayable(order) ? '应付金额：' : '订单总支出：', amount: amountOf(order) };
}

/**
 * The label of the total in the price details, if this total (`payPrice`) isn't what the user has spent, for example
 * after a refund.
 */
export const totalLabelOf = (order: Spending): string | undefined =>
  spentOn(order) === order.payPrice ? undefined : '订单总价';
