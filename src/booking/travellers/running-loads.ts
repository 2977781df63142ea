/**
 * The requests of a form that the user can already use. The form isn't submitted before all of them have ended, so each
 * needs a timeout (`withTimeout`).
 */
export class RunningLoads {
  /** Each promise resolves with true if its request succeeded. */
  private readonly running = new Set<Promise<boolean>>();

  /** Failures aren't shown here. The caller has to do that. */
  add(load: Promise<unknown>): void {
    const end = (succeeded: boolean) => () => {
      this.running.delete(ended);
      return succeeded;
    };
    const ended: Promise<boolean> = load.then(end(true), end(false));
    this.running.add(ended);
  }

  /** Starts a request after all earlier ones, so the last one decides what the form shows. */
  inTurn(start: () => Promise<void>): Promise<void> {
    const load = Promise.all(this.running).then(start);
    this.add(load);
    return load;
  }

  /** Waits until no request is running. Returns false if one of these fails. Earlier failures are ignored. */
  async succeed(): Promise<boolean> {
    while (this.running.size) if ((await Promise.all(this.running)).includes(false)) return false;
    return true;
  }
}
