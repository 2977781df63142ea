import { movePoint } from './decimal';

/**
 * An amount in yuan, as the servers send it: a number or a numeric text. Calculations use whole fen to avoid rounding
 * errors: 1000.2 × 3 is 3000.6, not 3000.6000000000004.
 */
export type Yuan = number | string | null | undefined;

/** Converts yuan to fen, rounded to the nearest fen. A missing amount is 0. A text that isn't a number is NaN. */
export function toFen(amount: Yuan): number {
  return Math.round(movePoint(Number(amount ?? 0), 2)) + 0;
}

export function toYuan(fen: number): number {
  return fen / 100;
}

export function sumMoney(amounts: Iterable<Yuan>): number {
  let fen = 0;
  for (const amount of amounts) fen += toFen(amount);
  return toYuan(fen);
}

/** Multiplies the amount for one person, night or the like by their number. */
export function multiplyMoney(amount: Yuan, by: number): number {
  return toYuan(Math.round(toFen(amount) * by));
}

/** Whether something has a price. A missing price is null, an empty text or 0. */
export const isPriced = (price: Yuan): boolean => Number(price) > 0;

/** A compare function for sorting. Amounts that differ by less than a fen can be equal. */
export function compareMoney(a: Yuan, b: Yuan): number {
  return toFen(a) - toFen(b);
}
