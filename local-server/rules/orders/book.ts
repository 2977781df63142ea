import { ERR, ERROR_CODE_C } from '@api/errors';
import { ENoticeType } from '@models/notice/notice.enums';
import { escapeMarkup } from '@shared/escape-markup';
import { sumMoney } from '@shared/money';
import { randomInt } from 'node:crypto';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { type Order, orders, State } from '../../tables/orders';
import { tripPlans } from '../../tables/trips/plans';
import { tripApproves } from '../../tables/trips/requests';
import { type Category, categoryOf, titleOf } from '../../world/products';
import { notify } from '../notices';
import { spentOn } from './order';
import { showOnTrip } from './trip-items';

/** Seconds that a supplier takes to answer. */
export const supplierSeconds = 4;

/** A question that can't be answered, as the booking service refuses it. */
export const refusal = (message: string) => new ERROR_CODE_C(1, message);

/** A step that is not due. The app shows the reason in an alert, whatever page asked. */
export const alertingRefusal = (message: string) => new ERROR_CODE_C(501, message);

export const newOrderNo = (): string => `${Date.now()}${randomInt(10_000, 100_000)}`;

export function addOrder(db: Database, order: Order): Row<Order> {
  const added = db.table(orders).create(order);
  showOnTrip(db, added);
  return added;
}

export function changeOrder(db: Database, id: string, changes: Partial<Order>): Row<Order> {
  const before = db.table(orders).need(id);
  const after = db.table(orders).update(id, changes);
  showOnTrip(db, after, before);
  return after;
}

export const bookedWith = (db: Database, { bookingNo }: Order): Row<Order>[] =>
  db.table(orders).find({ where: { bookingNo } });

/** The newest first. */
export const historyOf = (db: Database, { firstNo }: Order): Row<Order>[] =>
  db.table(orders).find({ where: { firstNo } }).reverse();

/** What an order costs, or what a refund gives back. For a changed ticket, those that it has replaced were paid, too. */
export const costOf = (db: Database, order: Row<Order>): number | null =>
  order.status === State.NEW_SUCCESS_CHANGE ? spentUpTo(db, order) : order.amount;

/** The fee for a change; of a refund, all that has not come back. */
export const feeOf = (db: Database, order: Row<Order>): number =>
  order.kind === 'return' && order.amount !== null ? spentUpTo(db, order) : order.fee;

function spentUpTo(db: Database, order: Row<Order>): number {
  const history = historyOf(db, order);
  return sumMoney(history.slice(history.findIndex(({ id }) => id === order.id)).map(spentOn));
}

/** The number of a refunded order leads to its refund. With this ending, as histories give it, it leads to itself. */
const asIssued = '.0';

export const numberInHistory = ({ id, refundNo }: Order): string => (refundNo ? id + asIssued : id);

/** An order that the caller may look at. */
export function readOrder(context: Context, category: Category, number: unknown): Row<Order> {
  const store = context.db.table(orders);
  const text = String(number);
  const isAsIssued = text.endsWith(asIssued);
  const order = store.need(isAsIssued ? text.slice(0, -asIssued.length) : text);
  if (categoryOf(order) !== category) throw ERR.DATA_NOT_EXIST();
  if (!mayRead(context, order)) throw ERR.FORBIDDEN();
  return order.refundNo && !isAsIssued ? store.need(order.refundNo) : order;
}

/** An order that the caller may act on. */
export function ownOrder(context: Context, category: Category, number: unknown): Row<Order> {
  const order = readOrder(context, category, number);
  if (!ownersOf(order).includes(context.staff.id)) throw ERR.FORBIDDEN();
  return order;
}

/** Whether the caller booked an order or travels on it, or takes part in its trip or approved that. */
export function mayRead({ db, staff }: Context, order: Order): boolean {
  if (order.companyId !== staff.companyId) return false;
  const plan = db.table(tripPlans).get(order.tripId);
  const approver = db.table(tripApproves).get(order.tripId)?.approveUserId;
  return [...ownersOf(order), ...(plan?.staffList ?? []), plan?.accountId, approver].includes(staff.id);
}

export const ownersOf = ({ staffId, traveller }: Order): string[] => [staffId, traveller.id];

/** Tells the person who booked what the supplier has answered. */
export function announce(db: Database, order: Order, news: string): void {
  const content = `<p>${escapeMarkup(`${titleOf(order)}（${order.traveller.name}）${news}。`)}</p>`;
  notify(db, [order.staffId], { type: ENoticeType.SYSTEM_NOTICE, title: news, description: content, content });
}
