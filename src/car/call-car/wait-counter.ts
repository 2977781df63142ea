import { type Time } from '@shared/dates';
import { clockText, since } from '../core/times';

export class WaitCounter {
  /** In seconds. 0 while the counter is stopped. */
  currentWaitTime = 0;
  /** `currentWaitTime` as "mm:ss". Empty while the counter is stopped, and in its first second. */
  times = '';
  private callTime: Time;
  private callTimeInterval?: ReturnType<typeof setInterval>;

  /** Starts the counter. A running counter continues from `callTime`. */
  waitTime(callTime: Time): void {
    this.callTime = callTime;
    this.callTimeInterval ??= setInterval(() => {
      const waited = since(this.callTime);
      this.currentWaitTime = waited / 1000;
      this.times = clockText(waited);
    }, 1000);
  }

  clearTimer(): void {
    clearInterval(this.callTimeInterval);
    this.callTimeInterval = undefined;
    this.currentWaitTime = 0;
    this.times = '';
  }
}
