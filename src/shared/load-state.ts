import { withTimeout } from './timeouts';

export type LoadState = 'loading' | 'empty' | 'failed' | 'filled';

/** The event of a pull-to-refresh or an infinite scroll. Its spinner turns until `complete()` is called. */
export interface Spinner {
  readonly target: { complete(): unknown };
}

/** Stops the spinner when `load` ends or times out. `load` must not reject. */
export async function spinFor(load: Promise<void>, spinner?: Spinner): Promise<void> {
  const stop = () => void spinner?.target.complete();
  if (spinner) withTimeout(load).catch(stop);
  await load;
  stop();
}
