import { patience } from '@shared/patience';
import { type Errand, restartClocks } from '@shared/work';

/**
 * The timeout of a tap: it ends when no server has answered for 20 seconds. Every answer restarts it. It pauses while
 * the user has to choose something or uses another app, for example to pay. If one tap has started another, only the
 * timeout of the inner tap runs.
 */
export class WaitingTime {
  private readonly isOver: Promise<false>;
  private giveUp!: () => void;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly errand: Errand) {
    this.isOver = new Promise((resolve) => (this.giveUp = () => resolve(false)));
    document.addEventListener('visibilitychange', this.restart);
    errand.clocks.push(this);
    restartClocks(errand);
  }

  /** Resolves with the result of `isDone`, or with false after the timeout. */
  for(isDone: Promise<boolean>): Promise<boolean> {
    return Promise.race([isDone, this.isOver]).finally(() => this.end());
  }

  private end(): void {
    clearTimeout(this.timer);
    document.removeEventListener('visibilitychange', this.restart);
    this.errand.clocks.splice(this.errand.clocks.indexOf(this), 1);
    restartClocks(this.errand);
  }

  readonly restart = () => {
    clearTimeout(this.timer);
    const counts = this.errand.clocks.at(-1) === this && !this.errand.pauses && !document.hidden;
    if (counts) this.timer = setTimeout(this.giveUp, patience);
  };
}
