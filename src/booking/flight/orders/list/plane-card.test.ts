import { type PlaneOrderSummary } from '../plane-orders';
import { planeCardOf } from './plane-card';

const open = { tradeStatus: 'WAIT_BUYER_PAY', tradeEndTime: '2027-03-05T08:00:00Z', orderPayStatus: 15 };

function cardOf(order: Partial<PlaneOrderSummary>, people = 1) {
  const orderDetailVms = Array.from({ length: people }, (_, at) => ({ orderId: `${at}` }));
  return planeCardOf({ flightOrderDetailVm: order as PlaneOrderSummary, orderDetailVms });
}

it.each<[string, Partial<PlaneOrderSummary>, string | undefined, boolean]>([
  ['without a trade', { orderStatus: 3 }, '出票成功', false],
  ['that waits for its payment', { ...open, orderStatus: 10 }, undefined, true],
  ['whose change waits for its payment', { ...open, orderStatus: 5 }, '待改签', true],
  ['whose open trade has no end', { ...open, orderStatus: 10, tradeEndTime: null }, '待支付', false],
  ['in another state of payment', { ...open, orderStatus: 15, orderPayStatus: 16 }, undefined, false],
  [
    'that is paid, with the end still there',
    { ...open, orderStatus: 2, tradeStatus: 'WAIT_PAYEE_DELIVER' },
    undefined,
    false,
  ],
  ['whose trade is closed', { ...open, orderStatus: 5, tradeStatus: 'TRADE_CLOSED' }, undefined, false],
  ['with a changed price', { orderStatus: 0 }, undefined, false],
])('names the state of an order %s, or offers payment', (_, order, state, offersPayment) => {
  expect(cardOf(order)).toMatchObject({ state, offersPayment });
});

it.each<[Partial<PlaneOrderSummary>, number, string[], boolean]>([
  [{ orderStatus: 24 }, 1, ['change'], false],
  [{ orderStatus: 8, orderPayStatus: 17 }, 1, ['refund'], false],
  [{ orderStatus: 6, orderPayStatus: 17 }, 1, ['change', 'refund'], false],
  [{ orderStatus: 25 }, 1, ['refund'], true],
  [{ orderStatus: 25 }, 2, ['refund'], false],
  [{ orderStatus: 23 }, 1, ['refund'], false],
  [{ orderStatus: 23 }, 2, ['refund'], true],
  [{ orderStatus: 4, tradeStatus: 'TRADE_CLOSED' }, 2, [], true],
])('stamps %j for %i with %j; grey: %s', (order, people, stamps, greyed) => {
  expect(cardOf(order, people)).toMatchObject({ stamps, greyed });
});
