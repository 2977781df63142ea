import { type Context } from '../../access/context';
import { type Row } from '../../core/database';
import { type Order, orders } from '../../tables/orders';
import { type Category, categoryOf, startOf } from '../../world/products';
import { mayRead } from './book';
import { isCurrent } from './order';

/** Absent filters are ignored. */
export interface OrderSearch {
  /** "reserve": orders that the caller booked. "travel": orders with which the caller travels. Absent: both. */
  selectTerms?: string;
  statusList?: number[];
  orderTypes?: string[];
  /** Orders of this trip or of this colleague, instead of the caller's own. */
  tripId?: string;
  staffId?: string;
  /** By departure ("desc", "asc") or by booking time ("bookTime", "bookTimeAsc"). */
  sort?: string;
  nowPage?: number;
  pageSize?: number;
}

/** Orders that were booked together and have the same status. Lists show them as one card. */
export type Card = Row<Order>[];

export function findCards(context: Context, category: Category, search: OrderSearch): { cards: Card[]; total: number } {
  const { selectTerms, statusList, orderTypes, tripId, sort } = search;
  const person = search.staffId || context.staff.id;
  const isListed = (values: unknown, value: unknown) => !Array.isArray(values) || values.includes(value);
  const isAskedFor = (order: Order) =>
    tripId
      ? order.tripId === tripId
      : (selectTerms !== 'travel' && order.staffId === person) ||
        (selectTerms !== 'reserve' && order.traveller.id === person);

  const cards = new Map<string, Card>();
  for (const order of context.db.table(orders).find()) {
    if (categoryOf(order) !== category || !isCurrent(order) || !isAskedFor(order) || !mayRead(context, order)) continue;
    if (!isListed(statusList, order.status) || !isListed(orderTypes, order.kind)) continue;
    const key = `${order.bookingNo} ${order.status}`;
    cards.set(key, [...(cards.get(key) ?? []), order]);
  }

  const rank = ranks.get(sort ?? '') ?? newestFirst;
  const sorted = [...cards.values()].reverse().sort(([a], [b]) => rank(a) - rank(b));
  const size = Math.max(1, Number(search.pageSize) || 10);
  const start = (Math.max(1, Number(search.nowPage) || 1) - 1) * size;
  return { cards: sorted.slice(start, start + size), total: sorted.length };
}

const newestFirst = ({ createdAt }: Row<Order>) => -createdAt.getTime();

const isFresh = ({ createdAt }: Row<Order>) => Date.now() - createdAt.getTime() < 30 * 60_000;

const ranks = new Map<string, (order: Row<Order>) => number>([
  ['bookTimeAsc', (order) => -newestFirst(order)],
  ['asc', (order) => startOf(order).getTime()],
  // The default. Orders of the last half hour come first, so users see their new orders.
  ['desc', (order) => (isFresh(order) ? 2 * newestFirst(order) : -startOf(order).getTime())],
]);
