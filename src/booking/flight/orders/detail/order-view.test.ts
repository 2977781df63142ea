/*
 * Checks what the page of a flight order shows: captions, amount labels, route titles, the message
 * about a refund or change, and the prices. Each case builds a raw reply, formats it with
 * formatReserveOrderDetail and reads the getters of the resulting OrderView, so the formatting of
 * fees and flight data is tested along with the view. States are given as plain numbers and texts
 * in full, so a changed enum value or label makes a case fail.
 */
import { type OrderKind } from '../../../core/order.enums';
import { type OrderReply, formatReserveOrderDetail } from '../order-formats';
import { OrderView } from './order-view';

/**
 * With history set, the view gets no standing, which is how OrderView recognises an entry of the
 * history.
 */
function viewOf(order: Partial<OrderReply>, fees: Record<string, number> = {}, history = false) {
  const tmcFlightOrderFeeList = Object.entries(fees).map(([feeType, payPrice]) => ({ feeType, payPrice }));
  // The order's fields come last, so a flightDetail that is given as undefined also replaces the
  // default '{}'.
  const reply = { flightDetail: '{}', tmcFlightOrderFeeList, ...order } as OrderReply;
  return new OrderView(formatReserveOrderDetail(reply), history ? undefined : { isOwn: true });
}

it.each<[OrderKind, number, string | undefined, string, string]>([
  ['order', 10, '待确认', '', '预订航程'],
  ['order', 3, '出票成功', '订单总支出：', '预订航程'],
  ['order', 7, '已改签', '订单总支出：', '预订航程'],
  ['change', 10, '改签中', '改签费用：', ''],
  ['change', 5, '待改签', '改签费用：', '申改航程'],
  ['change', 7, '已改签', '改签费用：', ''],
  ['change', 24, '改签成功', '订单总支出：', '新航程'],
  ['return', 11, '退票中', '应退票款：', '申退航程'],
  ['return', 23, '退票失败', '', '申退航程'],
  ['return', 25, '退票成功', '应退票款：', '已退航程'],
])(
  'shows the %s in state %i with the texts "%s", "%s" and "%s"',
  (orderType, orderStatus, caption, amountLabel, routeTitle) => {
    // No fees are passed, so the amount is missing in these rows and the view reports it as 确认中.
    const view = viewOf({ orderType, orderStatus });
    expect(view.status).toMatchObject({ caption, amountLabel, unsettled: '确认中' });
    expect(view.routeTitle).toBe(routeTitle);
  },
);

it.each([
  [3, '出票成功', '预订航程'],
  [7, '已改签', ''],
  [8, undefined, '申退航程'],
  [21, undefined, ''],
])('has no buttons for a record of the history in state %i', (orderStatus, historyTitle, routeTitle) => {
  // State 3 is an issued ticket, so only the missing standing keeps canRefundOrChange false there.
  const view = viewOf({ orderType: 'order', orderStatus }, {}, true);
  expect([view.historyTitle, view.routeTitle]).toEqual([historyTitle, routeTitle]);
  expect([view.canRefundOrChange, view.canBookAgain]).toEqual([false, false]);
});

// A change fee of 0 counts as not yet known and gives 待确认, just like a refund without a payment
// entry.
it.each<[string, string, Record<string, number>, string, string[]]>([
  ['return', 'success', { payment: 88.5 }, '退票成功', ['退款总额', '¥88.5']],
  ['return', 'success', {}, '退票成功', ['退款总额', '待确认']],
  ['return', 'fail', {}, '退票失败 (非自愿退票)', ['失败原因', '航司取消']],
  ['change', 'success', { payment: 0 }, '改签成功', ['改签费用', '待确认']],
  ['change', 'fail', {}, '改签失败', ['改签原因', '航司拒绝改签']],
])(
  'shows the result of the %s that ended in %s with %j until the user has read it',
  (frontType, result, fees, title, fact) => {
    expect(viewOf({ call: true, frontType, result }, fees).notice).toMatchObject({ title, facts: [fact] });
    expect(viewOf({ call: false, frontType, result }, fees).notice).toBeUndefined();
  },
);

it('assigns the fees by their types, and refunds the whole payment if the reply names no refund', () => {
  // The refundPrice of 0 makes the view fall back to the payment of 800, while payPrice becomes
  // the 70 that the refund cost.
  const fees = { payment: 800, ticket: 700, taxation: 100, procedures: 70, refundPrice: 0, insurance: 30 };
  expect(viewOf({ orderType: 'return' }, fees).breakdown).toMatchObject({
    ...{ priceType: 1, tripType: 'plane', isHistory: false },
    priceDetail: { payPrice: 70, ticketPrice: 700, tax: 100, poundage: 70, refundPrice: 0, return: 800, peopleNum: 1 },
  });
});

it('shows everything that was paid for a changed ticket, but only the cost of the change in the history', () => {
  // The order's own payPrice of 968 is the total; the payment of 228 in the fees belongs to the
  // change alone.
  const order = { orderType: 'change', orderStatus: 24, payPrice: 968 } as const;
  const fees = { payment: 228, ticket: 818 };
  const shown = [false, true].map((isHistory) => viewOf(order, fees, isHistory));
  expect(shown.map(({ status, breakdown }) => [status, breakdown.priceDetail])).toMatchObject([
    [{ amountLabel: '订单总支出：', amount: 968 }, { payPrice: 968 }],
    [{ amountLabel: '改签费用：', amount: 228 }, { payPrice: 228 }],
  ]);
});

it.each([undefined, null, 'no JSON'])('shows a ticket whose flight data is %s', (flightDetail) => {
  const view = viewOf({ flightDetail, flightNo: 'CA1' });
  expect(view.order).toMatchObject({ flightNo: 'CA1', flightList: [{ flightDetail: undefined }] });
});
