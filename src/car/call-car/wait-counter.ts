import { type Time } from '@shared/dates';
import { clockText, since } from '../core/times';

export class WaitCounter {
  /** In seconds. 0 while the counter is stopped. */
  currentWaitTime = 0;
  /** `currentWaitTime` as "mm:ss". Empty while the counter is stopped. */
  times = '';
  private callTime: Time;
  private callTimeInterval?: ReturnType<typeof setInterval>;

  /** Starts the counter. A running counter continues from `callTime`. */
  waitTime(callTime: Time): void {
    this.callTime = callTime;
    this.count();
    this.callTimeInterval ??= setInterval(() => this.count(), 1000);
  }

  clearTimer(): void {
    clearInterval(this.callTimeInterval);
    this.callTimeInterval = undefined;
    this.currentWaitTime = 0;
    this.times = '';
  }

  private count(): void {
    const waited = since(this.callTime);
    this.currentWaitTime = waited / 1000;
    this.times = clockText(waited);
  }
}
