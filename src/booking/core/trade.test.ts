import { type Spending, type Trade, closeTrades, costOf, spentOn, stateOf } from './trade';

const unpaid = { orderPayStatus: 15, payPrice: 564 };

it.each<[string, Spending, spent: unknown, named: string]>([
  ['a ticket', { orderStatus: 3, orderPayStatus: 16, payPrice: 564 }, 564, '订单总支出：564'],
  ['one of which only the price is known', { orderStatus: 3, payPrice: 564 }, 564, '订单总支出：564'],
  ['one that can be paid', { ...unpaid, orderStatus: 10, tradeStatus: 'WAIT_BUYER_PAY' }, 0, '应付金额：564'],
  ['one that has just run out', { ...unpaid, orderStatus: 10, tradeStatus: 'TRADE_CLOSED' }, 0, '订单总支出：0'],
  ['one that lapsed unpaid', { ...unpaid, orderStatus: 4 }, 0, '订单总支出：0'],
  ['one that was paid and never issued', { orderStatus: 21, orderPayStatus: 18, payPrice: 564 }, 0, '订单总支出：0'],
  ['one that is still to be named', { orderStatus: 11, payPrice: null }, null, '订单总支出：null'],
  [
    'a room given back in full',
    { orderStatus: 27, orderType: 'return', orderPayStatus: 18, payPrice: 924, poundage: 0 },
    0,
    '订单总支出：0',
  ],
  ['a ticket given back for a fee', { orderStatus: 25, payPrice: 489, poundage: 75 }, 75, '订单总支出：75'],
  [
    'a refund that is on its way',
    { orderStatus: 8, orderType: 'return', orderPayStatus: 17, payPrice: null, poundage: 75 },
    null,
    '订单总支出：null',
  ],
])('counts what was paid and not given back: %s', (_, order, spent, named) => {
  const { amountLabel, amount } = costOf(order);
  expect([spentOn(order), `${amountLabel}${amount}`]).toEqual([spent, named]);
});

const toPay = { ...unpaid, tradeStatus: 'WAIT_BUYER_PAY' };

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
])('names as "%s" an order with %j', (name, order, isDue) => {
  expect(stateOf(order, isDue)).toBe(name);
});

it('closes only the open trades that end at the given time', () => {
  const trades: Trade[] = [
    { tradeStatus: 'WAIT_BUYER_PAY', tradeEndTime: '10:00' },
    { tradeStatus: 'WAIT_BUYER_PAY', tradeEndTime: '10:01' },
    { tradeStatus: 'WAIT_PAYEE_DELIVER', tradeEndTime: '10:00' },
    { tradeStatus: '', tradeEndTime: '10:00' },
  ];
  closeTrades(trades, '10:00');
  expect(trades.map((each) => each.tradeStatus)).toEqual(['TRADE_CLOSED', 'WAIT_BUYER_PAY', 'WAIT_PAYEE_DELIVER', '']);
});
