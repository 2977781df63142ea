import { type Time } from '@shared/dates';
import { clockText, since } from '../core/times';

/** For so many milliseconds after a driver has taken an order, cancelling it costs nothing. */
const freeTime = 180_000;

/** Counts the time for a free cancellation down. */
export class FreePeriod {
  /** What is left, as "mm:ss"; empty before the first second has passed. */
  freeTimeMS = '';
  private waitTime = 0;
  private timer?: ReturnType<typeof setInterval>;

  get isFree(): boolean {
    return this.waitTime < freeTime;
  }

  /** Without a time there is nothing to count, and it stays free. */
  countDownTimer(striveTime: Time): void {
    if (!striveTime) return;
    this.timer = setInterval(() => {
      this.waitTime = since(striveTime);
      this.freeTimeMS = clockText(freeTime - this.waitTime);
      if (!this.isFree) this.stop();
    }, 1000);
  }

  stop(): void {
    clearInterval(this.timer);
  }
}
