// Nothing in the app uses this yet.
/**
 * Converts the number of coins that the user has entered to points. For an invalid entry, returns the error message.
 */
export function pointsFor(entry: string, rate: number): { points: number } | { wrong: string } {
  const coins = Number(entry);
  if (coins === 0) return { wrong: '兑换数量不能为0' };
  if (!/^[+-]?\d+$/.test(entry) || coins < 0) return { wrong: '兑换数量只能为整数' };
  return { points: coins / rate };
}
