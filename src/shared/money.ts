import { movePoint } from './decimal';

/**
 * Amounts are yuan, as the servers give them: numbers or numeric texts. They are calculated in whole fen,
 * so that results print without binary noise: 1000.2 × 3 is 3000.6, not 3000.6000000000004.
 */
export type Yuan = number | string | null | undefined;

/** To the nearest fen, a half going up. An absent amount is 0, a text that is no number NaN. */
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

/** An amount for one, times a number of persons, nights or the like. */
export function multiplyMoney(amount: Yuan, by: number): number {
  return toYuan(Math.round(toFen(amount) * by));
}

/** Whether something has a price. One that is missing comes as nothing, as an empty text or as 0. */
export const isPriced = (price: Yuan): boolean => Number(price) > 0;

/** Negative, 0 or positive, as sorting wants it: amounts that differ by less than a fen can be equal. */
export function compareMoney(a: Yuan, b: Yuan): number {
  return toFen(a) - toFen(b);
}
