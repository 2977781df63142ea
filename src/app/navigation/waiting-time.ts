import { answerTimeout } from '@shared/timeouts';
import { type WorkContext, restartTimers } from '@shared/work';

/**
 * The timeout of a tap: it ends when no server has answered for 20 seconds. Every answer restarts it. It pauses while
 * the user has to choose something or uses another app, for example to pay. If one tap has started another, only the
 * timeout of the inner tap runs.
 */
export class WaitingTime {
  private readonly isOver: Promise<false>;
  private giveUp!: () => void;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly errand: WorkContext) {
    this.isOver = new Promise((resolve) => (this.giveUp = () => resolve(false)));
    document.addEventListener('visibilitychange', this.restart);
    errand.timers.push(this);
    restartTimers(errand);
  }

  /** Resolves with the result of `isDone`, or with false after the timeout. */
  for(isDone: Promise<boolean>): Promise<boolean> {
    return Promise.race([isDone, this.isOver]).finally(() => this.end());
  }

  private end(): void {
    clearTimeout(this.timer);
    document.removeEventListener('visibilitychange', this.restart);
    this.errand.timers.splice(this.errand.timers.indexOf(this), 1);
    restartTimers(this.errand);
  }

  readonly restart = () => {
    clearTimeout(this.timer);
    const counts = this.errand.timers.at(-1) === this && !this.errand.pauses && !document.hidden;
    if (counts) this.timer = setTimeout(this.giveUp, answerTimeout);
  };
}
