export interface Step {
  readonly due: number;
  readonly run: () => void;
}

/** Runs planned steps that stand for other people's work: an airline issues a ticket, a driver arrives. */
export class Clock {
  /** Sorted by `due`. */
  private steps: Step[] = [];
  private timer?: NodeJS.Timeout;
  /** Milliseconds by which this clock is ahead of the real time. */
  private lead = 0;
  private stoppedAt?: number;

  /** The time in milliseconds, which tests can stop or move. Dates in answers to the app need `new Date()`. */
  now(): number {
    return this.stoppedAt ?? Date.now() + this.lead;
  }

  /** The returned function cancels the step. `run` must read records again, because they may have changed. */
  after(seconds: number, run: () => void): () => void {
    const step = { due: this.now() + seconds * 1000, run };
    this.steps = [...this.steps, step].sort((a, b) => a.due - b.due);
    this.schedule();
    return () => {
      this.steps = this.steps.filter((each) => each !== step);
    };
  }

  /** Until `start()`, planned steps only run when `advance()` is called. */
  stop(): void {
    this.stoppedAt = this.now();
    this.schedule();
  }

  /** Continues from the time at which the clock was stopped. */
  start(): void {
    this.lead = this.now() - Date.now();
    this.stoppedAt = undefined;
    this.schedule();
  }

  advance(seconds: number): void {
    const wasRunning = this.stoppedAt === undefined;
    const end = this.now() + seconds * 1000;
    while (this.steps[0]?.due <= end) {
      const { due, run } = this.steps.shift()!;
      this.stoppedAt = due;
      try {
        run();
      } catch (error) {
        console.error('A step of the clock failed:', error);
      }
    }
    this.stoppedAt = end;
    if (wasRunning) this.start();
  }

  get planned(): readonly Step[] {
    return [...this.steps];
  }

  /** Replaces the planned steps, and returns to the real time. */
  reset(steps: readonly Step[] = []): void {
    this.steps = [...steps];
    this.lead = 0;
    this.stoppedAt = undefined;
    this.schedule();
  }

  private schedule(): void {
    clearTimeout(this.timer);
    if (this.stoppedAt !== undefined || !this.steps.length) return;
    const wait = Math.min(this.steps[0].due - this.now(), longestTimeout);
    this.timer = setTimeout(() => this.advance(0), wait).unref();
  }
}

/** In milliseconds. `setTimeout` fires at once if its delay is longer. */
const longestTimeout = 2 ** 31 - 1;
