/*
 * Describes the states of sample orders as functions that turn a fresh order into its history.
 * Small helpers set the payment fields, while `withChange` and `withRefund` add a second record
 * for the change or refund next to the confirmed ticket. `orders.ts` picks a story by its key and
 * dates the records by their position, so the oldest must come first.
 */
import { EPayType } from '@models/trip/invoice.enums';
import { sumMoney } from '@shared/money';
import { sampleId } from '../../core/samples';
import { changeOf, issued, refundOf } from '../../rules/orders/order';
import { type Order, type Outcome, State } from '../../tables/orders';

/** Returns all records in the history of an order, the oldest first. */
type Story = (order: Order) => Order[];

/**
 * A `payType` already set by the caller is kept.
 */
const paid = (order: Order, status: State): Order => ({
  ...{ ...order, status, payStatus: State.PAID },
  payType: order.payType ?? EPayType.COMPANY_PAY,
});
/**
 * The fields from `issued` come last, so they replace what `paid` has set.
 */
const confirmed = (order: Order): Order => ({ ...paid(order, order.status), ...issued(order) });
/**
 * Overrides the `payStatus` from `paid`, so the order counts as paid and then refunded.
 */
const paidBack = (order: Order, status: State): Order => ({
  ...paid(order, status),
  payStatus: State.SUCCESS_REFUND_MONEY,
});
/**
 * News is unread unless `more` says otherwise.
 */
const news = (frontType: Outcome['frontType'], result: Outcome['result'], more?: Partial<Outcome>) => ({
  outcome: { frontType, result, isRead: false, ...more },
});

/** A ticket, and its change to the same flight or train of the next day. */
function withChange(order: Order): [ticket: Order, change: Order] {
  // Needs a flight or a train; a hotel order has no times to move and fails below.
  const ticket = confirmed(order);
  const { flight, train, price, supplier, rules } = ticket;
  const later = (time: Date) => new Date(time.getTime() + 24 * 60 * 60 * 1000);
  const { departureTime, arrivalTime } = flight ?? train!;
  const times = { departureTime: later(departureTime), arrivalTime: later(arrivalTime) };
  const next = flight ? { flight: { ...flight, ...times } } : { train: { ...train!, ...times } };
  // The new ticket costs 120 yuan more than the old one.
  const offer = { ...next, price: { ...price, ticket: price.ticket + 120 }, supplier, rules };
  const reason = '个人原因（临时行程有变，选错时间等）';
  // The change gets its own trade id, so it is paid apart from the original ticket.
  return [ticket, changeOf(ticket, offer, `${order.id}C`, sampleId('trade', order.id, 'change'), reason)];
}

function withRefund(order: Order): [ticket: Order, refund: Order] {
  const ticket = confirmed(order);
  // Only flights carry a reason; for trains and hotels this is `undefined`.
  const refund = refundOf(ticket, `${order.id}R`, order.flight && '个人原因（临时行程有变，选错时间等）');
  // Orders that were booked together are also refunded together, so their refunds share a booking number.
  return [
    { ...ticket, refundNo: refund.id },
    { ...refund, bookingNo: `${order.bookingNo}R` },
  ];
}

function refunded(order: Order, isRead: boolean, status?: State): Order[] {
  const [ticket, refund] = withRefund(order);
  status ??= order.hotel ? State.ROOM_REFUND_SUCCESS : State.TICKET_REFUND_SUCCESS;
  // The fee is subtracted from what was paid: 940 with a fee of 86 returns 854.
  const amount = sumMoney([ticket.amount, -refund.fee]);
  return [ticket, { ...paidBack(refund, status), amount, ...news('return', 'success', { isRead }) }];
}

function refundRefused(order: Order, status: State): Order[] {
  const [ticket, refund] = withRefund(order);
  const refusal = news('return', 'fail', { explain: '供应商拒绝了退订申请' });
  // The ticket drops its `refundNo` and carries the refusal, so it stands as a normal ticket
  // again. The refund stays behind as a record of its own.
  return [{ ...ticket, refundNo: undefined, ...refusal }, paid(refund, status)];
}

export const stories = {
  待支付: (order) => [order],
  // Only the status changes, so `payStatus` still tells an expired order from 已取消, which was paid
  // and refunded.
  已过期: (order) => [{ ...order, status: State.CANCELLED }],
  已取消: (order) => [paidBack(order, State.CANCELLED)],
  确认中: (order) => [paid(order, order.hotel ? State.TICKET_CONFIRGING : State.TICKETING)],
  待出票: (order) => [paid(order, State.WAIT_TICKET)],
  已确认: (order) => [confirmed(order)],
  不可退: (order) => [{ ...confirmed(order), allowsReturn: false, rules: '订单确认后不可取消或变更。' }],
  失败: (order) => [paidBack(order, State.TICKET_OUT_FAIL)],
  // A ticket of 500 becomes 590, with 500 kept in `oldFare`.
  价格变动: ({ price, ...order }) => [
    paid({ ...order, price: { ...price, ticket: price.ticket + 90 }, oldFare: price.ticket }, State.PRICE_CHANGED),
  ],
  退订中: withRefund,
  已退: (order) => refunded(order, true),
  已退未读: (order) => refunded(order, false),
  已退订: (order) => refunded(order, true, State.ROOM_CANCELLED),
  退票被拒: (order) => refundRefused(order, State.TICKET_REFUND_FAIL),
  退房被拒: (order) => refundRefused(order, State.ROOM_REFUND_FAIL),
  待改签: withChange,
  改签中(order) {
    const [ticket, change] = withChange(order);
    return [ticket, paid(change, State.TICKET_CHANGEING)];
  },
  改签确认中(order) {
    const [ticket, change] = withChange(order);
    return [ticket, paid(change, State.TICKET_CONFIRGING)];
  },
  // The old ticket is marked as changed, and the news goes to the new one.
  已改签(order) {
    const [ticket, change] = withChange(order);
    const success = news('change', 'success', { flight: change.flight });
    return [
      { ...ticket, status: State.SUCCESS_CHANGE },
      { ...confirmed(change), ...success },
    ];
  },
  // The old ticket stays valid and carries the news, while the money for the change is paid back.
  改签被拒(order) {
    const [ticket, change] = withChange(order);
    const refusal = news('change', 'fail', { flight: change.flight });
    return [{ ...ticket, ...refusal }, paidBack(change, State.TICKET_CHANGE_FAIL)];
  },
} satisfies Record<string, Story>;

/**
 * `satisfies` keeps the literal keys, so a misspelt story name in a sketch is a type error.
 */
export type StoryName = keyof typeof stories;
