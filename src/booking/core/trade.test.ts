/*
 * Checks the rules that turn an order's codes and amounts into what the user sees: the amount
 * spent or due, the state as text, and the closing of expired payments. The codes are plain
 * numbers, so a changed enum value makes a case fail.
 */
import { type Spending, type Trade, closeTrades, costOf, spentOn, stateOf } from './trade';

const unpaid = { orderPayStatus: 15, payPrice: 564 };

// `spent` and the labelled amount differ while an order can be paid: nothing is spent yet, but 564
// is due. After a return only the fee counts, so 489 with a fee of 75 gives 75. An unknown price
// stays null, even if the fee is known.
it.each<[string, Spending, spent: unknown, named: string]>([
  ['a ticket', { orderStatus: 3, orderPayStatus: 16, payPrice: 564 }, 564, '订单总支出：564'],
  ['a ticket with nothing but a price', { orderStatus: 3, payPrice: 564 }, 564, '订单总支出：564'],
  ['an unpaid order', { ...unpaid, orderStatus: 10, tradeStatus: 'WAIT_BUYER_PAY' }, 0, '应付金额：564'],
  [
    'an unpaid order that has just expired',
    { ...unpaid, orderStatus: 10, tradeStatus: 'TRADE_CLOSED' },
    0,
    '订单总支出：0',
  ],
  ["an order that was cancelled because it wasn't paid", { ...unpaid, orderStatus: 4 }, 0, '订单总支出：0'],
  ['a paid order that was never issued', { orderStatus: 21, orderPayStatus: 18, payPrice: 564 }, 0, '订单总支出：0'],
  ['an order whose price is unknown', { orderStatus: 11, payPrice: null }, null, '订单总支出：null'],
  [
    'a room with a full refund',
    { orderStatus: 27, orderType: 'return', orderPayStatus: 18, payPrice: 924, poundage: 0 },
    0,
    '订单总支出：0',
  ],
  ['a returned ticket with a fee', { orderStatus: 25, payPrice: 489, poundage: 75 }, 75, '订单总支出：75'],
  [
    "a refund that isn't finished yet",
    { orderStatus: 8, orderType: 'return', orderPayStatus: 17, payPrice: null, poundage: 75 },
    null,
    '订单总支出：null',
  ],
])('calculates what was spent, and what the user has to pay: %s', (_, order, spent, named) => {
  const { amountLabel, amount } = costOf(order);
  expect([spentOn(order), `${amountLabel}${amount}`]).toEqual([spent, named]);
});

const toPay = { ...unpaid, tradeStatus: 'WAIT_BUYER_PAY' };

// `isDue` alone turns status 10 into 待支付, but an unpaid change stays 待改签. An order without a
// status has no text.
it.each<[string | undefined, Spending, isDue?: boolean]>([
  ['待支付', { ...toPay, orderStatus: 10 }],
  ['待支付', { orderStatus: 10 }, true],
  ['待确认', { orderStatus: 10, orderPayStatus: 16 }],
  ['待改签', { ...toPay, orderStatus: 5, orderType: 'change' }, true],
  ['已过期', { ...unpaid, orderStatus: 4, tradeStatus: 'TRADE_CLOSED' }],
  ['已取消', { orderStatus: 4, orderPayStatus: 18, tradeStatus: 'WAIT_PAYEE_DELIVER' }],
  ['退票成功', { orderStatus: 25, orderType: 'return', tradeStatus: 'TRADE_CLOSED' }],
  ['价格变动', { orderStatus: 0 }],
  ['确认中', { orderStatus: 11, orderType: 'order' }],
  ['改签中', { orderStatus: 11, orderType: 'change' }],
  ['退票中', { orderStatus: 10, orderType: 'return' }],
  [undefined, {}],
])('gives the state "%s" to an order with %j', (name, order, isDue) => {
  expect(stateOf(order, isDue)).toBe(name);
});

it('closes only the unpaid trades with this deadline', () => {
  const trades: Trade[] = [
    { tradeStatus: 'WAIT_BUYER_PAY', tradeEndTime: '10:00' },
    { tradeStatus: 'WAIT_BUYER_PAY', tradeEndTime: '10:01' },
    { tradeStatus: 'WAIT_PAYEE_DELIVER', tradeEndTime: '10:00' },
    { tradeStatus: '', tradeEndTime: '10:00' },
  ];
  // Changes the trades in place. The second has another deadline, the third is paid and the last
  // has no payment, so they stay as they are.
  closeTrades(trades, '10:00');
  expect(trades.map((each) => each.tradeStatus)).toEqual(['TRADE_CLOSED', 'WAIT_BUYER_PAY', 'WAIT_PAYEE_DELIVER', '']);
});
