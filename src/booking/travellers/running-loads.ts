/**
 * What a form is loading while it stays in use. Its submission waits for all of it, so each load has to end: one that
 * asks a server is given `inTime`.
 */
export class RunningLoads {
  /** Each resolves with whether it succeeded. */
  private readonly running = new Set<Promise<boolean>>();

  /** What to do about a failure is the caller's business. */
  add(load: Promise<unknown>): void {
    const end = (succeeded: boolean) => () => {
      this.running.delete(ended);
      return succeeded;
    };
    const ended: Promise<boolean> = load.then(end(true), end(false));
    this.running.add(ended);
  }

  /** Starts a load after those before it, so that the last one decides what the form shows. */
  inTurn(start: () => Promise<void>): Promise<void> {
    const load = Promise.all(this.running).then(start);
    this.add(load);
    return load;
  }

  /** Waits until none is left. False when one that it waited for has failed; those before don't count. */
  async succeed(): Promise<boolean> {
    while (this.running.size) if ((await Promise.all(this.running)).includes(false)) return false;
    return true;
  }
}
