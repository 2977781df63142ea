import { toFen, toYuan } from './money';

// The budget of a trip, or of one item of a trip, is for all travellers together. The app shows one traveller's share
// beside the price for one person or room. For an order, it compares the price with the shares of all its travellers.

/** The budget for one traveller. Not rounded, so that all shares add up to the budget. */
export function shareOf(budget: number, travellers: number): number {
  return budget / Math.max(travellers, 1);
}

/** The budget for several people, rounded to the fen. */
export function sharesFor(people: number, share: number): number {
  return toYuan(toFen(share * people));
}
