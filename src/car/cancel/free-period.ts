import { type Time } from '@shared/dates';
import { clockText, since } from '../core/times';

/** Cancelling is free for these milliseconds after a driver has accepted the order. */
const freeTime = 180_000;

export class FreePeriod {
  /** The remaining time as "mm:ss". Empty in the first second. */
  freeTimeMS = '';
  private waitTime = 0;
  private timer?: ReturnType<typeof setInterval>;

  get isFree(): boolean {
    return this.waitTime < freeTime;
  }

  /** `striveTime` is when a driver accepted the order. If it is unknown, cancelling stays free. */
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
