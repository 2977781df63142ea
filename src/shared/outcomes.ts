let count = 0;

/** Called when something is ordered, paid, decided, cancelled or given back, and once more when the answer comes. */
export function noteOutcome(): void {
  count++;
}

/** Knows of what a page has loaded whether there was an outcome since, so that it may be out of date. */
export class Freshness {
  private known = count;

  get isLost(): boolean {
    return this.known !== count;
  }

  /** Called as a load begins; what it gives is called once its answer is shown. */
  begin(): () => void {
    const atFirst = count;
    return () => (this.known = atFirst);
  }
}
