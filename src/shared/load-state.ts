import { inTime } from './patience';

/** Where a page stands with what it shows. */
export type LoadState = 'loading' | 'empty' | 'failed' | 'filled';

/** The event of a pull-to-refresh or an infinite scroll, which turns until it is told that the load is over. */
export interface Spinner {
  readonly target: { complete(): unknown };
}

/** Lets the spinner go once the load has ended, or nobody waits for it any longer. The load itself never rejects. */
export async function spinFor(load: Promise<void>, spinner?: Spinner): Promise<void> {
  const stop = () => void spinner?.target.complete();
  if (spinner) inTime(load).catch(stop);
  await load;
  stop();
}
