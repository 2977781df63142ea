/*
 * Checks the rules of the train order pages, from the card in the list through a single order to
 * the ticket blocks of a booking. A case names only the fields that differ from a default reply,
 * which stands for an issued ticket. The tests of orders and bookings send the reply through the
 * real formatters, so a change there can fail here as well.
 */
import { ECertificateType } from '../../core/booking.enums';
import { type TrainOrderReply, formatReserveTrainDetail, formatReserveTrainOrderDetail } from './train-order';
import * as rules from './train-order-rules';

type Changes = Partial<TrainOrderReply>;

/**
 * `changes` is spread last, so a case can override a default even with null. The update time is
 * 09:05 at UTC+8, and the case with state 21 expects that same clock time in `failedAt`.
 */
const reply = (changes: Changes): TrainOrderReply => ({
  ...{ orderId: '1', orderStatus: 3, payPrice: 120, updateTime: new Date('2026-03-01T09:05:00+08:00').toISOString() },
  ...{ trainNo: 'G32', departureStation: '杭州东', arrivalStation: '北京南' },
  ...{ departureTime: '2026-03-05T00:00:00Z', arrivalTime: '2026-03-05T00:01:00Z' },
  ...changes,
});
const orderOf = (changes: Changes) => formatReserveTrainOrderDetail(reply(changes));

describe('the card in the list', () => {
  // An order that can be paid. A row that alters one of these fields must do so after `...open`,
  // or the spread would undo the change.
  const open = { tradeStatus: 'WAIT_BUYER_PAY', tradeEndTime: '2026-03-01T00:05:00Z', orderPayStatus: 15 };

  // The marks have a fixed order: state, pay, grey, then the stamps. An empty text means that the
  // card shows none of them. State 23 occurs twice, because a refused refund gets its stamp only
  // if the booking has more than one ticket.
  it.each<[Changes, persons: number, marks: string]>([
    [{ orderStatus: 3 }, 1, 'state'],
    [{ orderStatus: 10, ...open }, 1, 'pay'],
    [{ orderStatus: 5, ...open }, 1, 'state pay'],
    [{ orderStatus: 10, ...open, tradeEndTime: null }, 1, 'state pay'],
    [{ orderStatus: 10, ...open, orderPayStatus: 16 }, 1, ''],
    [{ orderStatus: 2, ...open }, 1, ''],
    [{ orderStatus: 10, ...open, tradeStatus: 'WAIT_PAYEE_DELIVER' }, 1, ''],
    [{ orderStatus: 5, ...open, tradeStatus: 'TRADE_CLOSED' }, 1, 'grey'],
    [{ orderStatus: 21 }, 1, 'state grey'],
    [{ orderStatus: 25 }, 2, 'state grey refund'],
    [{ orderStatus: 8 }, 1, 'state refund'],
    [{ orderStatus: 18 }, 1, 'state refund'],
    [{ orderStatus: 23 }, 1, 'state'],
    [{ orderStatus: 23 }, 2, 'state refund'],
  ])('with %j for %i travellers shows "%s"', (changes, persons, marks) => {
    const summary = reply(changes);
    // `fill` puts the same object in each place. That is enough here, because only the number of
    // tickets affects the marks.
    const card = rules.cardOf({ masterOrderDetail: summary, orderDetails: Array(persons).fill(summary) });
    // Each `&&` leaves a falsy value for a mark that isn't shown, and `filter(Boolean)` removes
    // these before the join.
    const shown = [card.state && 'state', card.offersPayment && 'pay', card.greyed && 'grey', ...card.stamps];
    expect(shown.filter(Boolean).join(' ')).toBe(marks);
  });
});

describe('the order of one passenger', () => {
  // A row lists only the status fields it cares about, and `unsettled: undefined` still requires
  // that field to be undefined. A price of 0 counts as known, whereas null gives 确认中. The three
  // rows in state 11 differ only in `orderType`, which decides the caption.
  it.each<[Changes, status: object, title: string, showsTicket: boolean]>([
    [
      { supplierName: 'meiya', payPrice: 0 },
      { caption: '出票成功', amount: 0, unsettled: undefined },
      '预订车程（美亚商旅）',
      true,
    ],
    [{ orderStatus: 2, supplierName: '' }, { caption: '出票中', stamps: [] }, '预订车程', false],
    [{ orderStatus: 8, payPrice: null }, { stamps: ['refund'], unsettled: '确认中', greyed: false }, '已退车程', true],
    [{ orderStatus: 25 }, { caption: '退票成功', stamps: ['refund'] }, '已退车程', true],
    [{ orderStatus: 23 }, { stamps: [], failedAt: undefined }, '预订车程', false],
    [
      { orderStatus: 21 },
      { unsettled: undefined, amount: 120, greyed: true, failedAt: '2026-03-01 09:05' },
      '预订车程',
      false,
    ],
    [{ orderStatus: 11, orderType: 'return' }, { caption: '退票中' }, '预订车程', true],
    [{ orderStatus: 11, orderType: 'change' }, { caption: '改签中' }, '预订车程', true],
    [{ orderStatus: 11, orderType: 'order' }, { caption: '确认中' }, '预订车程', true],
  ])('with %j shows %j', (changes, status, title, showsTicket) => {
    const order = orderOf(changes);
    expect(rules.statusOf(order)).toMatchObject(status);
    expect([rules.titleOf(order), rules.showsTicket(order)]).toEqual([title, showsTicket]);
  });

  // A successful refund disappears once it is read, but a refusal is returned even then. No
  // message results if `call` is false or the request was a change.
  it.each<[Changes, isRead: boolean, facts: unknown]>([
    [{ result: 'success' }, false, [['退款总额', '¥88.5']]],
    [{ result: 'success' }, true, undefined],
    [{ result: 'fail' }, true, [['失败原因', '已过出发时间']]],
    [{ result: 'fail', call: false }, false, undefined],
    [{ result: 'success', frontType: 'change' }, false, undefined],
  ])('shows the result of a refund with %j, already read: %s, as %j', (changes, isRead, facts) => {
    // `explain` is set for successful refunds too, so the first row also proves that the reason is
    // left out there.
    const order = orderOf({ call: true, frontType: 'return', returnPrice: 88.5, explain: '已过出发时间', ...changes });
    expect(rules.noticeOf(order, isRead)?.facts).toEqual(facts);
  });

  it('shows the fee and the refunded amount after a refund', () => {
    // For a refund the paid amount comes from `spentOn`, so 75 is expected, not the 45 in the
    // reply's `payPrice`. The 45 shows up as the returned amount.
    const refund = orderOf({ orderStatus: 25, orderType: 'return', payPrice: 45, poundage: 75, returnPrice: 45 });
    expect(rules.breakdownOfOrder(refund, false)).toMatchObject({
      priceType: 1,
      priceDetail: { payPrice: 75, return: 45 },
    });
  });

  it('opens the refund page with empty texts for missing data', () => {
    // `tripId` is null, while `tripDetailId` and `ticketNo` are absent: both kinds of missing data
    // must end as an empty text. The certificate arrives as a name and must leave as an enum
    // member.
    expect(rules.refundOf(orderOf({ tripId: null, passengerCertType: 'PASSPORT' }))).toMatchObject({
      ...{ tripId: '', tripDetailId: '', reserveDetail: { ticketNo: '' } },
      passenger: [{ certificateType: ECertificateType.PASSPORT }],
    });
  });
});

// State 1 is a ticket not issued yet. In [3, 1] it is at index 1, so a list of passengers takes
// its place. In [1, 3, 1] such tickets are at 0 and 2, so they get neither a ticket nor a list.
it.each([
  [[3, 3, 3], 3, 0],
  [[1], 0, 0],
  [[1, 3, 1], 1, 0],
  [[3, 1], 1, 1],
  [[23, 23], 0, 2],
])('for tickets in the states %j, the page shows %i tickets and %i lists of passengers', (states, tickets, lists) => {
  const orderDetails = states.map((orderStatus) => reply({ orderStatus }));
  const { trainList } = formatReserveTrainDetail({ masterOrderDetail: orderDetails[0], orderDetails });
  expect(trainList.filter(rules.hasTicketBlock)).toHaveLength(tickets);
  // `filter` passes the index as the second argument, and `listsPassengers` needs it as `at`.
  expect(trainList.filter(rules.listsPassengers)).toHaveLength(lists);
});
