export interface Step {
  readonly due: number;
  readonly run: () => void;
}

/**
 * Does what other people would do some seconds later: an airline issues a ticket, a driver arrives. Tests can stop
 * it and move it on.
 */
export class Clock {
  /** The earliest first. */
  private steps: Step[] = [];
  private timer?: NodeJS.Timeout;
  /** How far it is ahead of the real time. */
  private lead = 0;
  private standsAt?: number;

  /** In milliseconds, for measuring how long something has gone on. Dates that the app gets are real ones. */
  now(): number {
    return this.standsAt ?? Date.now() + this.lead;
  }

  /** Plans a step; the result calls it off. A step reads its records anew: they may have changed meanwhile. */
  after(seconds: number, run: () => void): () => void {
    const step = { due: this.now() + seconds * 1000, run };
    this.steps = [...this.steps, step].sort((a, b) => a.due - b.due);
    this.wind();
    return () => {
      this.steps = this.steps.filter((each) => each !== step);
    };
  }

  /** From now on nothing happens by itself. */
  stop(): void {
    this.standsAt = this.now();
    this.wind();
  }

  /** Goes on from where it stands. */
  start(): void {
    this.lead = this.now() - Date.now();
    this.standsAt = undefined;
    this.wind();
  }

  /** Does at once what the next seconds would bring, also the steps that those steps plan. */
  advance(seconds: number): void {
    const wasRunning = this.standsAt === undefined;
    const end = this.now() + seconds * 1000;
    while (this.steps[0]?.due <= end) {
      const { due, run } = this.steps.shift()!;
      this.standsAt = due;
      try {
        run();
      } catch (error) {
        console.error('A step of the clock failed:', error);
      }
    }
    this.standsAt = end;
    if (wasRunning) this.start();
  }

  /** The steps that are still to come. */
  get planned(): readonly Step[] {
    return [...this.steps];
  }

  /** Forgets all steps but the given ones, and runs with the real time again. */
  reset(steps: readonly Step[] = []): void {
    this.steps = [...steps];
    this.lead = 0;
    this.standsAt = undefined;
    this.wind();
  }

  private wind(): void {
    clearTimeout(this.timer);
    if (this.standsAt !== undefined || !this.steps.length) return;
    const wait = Math.min(this.steps[0].due - this.now(), longestTimeout);
    this.timer = setTimeout(() => this.advance(0), wait).unref();
  }
}

/** A timer that is set for longer fires at once. */
const longestTimeout = 2 ** 31 - 1;
