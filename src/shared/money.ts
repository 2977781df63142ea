import { movePoint } from './decimal';

/**
 * An amount as the servers send it. Calculations use whole fen (0.01 yuan) to avoid rounding errors: 1000.2 × 3 is
 * 3000.6, not 3000.6000000000004.
 */
export type Yuan = number | string | null | undefined;

/** Rounds to whole fen. A missing amount is 0, and a text that isn't a number is NaN. */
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

export function multiplyMoney(amount: Yuan, by: number): number {
  return toYuan(Math.round(toFen(amount) * by));
}

/** False for a missing price: null, an empty text or 0. */
export const isPriced = (price: Yuan): boolean => Number(price) > 0;

/** For sorting. Amounts that differ by less than a fen can be equal. */
export function compareMoney(a: Yuan, b: Yuan): number {
  return toFen(a) - toFen(b);
}
