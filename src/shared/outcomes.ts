let count = 0;

/**
 * Marks all loaded data as possibly outdated. Called when the user orders, pays, approves or the like, and again when
 * the answer arrives.
 */
export function noteOutcome(): void {
  count++;
}

/** Tells a page whether the user has ordered, paid or the like since the page loaded its data. */
export class Freshness {
  private known = count;

  get isStale(): boolean {
    return this.known !== count;
  }

  /**
   * Call this when a load begins, and the returned function when the loaded data is shown. `isStale` then refers to
   * this data.
   */
  begin(): () => void {
    const atFirst = count;
    return () => (this.known = atFirst);
  }
}
