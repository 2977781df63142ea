/**
 * The median of `rounds` rounds, in milliseconds. An additional first round isn't counted. The browser's clock is
 * inexact, so short work should run several `times` per round.
 */
export async function timeOf(rounds: number, work: () => unknown, times = 1): Promise<number> {
  const taken: number[] = [];
  for (let round = 0; round <= rounds; round++) {
    const start = performance.now();
    for (let time = 0; time < times; time++) await work();
    if (round > 0) taken.push((performance.now() - start) / times);
  }
  return median(taken);
}

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** The durations that `npm run bench` compares with those of a minimal Ionic page, in milliseconds. */
export interface Measured {
  openPage: number;
  roundTrip: number;
  read: number;
  change: number;
}
