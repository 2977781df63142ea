/*
 * Checks the order rules with partial orders that carry just the fields a case needs. The tables
 * cover list cards, history records and the detail page by state number; the last tests cover
 * refunds and nights.
 */
import { type HotelOrderDetail, type HotelOrderSummary } from '../client/hotel-order';
import { breakdownOf, historyCardOf, hotelCardOf, checkInDays, viewOf } from './order-rules';

/**
 * A trade that can still be paid. The cases below vary one or two of its fields to show what ends
 * the offer to pay.
 */
const open = { tradeStatus: 'WAIT_PAYER_PAY', tradeEndTime: '2031-03-01T10:00', orderPayStatus: 15 };

// The expected text lists the visible parts in a fixed order: state, pay, grey, then the stamps.
// Orders 5 and 10 offer payment, but 11 doesn't, although its trade is open too.
it.each<[Partial<HotelOrderSummary>, string]>([
  [{ orderState: 12 }, 'state'],
  [{ ...open, orderState: 10 }, 'pay'],
  [{ ...open, orderState: 5, tradeEndTime: null }, 'state pay'],
  [{ ...open, orderState: 11 }, ''],
  [{ ...open, orderState: 10, tradeStatus: 'WAIT_PAYEE_DELIVER' }, ''],
  [{ ...open, orderState: 10, tradeStatus: 'TRADE_CLOSED' }, 'grey'],
  [{ orderState: 18, orderStatus: 17 }, 'state grey refund'],
  [{ orderState: 7 }, 'state change'],
])('the card of an order with %j shows "%s"', (order, shown) => {
  const { state, offersPayment, greyed, stamps } = hotelCardOf(order as HotelOrderSummary);
  // This checks whether there is a state text, not what it says; the wording is covered by the
  // history test below.
  expect([state && 'state', offersPayment && 'pay', greyed && 'grey', ...stamps].filter(Boolean).join(' ')).toBe(shown);
});

// States come both as text and as numbers, and '27' must be treated like 27.
it.each([
  ['14', '已退订', ['refund'], undefined],
  ['27', '退房成功', ['refund'], '应退款'],
  [12, '已确认', [], '预订总金额'],
  [23, '退票失败', [], undefined],
])('shows a record of the history in state %j', (orderState, state, stamps, amountLabel) => {
  expect(historyCardOf({ orderState })).toEqual({ state, stamps, amountLabel });
});

// The row with 12 and undefined shows that a suitable state isn't enough: without `allowsReturn`,
// the page offers no cancellation.
it.each([
  [11, true, 'cancel'],
  [12, true, 'cancel'],
  [12, undefined, ''],
  [10, true, ''],
  [21, true, 'failure'],
  [23, true, 'notice'],
  [26, false, 'again'],
])('the page of an order in state %i, which can be returned: %s, also shows "%s"', (status, allowsReturn, added) => {
  const order = { status, allowsReturn, updateTime: new Date() } as HotelOrderDetail;
  const view = viewOf(order, { isOwn: true });
  // This holds for each row, even for 11 and 12, where the owner may cancel.
  expect(viewOf(order, { isOwn: false }).canCancel).toBe(false);
  const blocks = {
    cancel: view.canCancel,
    again: view.canBookAgain,
    notice: view.notice,
    failure: view.status.failedAt,
  };
  expect(
    Object.entries(blocks)
      .flatMap(([name, isShown]) => (isShown ? name : []))
      .join(),
  ).toBe(added);
});

it('shows the parts of a refund only after it was made, with the whole payment if no other amount is given', () => {
  // A `refundPrice` of 0 counts as not given. Status 27 then shows the payment of 560 as returned,
  // but 0 once the fee is also 560. Status 13 isn't a finished refund, so the nightly prices
  // appear.
  const order = { payPrice: 560, refundPrice: 0, dayPrice: [{ price: 560 }], customers: [{}] } as HotelOrderDetail;
  expect(breakdownOf({ ...order, status: 27 })).toMatchObject({ priceType: 1, priceDetail: { return: 560 } });
  expect(breakdownOf({ ...order, status: 27, poundage: 560 })).toMatchObject({ priceDetail: { return: 0 } });
  expect(breakdownOf({ ...order, status: 13 })).toMatchObject({ priceType: 0, hotelPriceList: [{ price: 560 }] });
});

it('counts nights by calendar days', () => {
  // The stay lasts only eight and a half hours, yet it crosses one midnight and so counts as one
  // night.
  expect(checkInDays({ checkinTime: '2031-03-05 23:30', checkoutTime: '2031-03-06 08:00' })).toBe(1);
});
