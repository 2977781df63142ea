import { storedRecord } from '@shared/stored-key';
import { EOtherOrderStatus } from '../../core/order.enums';
import { type PlaneOrderEntry, type PlaneOrderSummary } from './plane-orders';

/** The new price that the user has accepted or refused, and the order's state after that answer. */
type Answer = Pick<PlaneOrderSummary, 'orderStatus' | 'ticketPrice' | 'oldTicketPrice'>;

/** The keys are order numbers. */
const answers = storedRecord<Record<string, Answer>>('answered_fares', 'device');

/**
 * Stores the user's answer to a new price, because the booking service may still list the order's old state for a
 * while.
 */
export function keepAnswer({ flightOrderDetailVm: order, orderDetailVms }: PlaneOrderEntry, orderStatus: number): void {
  const { ticketPrice, oldTicketPrice } = order;
  // The service may list the order under the number of any of its tickets, so the answer is stored for all of them.
  const numbers = [order, ...(orderDetailVms ?? [])].map(({ orderId }) => orderId);
  const answered = numbers.map((number) => [number, { orderStatus, ticketPrice, oldTicketPrice }]);
  answers.set({ ...answers.get(), ...Object.fromEntries(answered) });
}

/**
 * Gives an order and its tickets the state from the user's stored answer to a new price. The answer is deleted as soon
 * as the service lists another state or price.
 */
export function applyAnswer(entry: PlaneOrderEntry): void {
  const { flightOrderDetailVm: order } = entry;
  const { [order.orderId]: answer, ...others } = answers.get() ?? {};
  if (!answer) return;
  const isSame = order.ticketPrice === answer.ticketPrice && order.oldTicketPrice === answer.oldTicketPrice;
  if (!isSame || order.orderStatus !== EOtherOrderStatus.PRICE_CHANGED) return answers.set(others);
  setState(entry, answer.orderStatus);
}

export function setState({ flightOrderDetailVm: order, orderDetailVms }: PlaneOrderEntry, state: number): void {
  for (const each of [order, ...(orderDetailVms ?? [])]) each.orderStatus = state;
}
