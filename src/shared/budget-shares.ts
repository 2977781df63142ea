import { toFen, toYuan } from './money';

// The budget of a trip or of a trip item is for all travellers together. Beside the price for one person or room, the
// app shows one traveller's share. It compares the price of an order with the shares of all travellers in the order.

/** Not rounded, so the shares of all travellers add up to the budget. */
export function shareOf(budget: number, travellers: number): number {
  return budget / Math.max(travellers, 1);
}

export function sharesFor(people: number, share: number): number {
  return toYuan(toFen(share * people));
}
