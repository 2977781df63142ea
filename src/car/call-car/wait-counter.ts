import { type Time } from '@shared/dates';
import { clockText, since } from '../core/times';

/** Counts how long the passenger has been waiting, a second at a time. */
export class WaitCounter {
  /** In seconds; 0 while it stands. */
  currentWaitTime = 0;
  /** `currentWaitTime` as "mm:ss"; empty while the counter stands, and before its first tick. */
  times = '';
  private callTime: Time;
  private callTimeInterval?: ReturnType<typeof setInterval>;

  /** A counter that runs already goes on, from the new start at its next tick. */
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
