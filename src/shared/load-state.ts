import { withTimeout } from './timeouts';

/** Whether a page shows a loading sign, an empty list, an error or the loaded data. */
export type LoadState = 'loading' | 'empty' | 'failed' | 'filled';

/** The event of a pull-to-refresh or an infinite scroll. Its spinner turns until `complete()` is called. */
export interface Spinner {
  readonly target: { complete(): unknown };
}

/** Stops the spinner when the load has ended or timed out. The promise `load` must not reject. */
export async function spinFor(load: Promise<void>, spinner?: Spinner): Promise<void> {
  const stop = () => void spinner?.target.complete();
  if (spinner) withTimeout(load).catch(stop);
  await load;
  stop();
}
