/**
 * Milliseconds that one run of `work` takes: the median of `rounds`, after one that does not count. Short work runs
 * several times a round, since the browser's clock is coarse.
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

/** What `npm run bench` compares between the app and a page without it, in milliseconds. */
export interface Measured {
  openPage: number;
  roundTrip: number;
  read: number;
  change: number;
}
