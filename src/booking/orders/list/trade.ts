import { type Time } from '@shared/dates';
import { EplaneOrderStatus } from '../../core/order.enums';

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

/** What all three lists ask before they offer payment; each has a condition of its own besides. */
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
