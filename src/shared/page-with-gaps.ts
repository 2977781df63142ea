/**
 * Thrown when some records of a page could not be loaded. The error contains the loaded records, so a list can still
 * show them.
 */
export class PageWithGaps<T = unknown> extends Error {
  constructor(
    reason: unknown,
    readonly pager: T,
    /** Position of the page's first record in the whole list. */
    readonly offset: number,
    /** The page's records, with undefined for each record that could not be loaded. */
    readonly found: readonly unknown[],
  ) {
    super((reason as Error | undefined)?.message);
    // Gives callers the error code and `isUnanswered` of the first failure.
    Object.assign(this, reason);
  }
}
