/**
 * Thrown when some records of a page could not be loaded. The error has the message of the first failure, and the
 * records that were loaded, so a list can still show them.
 */
export class PageWithGaps<T = unknown> extends Error {
  constructor(
    reason: unknown,
    readonly pager: T,
    /** Position of the page's first record in the whole list. */
    readonly offset: number,
    /** The page's records, with undefined in place of each record that could not be loaded. */
    readonly found: readonly unknown[],
  ) {
    super((reason as Error | undefined)?.message);
    // Copies the error code and `isUnanswered` of the first failure, so callers can read them here, too.
    Object.assign(this, reason);
  }
}
