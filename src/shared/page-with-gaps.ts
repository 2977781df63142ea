/**
 * Why a page of records fails of which only some could not be had. It says what the first of them says, and a list can
 * go on with the others.
 */
export class PageWithGaps<T = unknown> extends Error {
  constructor(
    reason: unknown,
    readonly pager: T,
    /** Where this page begins. */
    readonly offset: number,
    /** Undefined where a record is missing. */
    readonly found: readonly unknown[],
  ) {
    super((reason as Error | undefined)?.message);
    // Whoever reads the code of a refusal, or whether there was an answer, finds it here too.
    Object.assign(this, reason);
  }
}
