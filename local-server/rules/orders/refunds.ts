import { toFen, toYuan } from '@shared/money';
import { type Database, type Row } from '../../core/database';
import { type Order, orders, State } from '../../tables/orders';
import { startOf } from '../../world/products';
import { adjustTrade } from '../pay/trades';
import { addOrder, announce, changeOrder, historyOf, newOrderNo, supplierSeconds } from './book';
import { cancelUnconfirmed, isPending, isValid, notPossible, pendingChangeOf } from './booking';
import { refundOf } from './order';

export function requestRefund(db: Database, order: Row<Order>, reason?: string): void {
  if (!isRefundable(order) || pendingChangeOf(db, order)) throw notPossible(db, order, '退订');
  const refund = addOrder(db, refundOf(order, newOrderNo(), reason));
  changeOrder(db, order.id, { refundNo: refund.id, outcome: undefined });
  db.clock.after(supplierSeconds, () => answerRefund(db, refund.id));
}

/** Cancels or refunds the orders of a cancelled trip. Announces those that stay valid because of their terms. */
export function callOffOrders(db: Database, tripId: string): void {
  const ofTrip = () => db.table(orders).find({ where: { tripId } });
  for (const order of ofTrip().filter(isPending)) cancelUnconfirmed(db, order, State.CANCELLED);
  for (const order of ofTrip().filter(isValid)) {
    const end = order.hotel?.checkoutTime ?? startOf(order);
    if (isRefundable(order)) requestRefund(db, order, '行程取消');
    else if (end > new Date()) announce(db, order, '订单不能退订，仍然有效');
  }
}

/** The user can cancel a room before the hotel has confirmed it. */
const isRefundable = (order: Order): boolean =>
  order.allowsReturn !== false && (isValid(order) || (order.status === State.TICKET_CONFIRGING && !order.refundNo));

function answerRefund(db: Database, id: string): void {
  const refund = db.table(orders).need(id);
  if (refund.status !== State.TICKET_REFUNDING && refund.status !== State.ROOM_CANCELLING) return;
  const order = db.table(orders).need(refund.originNo);
  const what = refund.hotel ? '退房' : '退票';
  const explain = whyRefused(order);
  if (explain) {
    const status = refund.hotel ? State.ROOM_REFUND_FAIL : State.TICKET_REFUND_FAIL;
    const outcome = { frontType: 'return', result: 'fail', isRead: false, explain } as const;
    changeOrder(db, id, { status, payStatus: State.PAID });
    changeOrder(db, order.id, { refundNo: undefined, willBeRefused: false, outcome });
    announce(db, refund, `${what}失败`);
  } else {
    changeOrder(db, id, {
      status: refund.hotel ? State.ROOM_REFUND_SUCCESS : State.TICKET_REFUND_SUCCESS,
      payStatus: State.SUCCESS_REFUND_MONEY,
      amount: payBack(db, refund),
      outcome: { frontType: 'return', result: 'success', isRead: false },
    });
    announce(db, refund, `${what}成功`);
  }
}

const day = 24 * 60 * 60 * 1000;

function whyRefused(order: Order): string | undefined {
  if (order.willBeRefused) return '供应商拒绝了退订申请';
  // Guests may arrive up to a day after the check-in time, so a room can be refunded until then.
  const isOver = startOf(order).getTime() + (order.hotel ? day : 0) < Date.now();
  return isOver ? `已过${order.hotel ? '入住' : '出发'}时间` : undefined;
}

/** Pays back each payment minus its fee, but the first one minus the refund's fee. Returns the sum in yuan. */
function payBack(db: Database, refund: Order): number {
  const paid = historyOf(db, refund).filter(({ tradeId, payStatus }) => tradeId && payStatus === State.PAID);
  let sum = 0;
  for (const { id, tradeId, amount, fee } of paid) {
    const kept = toFen(id === refund.firstNo ? refund.fee : fee);
    const fen = Math.max(0, toFen(amount) - kept);
    adjustTrade(db, tradeId!, -fen);
    sum += fen;
  }
  return toYuan(sum);
}
