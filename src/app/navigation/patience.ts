import { patience } from '@shared/patience';
import { type Errand } from '@shared/work';

/**
 * The time for which somebody waits without a sign. It begins anew with every answer, and rests while they have the
 * choice, or do something in another app, such as paying there. Of one tap within another, only the inner one counts.
 */
export class Patience {
  private readonly isOver: Promise<false>;
  private giveUp!: () => void;
  private timer?: ReturnType<typeof setTimeout>;
  private readonly outer: Errand['clock'];

  constructor(private readonly errand: Errand) {
    this.outer = errand.clock;
    this.isOver = new Promise((resolve) => (this.giveUp = () => resolve(false)));
    document.addEventListener('visibilitychange', this.restart);
    errand.clock = this;
    this.outer?.restart();
    this.restart();
  }

  /** Gives what that resolves with, or false when nothing is heard of it for too long. */
  for(isDone: Promise<boolean>): Promise<boolean> {
    return Promise.race([isDone, this.isOver]).finally(() => this.end());
  }

  private end(): void {
    clearTimeout(this.timer);
    document.removeEventListener('visibilitychange', this.restart);
    if (this.errand.clock !== this) return;
    this.errand.clock = this.outer;
    this.outer?.restart();
  }

  readonly restart = () => {
    clearTimeout(this.timer);
    const counts = this.errand.clock === this && !this.errand.pauses && !document.hidden;
    if (counts) this.timer = setTimeout(this.giveUp, patience);
  };
}
