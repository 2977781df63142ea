import { answerTimeout } from '@shared/timeouts';
import { type WorkContext, restartTimers } from '@shared/work';

/**
 * The timeout of a `Tap` or of a page that is being opened: 20 seconds without an answer from any server. It pauses
 * while the user has to choose something or uses another app, for example to pay. If the task of a `Tap` runs a second
 * `Tap`, only the second timeout counts.
 */
export class WaitingTime {
  private readonly isOver: Promise<false>;
  private giveUp!: () => void;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly context: WorkContext) {
    this.isOver = new Promise((resolve) => (this.giveUp = () => resolve(false)));
    document.addEventListener('visibilitychange', this.restart);
    context.timers.push(this);
    restartTimers(context);
  }

  /** Resolves with the result of `isDone`, or with false after the timeout. */
  for(isDone: Promise<boolean>): Promise<boolean> {
    return Promise.race([isDone, this.isOver]).finally(() => this.end());
  }

  private end(): void {
    clearTimeout(this.timer);
    document.removeEventListener('visibilitychange', this.restart);
    this.context.timers.splice(this.context.timers.indexOf(this), 1);
    restartTimers(this.context);
  }

  readonly restart = () => {
    clearTimeout(this.timer);
    const counts = this.context.timers.at(-1) === this && !this.context.pauses && !document.hidden;
    if (counts) this.timer = setTimeout(this.giveUp, answerTimeout);
  };
}
