import { ERR, ERROR_CODE_C } from '@api/errors';
import { ENoticeType } from '@models/notice/notice.enums';
import { escapeMarkup } from '@shared/escape-markup';
import { sumMoney } from '@shared/money';
import { randomInt } from 'node:crypto';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { type Order, orders, State } from '../../tables/orders';
import { staffs } from '../../tables/staffs';
import { tripPlans } from '../../tables/trips/plans';
import { tripApproves } from '../../tables/trips/requests';
import { type Category, categoryOf, titleOf } from '../../world/products';
import { notify } from '../notices';
import { spentOn } from './order';
import { showOnTrip } from './trip-items';

/** Seconds until a supplier answers. */
export const supplierSeconds = 4;

/** The booking service's error for a request that it can't answer. */
export const refusal = (message: string) => new ERROR_CODE_C(1, message);

/** On every page, the app shows this error's message in an alert. */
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

/** The newest record comes first. */
export const historyOf = (db: Database, { firstNo }: Order): Row<Order>[] =>
  db.table(orders).find({ where: { firstNo } }).reverse();

/** The payments for an order and for the tickets that it replaced. For a refund, the returned money. */
export const costOf = (db: Database, order: Row<Order>): number | null =>
  order.status === State.NEW_SUCCESS_CHANGE ? spentUpTo(db, order) : order.amount;

/** The fee for a change. For a refund, all money that wasn't returned. */
export const feeOf = (db: Database, order: Row<Order>): number =>
  order.kind === 'return' && order.amount !== null ? spentUpTo(db, order) : order.fee;

function spentUpTo(db: Database, order: Row<Order>): number {
  const history = historyOf(db, order);
  return sumMoney(history.slice(history.findIndex(({ id }) => id === order.id)).map(spentOn));
}

/** The number of a refunded order leads to the refund. With this ending, the number leads to the order itself. */
const asIssued = '.0';

export const numberInHistory = ({ id, refundNo }: Order): string => (refundNo ? id + asIssued : id);

export function readOrder(context: Context, category: Category, number: unknown): Row<Order> {
  const store = context.db.table(orders);
  const text = String(number);
  const isAsIssued = text.endsWith(asIssued);
  const order = store.need(isAsIssued ? text.slice(0, -asIssued.length) : text);
  if (categoryOf(order) !== category) throw ERR.DATA_NOT_EXIST();
  if (!mayRead(context, order)) throw ERR.FORBIDDEN();
  return order.refundNo && !isAsIssued ? store.need(order.refundNo) : order;
}

/** An order that the caller may change or refund. */
export function ownOrder(context: Context, category: Category, number: unknown): Row<Order> {
  const order = readOrder(context, category, number);
  if (!ownersOf(order).includes(context.staff.id)) throw ERR.FORBIDDEN();
  return order;
}

export function mayRead({ db, staff }: Context, order: Order): boolean {
  if (order.companyId !== staff.companyId) return false;
  const plan = db.table(tripPlans).get(order.tripId);
  const approver = db.table(tripApproves).get(order.tripId)?.approveUserId;
  return [...ownersOf(order), ...(plan?.staffList ?? []), plan?.accountId, approver].includes(staff.id);
}

export const ownersOf = ({ staffId, traveller }: Order): string[] => [staffId, traveller.id];

/** The people who booked these orders or travel on them, without guests and former staff. */
export function colleaguesOn(db: Database, all: Order[]): string[] {
  const isColleague = (id: string) => db.table(staffs).get(id)?.companyId === all[0].companyId;
  return [...new Set(all.flatMap(ownersOf))].filter(isColleague);
}

/** Sends news of an order to the person who booked it and to the traveller. */
export function announce(db: Database, order: Order, news: string): void {
  const content = `<p>${escapeMarkup(`${titleOf(order)}（${order.traveller.name}）${news}。`)}</p>`;
  const notice = { type: ENoticeType.SYSTEM_NOTICE, title: news, description: content, content };
  notify(db, colleaguesOn(db, [order]), notice);
}
