/** Where a page stands with what it shows. */
export type LoadState = 'loading' | 'empty' | 'failed' | 'filled';

/** The event of a pull-to-refresh or an infinite scroll, which turns until it is told that the load is over. */
export interface Spinner {
  readonly target: { complete(): unknown };
}
