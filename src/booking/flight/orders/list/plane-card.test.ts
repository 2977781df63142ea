/*
 * Checks how an entry of the flight order list becomes a card: which state it names, whether it
 * offers the payment, and its stamps and grey colour. The cases pass partial orders to
 * planeCardOf, so each row holds only the fields that matter for it.
 */
import { type PlaneOrderSummary } from '../plane-orders';
import { planeCardOf } from './plane-card';

/**
 * An unpaid trade with a deadline; the rows below change one or two of its fields to see when the
 * payment is still offered.
 */
const open = { tradeStatus: 'WAIT_BUYER_PAY', tradeEndTime: '2027-03-05T08:00:00Z', orderPayStatus: 15 };

/**
 * The number of people matters because it decides which state turns the card grey.
 */
function cardOf(order: Partial<PlaneOrderSummary>, people = 1) {
  const orderDetailVms = Array.from({ length: people }, (_, at) => ({ orderId: `${at}` }));
  return planeCardOf({ flightOrderDetailVm: order as PlaneOrderSummary, orderDetailVms });
}

// Naming the state and offering the payment don't exclude each other: the unpaid change in state 5
// has both.
it.each<[string, Partial<PlaneOrderSummary>, string | undefined, boolean]>([
  ['without a payment', { orderStatus: 3 }, '出票成功', false],
  ["that isn't paid yet", { ...open, orderStatus: 10 }, undefined, true],
  ["whose change isn't paid yet", { ...open, orderStatus: 5 }, '待改签', true],
  ['whose payment has no deadline', { ...open, orderStatus: 10, tradeEndTime: null }, '待支付', false],
  ['whose payment is in another state', { ...open, orderStatus: 15, orderPayStatus: 16 }, undefined, false],
  [
    'that is paid, but still has a deadline',
    { ...open, orderStatus: 2, tradeStatus: 'WAIT_PAYEE_DELIVER' },
    undefined,
    false,
  ],
  ['whose payment is closed', { ...open, orderStatus: 5, tradeStatus: 'TRADE_CLOSED' }, undefined, false],
  ['with a new price', { orderStatus: 0 }, undefined, false],
])('shows the state of an order %s, or offers the payment', (_, order, state, offersPayment) => {
  expect(cardOf(order)).toMatchObject({ state, offersPayment });
});

// State 25 greys the card of one traveller but not of two, and state 23 does the opposite. In the
// third row the stamps come from two fields: change from state 6, refund from payment state 17.
it.each<[Partial<PlaneOrderSummary>, number, string[], boolean]>([
  [{ orderStatus: 24 }, 1, ['change'], false],
  [{ orderStatus: 8, orderPayStatus: 17 }, 1, ['refund'], false],
  [{ orderStatus: 6, orderPayStatus: 17 }, 1, ['change', 'refund'], false],
  [{ orderStatus: 25 }, 1, ['refund'], true],
  [{ orderStatus: 25 }, 2, ['refund'], false],
  [{ orderStatus: 23 }, 1, ['refund'], false],
  [{ orderStatus: 23 }, 2, ['refund'], true],
  [{ orderStatus: 4, tradeStatus: 'TRADE_CLOSED' }, 2, [], true],
])('marks %j for %i travellers with %j; grey: %s', (order, people, stamps, greyed) => {
  expect(cardOf(order, people)).toMatchObject({ stamps, greyed });
});
