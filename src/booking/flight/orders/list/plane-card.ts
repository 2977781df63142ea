/*
 * Builds the card of a flight order for the list. The order's state and its trade together decide
 * on the text, the payment button, the stamps and the grey colour, while the tickets supply the
 * names and amounts of the travellers. The test for a new price is shared with the order pages, so
 * they agree on when the user has to answer.
 */
import { EOtherOrderStatus, EplaneOrderStatus } from '../../../core/order.enums';
import { amountOf, stateOf } from '../../../core/trade';
import { type OrderCard, type Stamp, awaitsPayment, isClosed, showsState } from '../../../orders';
import { type PlaneOrderEntry, type PlaneOrderSummary } from '../plane-orders';

const changeStates = [
  EplaneOrderStatus.WAIT_CHANGE,
  EplaneOrderStatus.TICKET_CHANGEING,
  EplaneOrderStatus.SUCCESS_CHANGE,
  EplaneOrderStatus.TICKET_CHANGE_FAIL,
  EplaneOrderStatus.NEW_SUCCESS_CHANGE,
];
const refundStates = [
  EplaneOrderStatus.TICKET_REFUNDING,
  EplaneOrderStatus.TICKET_REFUND_FAIL,
  EplaneOrderStatus.TICKET_REFUND_SUCCESS,
];

export const hasNewPrice = ({ orderStatus }: Pick<PlaneOrderSummary, 'orderStatus'>): boolean =>
  orderStatus === EOtherOrderStatus.PRICE_CHANGED;

export function planeCardOf({ flightOrderDetailVm: order, orderDetailVms }: PlaneOrderEntry): OrderCard {
  // An entry may come without tickets. The trade status is taken from the order, so each ticket's
  // amount is worked out for the state of the common payment.
  const tickets = (orderDetailVms ?? []).map((ticket) => ({
    orderId: ticket.orderId,
    name: ticket.passengerName,
    grade: ticket.cabinLevel,
    payPrice: amountOf({ ...ticket, tradeStatus: order.tradeStatus }),
  }));
  // Which refund state greys the card depends on the number of tickets; an entry without tickets
  // is treated like one with a single ticket.
  const greyState = tickets.length > 1 ? EplaneOrderStatus.TICKET_REFUND_FAIL : EplaneOrderStatus.TICKET_REFUND_SUCCESS;
  return {
    trade: order,
    state: namesState(order) ? stateOf(order) : undefined,
    offersPayment: awaitsPayment(order) && !!order.tradeEndTime,
    greyed: isClosed(order) || order.orderStatus === greyState,
    stamps: stampsOf(order),
    names: order.passengerName?.replaceAll(',', '、'),
    tickets,
  };
}

/** Whether the card shows the order's state. Also true for an unpaid ticket change. */
function namesState(order: PlaneOrderSummary): boolean {
  // Comes first, so a closed trade hides the state even for an order in WAIT_CHANGE.
  if (hasNewPrice(order) || isClosed(order)) return false;
  return showsState(order) || order.orderStatus === EplaneOrderStatus.WAIT_CHANGE;
}

function stampsOf({ orderStatus, orderPayStatus }: PlaneOrderSummary): Stamp[] {
  const stamps: Stamp[] = changeStates.includes(orderStatus) ? ['change'] : [];
  // The payment state alone is enough for the refund stamp, so a changed ticket whose refund is
  // awaited gets both stamps, with change first.
  const isRefund = refundStates.includes(orderStatus) || orderPayStatus === EplaneOrderStatus.WAIT_REFUND_MONEY;
  return isRefund ? [...stamps, 'refund'] : stamps;
}
