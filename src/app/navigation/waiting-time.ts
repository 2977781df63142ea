import { patience } from '@shared/patience';
import { type Errand, restartClocks } from '@shared/work';

/**
 * The time for which somebody waits without a sign. It begins anew with every answer, and rests while they have the
 * choice, or do something in another app, such as paying there. Of one tap within another, only the inner one counts.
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

  /** Gives what `isDone` resolves with, or false when nothing is heard of it for too long. */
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
