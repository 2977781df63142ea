import { ERR } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { EPayType } from '@models/trip/invoice.enums';
import { EPlanStatus } from '@models/trip/trip.enums';
import { sumMoney, toFen } from '@shared/money';
import { randomUUID } from 'node:crypto';
import { EplaneOrderStatusText, priceChanged } from '../../../src/booking/core/order.enums';
import { EPaymentMethod } from '../../../src/pay/client/payment-method';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { type Booking, type Offer, type Order, orders, State } from '../../tables/orders';
import { type Payment } from '../../tables/pay';
import { tripDetails, tripPlans } from '../../tables/trips/plans';
import { startOf, titleOf } from '../../world/products';
import { tripClosedReason } from '../trips/plans';
import { adjustTrade, closeTrade, type NewTrade, openTrade, onTrade } from '../pay/trades';
import {
  addOrder,
  alertingRefusal,
  announce,
  bookedWith,
  changeOrder,
  colleaguesOn,
  newOrderNo,
  supplierSeconds,
} from './book';
import { changeOf, issued, ordersOf } from './order';

/* The steps of a booking or a change: created, paid or expired, then confirmed or refused by the supplier. */

/** The reply to a request that creates an order. */
interface Placed {
  orderNo: string;
  tradeId: string;
  status: State;
}

/** One payment covers the orders of all travellers. The route must check the offer and the seats first. */
export function placeBooking(context: Context, booking: Booking): Placed {
  const { travellers } = booking;
  if (!travellers.length || travellers.some(({ name }) => !name)) throw alertingRefusal('请确认出差人信息');
  const trip = tripOf(context, booking);
  return place(context.db, ordersOf({ ...booking, ...trip }, context.staff, newOrderNo(), randomUUID()));
}

/** The old ticket stays valid until the new one is issued. */
export function placeChange(db: Database, ticket: Row<Order>, offer: Offer, reason?: string): Placed {
  if (!ticket.flight || !isValid(ticket) || pendingChangeOf(db, ticket)) throw notPossible(db, ticket, '改签');
  if (startOf(ticket).getTime() < Date.now()) throw alertingRefusal('已过出发时间，不能改签');
  return place(db, [changeOf(ticket, offer, newOrderNo(), randomUUID(), reason)]);
}

/** The user pays the difference or gets it back. */
export function acceptNewFare(db: Database, order: Row<Order>): void {
  const all = awaitingAnswer(db, order);
  const difference = sumMoney([order.price.ticket, -(order.oldFare ?? order.price.ticket)]);
  adjustTrade(db, order.tradeId!, toFen(difference) * all.length);
  for (const { id, amount } of all) {
    changeOrder(db, id, { status: State.TICKETING, amount: sumMoney([amount, difference]), oldFare: undefined });
    db.clock.after(supplierSeconds, () => confirm(db, id));
  }
}

export function refuseNewFare(db: Database, order: Row<Order>): void {
  for (const each of awaitingAnswer(db, order)) cancelUnconfirmed(db, each, State.CANCELLED);
}

/** Cancels an order that the supplier hasn't confirmed, and returns its payment. */
export function cancelUnconfirmed(db: Database, order: Row<Order>, status: State): void {
  const isPaid = order.payStatus === State.PAID;
  if (isPaid) adjustTrade(db, order.tradeId!, -toFen(order.amount));
  else closeTrade(db, order.tradeId!);
  changeOrder(db, order.id, { status, ...(isPaid && { payStatus: State.SUCCESS_REFUND_MONEY }) });
}

const valid: State[] = [State.SUCCESS_OUT, State.NEW_SUCCESS_CHANGE, State.SUCCESS_CONFIEM];
const unconfirmed: State[] = [State.TICKETING, State.TICKET_CONFIRGING, State.TICKET_CHANGEING];
const unpaid: State[] = [State.WAIT_CONFIRM, State.WAIT_CHANGE];

export const isValid = ({ status, refundNo }: Order): boolean => valid.includes(status) && !refundNo;

/** The order waits for its payment, its supplier, or the user's answer to a changed fare. */
export const isPending = ({ status, refundNo }: Order): boolean =>
  [...unpaid, ...unconfirmed, State.PRICE_CHANGED].includes(status) && !refundNo;

export const pendingChangeOf = (db: Database, { id }: Order): Row<Order> | undefined =>
  db
    .table(orders)
    .find({ where: { originNo: id, kind: 'change' } })
    .find(isPending);

/** Says why the order can't be refunded or changed now. */
export function notPossible(db: Database, order: Row<Order>, step: '退订' | '改签') {
  const change = pendingChangeOf(db, order);
  if (!change) return alertingRefusal(`该订单${EplaneOrderStatusText[order.status] ?? priceChanged}，不能${step}`);
  return alertingRefusal(
    change.status === State.WAIT_CHANGE
      ? '该订单的改签待支付，请先支付，或等它自动取消'
      : '该订单改签中，请等待改签结果',
  );
}

/** The payment for orders that were booked together. */
export function tradeFor(db: Database, all: Order[]): NewTrade {
  const [first] = all;
  const [payers, amount] = [colleaguesOn(db, all), toFen(first.amount)];
  return { id: first.tradeId, purpose: 'order', subject: titleOf(first), payers, amount, persons: all.length };
}

onTrade('order', {
  paid(db, { id: tradeId, payment }) {
    for (const { id, kind, hotel } of db.table(orders).find({ where: { tradeId } })) {
      const status = kind === 'change' ? State.TICKET_CHANGEING : hotel ? State.TICKET_CONFIRGING : State.TICKETING;
      changeOrder(db, id, { status, payStatus: State.PAID, payType: payTypeOf(payment!) });
      db.clock.after(supplierSeconds, () => confirm(db, id));
    }
  },
  expired(db, { id: tradeId }) {
    for (const { id, status } of db.table(orders).find({ where: { tradeId } })) {
      if (unpaid.includes(status)) changeOrder(db, id, { status: State.CANCELLED });
    }
  },
});

function place(db: Database, all: Order[]): Placed {
  const trade = openTrade(db, tradeFor(db, all));
  for (const order of all) addOrder(db, order);
  return { orderNo: all[0].id, tradeId: trade.id, status: all[0].status };
}

function tripOf({ db, staff }: Context, { tripDetailId }: Booking): Pick<Booking, 'tripId' | 'tripDetailId'> {
  if (!tripDetailId) return { tripId: '', tripDetailId: '' };
  const plan = db.table(tripPlans).need(db.table(tripDetails).need(tripDetailId).tripPlanId);
  if (![plan.accountId, ...plan.staffList].includes(staff.id)) throw ERR.FORBIDDEN();
  const closed = tripClosedReason(plan);
  if (closed) throw alertingRefusal(closed);
  if (plan.status === EPlanStatus.EXPIRED) throw alertingRefusal('该行程已结束');
  if (plan.modifyStatus === EModifyStatus.MODIFYING) throw alertingRefusal('该行程的修改正在审批，通过后才能预订');
  return { tripId: plan.id, tripDetailId };
}

/** The supplier confirms or refuses a paid order, or asks for a new fare. */
function confirm(db: Database, id: string): void {
  const order = db.table(orders).need(id);
  if (!unconfirmed.includes(order.status)) return;
  if (order.kind === 'change') return confirmChange(db, order);
  // The user has cancelled the room meanwhile. Confirm it without a notification, because the cancellation may be
  // refused.
  if (order.refundNo) return void changeOrder(db, id, issued(order));

  if (order.willBeRefused) {
    cancelUnconfirmed(db, order, State.TICKET_OUT_FAIL);
    announce(db, order, order.hotel ? '预订失败' : '出票失败');
  } else if (order.newFare) {
    const price = { ...order.price, ticket: order.newFare };
    changeOrder(db, id, { status: State.PRICE_CHANGED, price, oldFare: order.price.ticket, newFare: undefined });
    announce(db, order, '票价有变动，请确认');
  } else {
    changeOrder(db, id, issued(order));
    announce(db, order, order.hotel ? '预订成功' : '出票成功');
  }
}

function confirmChange(db: Database, change: Row<Order>): void {
  const ticket = db.table(orders).need(change.originNo);
  const outcome = { frontType: 'change', isRead: false, flight: change.flight } as const;
  if (change.willBeRefused || ticket.willBeRefused) {
    cancelUnconfirmed(db, change, State.TICKET_CHANGE_FAIL);
    changeOrder(db, ticket.id, { outcome: { ...outcome, result: 'fail' }, willBeRefused: false });
    announce(db, change, '改签失败');
  } else {
    changeOrder(db, change.id, { ...issued(change), outcome: { ...outcome, result: 'success' } });
    changeOrder(db, ticket.id, { status: State.SUCCESS_CHANGE, outcome: undefined });
    announce(db, change, '改签成功');
  }
}

function awaitingAnswer(db: Database, order: Order): Row<Order>[] {
  if (order.status !== State.PRICE_CHANGED) throw alertingRefusal('该订单没有待确认的价格变动');
  return bookedWith(db, order).filter(({ status }) => status === State.PRICE_CHANGED);
}

function payTypeOf({ isPersonal, mode }: Payment): EPayType {
  if (isPersonal) return EPayType.PERSONAL_PAY;
  return mode === EPaymentMethod.CREDIT_ACCOUNT ? EPayType.CREDIT_PAY : EPayType.COMPANY_PAY;
}
