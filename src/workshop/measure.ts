/** Milliseconds that one run of `work` takes: the median of `rounds` runs, after one that does not count. */
export async function timeOf(rounds: number, work: () => unknown): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round <= rounds; round++) {
    const start = performance.now();
    await work();
    if (round > 0) times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[Math.floor(times.length / 2)];
}

/** What `npm run bench` compares between the app and a page without it, in milliseconds. */
export interface Measured {
  openPage: number;
  roundTrip: number;
  read: number;
  change: number;
}
