import { toFen, toYuan } from './money';

// The budget of a trip, and that of each of its items, is for all its travellers together. Beside the price of one
// person or room stands the share of one traveller; an order is compared with as many shares as it has people.

/** Not rounded, so that all shares together are the budget again. */
export function shareOf(budget: number, travellers: number): number {
  return budget / Math.max(travellers, 1);
}

/** So many shares, to the fen. */
export function sharesFor(people: number, share: number): number {
  return toYuan(toFen(share * people));
}
