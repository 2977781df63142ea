let count = 0;

/** Called when something is ordered, paid, decided, cancelled or given back, and once more when the answer comes. */
export function noteOutcome(): void {
  count++;
}

/** Gives a question: whether there was an outcome since it was last asked, so that what was loaded may be out of date. */
export function outcomeSince(): () => boolean {
  let known = count;
  return () => known !== (known = count);
}
