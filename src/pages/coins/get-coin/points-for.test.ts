/*
 * Checks which entries `pointsFor` refuses, with which message, and what valid ones cost at 50
 * coins per point.
 */
import { pointsFor } from './points-for';

describe('the number of coins that the user enters', () => {
  it.each([
    [['', '  ', '0', '00', '0.0'], '兑换数量不能为0'],
    [['-5', '2.5', '1e2', 'abc', ' 5'], '兑换数量只能为整数'],
  ])('is refused if it is %j', (entries, wrong) => {
    // The entry is also the assertion message, so a failure names the one that broke.
    for (const entry of entries) expect(pointsFor(entry, 50), entry).toEqual({ wrong });
  });

  it('can cost a fraction of a point', () => {
    // 25 / 50 = 0.5, 5 / 50 = 0.1 and 7 / 50 = 0.14. A plus sign and leading zeros are allowed.
    expect(['25', '+5', '007'].map((entry) => pointsFor(entry, 50))).toEqual([
      { points: 0.5 },
      { points: 0.1 },
      { points: 0.14 },
    ]);
  });
});
