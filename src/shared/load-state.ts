/** Where a page stands with what it shows. */
export type LoadState = 'loading' | 'empty' | 'failed' | 'filled';
