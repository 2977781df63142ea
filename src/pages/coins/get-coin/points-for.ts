// Nothing in the app uses this yet.
/** The points that so many coins cost, as the user typed them, or what is wrong with the entry. */
export function pointsFor(entry: string, rate: number): { points: number } | { wrong: string } {
  const coins = Number(entry);
  if (coins === 0) return { wrong: '兑换数量不能为0' };
  if (!/^[+-]?\d+$/.test(entry) || coins < 0) return { wrong: '兑换数量只能为整数' };
  return { points: coins / rate };
}
