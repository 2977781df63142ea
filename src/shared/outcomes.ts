let count = 0;

/**
 * Marks all loaded data as possibly outdated. Called when the user orders, pays, approves, cancels or returns
 * something, and again when the answer arrives.
 */
export function noteOutcome(): void {
  count++;
}

/**
 * Remembers when a page has loaded its data. `isStale` is true if the user has ordered, paid or the like since then.
 */
export class Freshness {
  private known = count;

  get isStale(): boolean {
    return this.known !== count;
  }

  /** Call this when a load begins, and call the returned function when the loaded data is shown. */
  begin(): () => void {
    const atFirst = count;
    return () => (this.known = atFirst);
  }
}
