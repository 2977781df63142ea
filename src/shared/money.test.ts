/*
 * Checks that yuan amounts convert to whole fen and that sums, products and comparisons stay
 * exact.
 */
import { compareMoney, multiplyMoney, sumMoney, toFen } from './money';

describe('money', () => {
  // Halves round up towards positive infinity: 1234.5 fen become 1235, but -1234.5 become -1234.
  it.each([
    [12.345, 1235],
    [-12.345, -1234],
    [1.005, 101],
    [99.995, 10000],
    ['128.50', 12850],
    [1e-7, 0],
    [null, 0],
    ['abc', NaN],
  ])('%s yuan are %s fen', (amount, fen) => expect(toFen(amount)).toBe(fen));

  it('calculates without rounding errors', () => {
    expect(String(multiplyMoney(1000.2, 3))).toBe('3000.6');
    expect(String(sumMoney([0.1, 0.2, '19.90', undefined]))).toBe('20.2');
    expect(compareMoney(0.1 + 0.2, '0.30')).toBe(0);
    expect([20, '3.5', 100].sort(compareMoney)).toEqual(['3.5', 20, 100]);
  });
});
