import { storedRecord } from '@shared/stored-key';
import { EOtherOrderStatus } from '../../core/order.enums';
import { type PlaneOrderEntry, type PlaneOrderSummary } from './plane-orders';

/** The new price that was answered, and the order's state since then. */
type Answer = Pick<PlaneOrderSummary, 'orderStatus' | 'ticketPrice' | 'oldTicketPrice'>;

/** By the number of the order. */
const answers = storedRecord<Record<string, Answer>>('answered_fares', 'device');

/** Called once the service has taken the user's answer. It may go on listing the former state for a while. */
export function keepAnswer({ flightOrderDetailVm: order, orderDetailVms }: PlaneOrderEntry, orderStatus: number): void {
  const { ticketPrice, oldTicketPrice } = order;
  // Which ticket gives the order its number depends on the list.
  const numbers = [order, ...(orderDetailVms ?? [])].map(({ orderId }) => orderId);
  const answered = numbers.map((number) => [number, { orderStatus, ticketPrice, oldTicketPrice }]);
  answers.set({ ...answers.get(), ...Object.fromEntries(answered) });
}

/**
 * Gives a listed order, and its tickets, the state that they have by the user's answer, which holds until another state
 * or price is listed.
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
