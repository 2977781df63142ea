/**
 * The requests that run while the user already fills in a form. The form is only submitted after all of them have
 * ended, so each request needs a timeout (`withTimeout`).
 */
export class RunningLoads {
  /** Each promise resolves with true if its request succeeded. */
  private readonly running = new Set<Promise<boolean>>();

  /** The caller has to show failures. */
  add(load: Promise<unknown>): void {
    const end = (succeeded: boolean) => () => {
      this.running.delete(ended);
      return succeeded;
    };
    const ended: Promise<boolean> = load.then(end(true), end(false));
    this.running.add(ended);
  }

  /** Starts a request after all earlier ones have ended, so the form shows the result of the last request. */
  inTurn(start: () => Promise<void>): Promise<void> {
    const load = Promise.all(this.running).then(start);
    this.add(load);
    return load;
  }

  /** Waits until no request is running. Returns false if a running request fails. Earlier failures are ignored. */
  async succeed(): Promise<boolean> {
    while (this.running.size) if ((await Promise.all(this.running)).includes(false)) return false;
    return true;
  }
}
