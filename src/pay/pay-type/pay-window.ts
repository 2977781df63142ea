import { type Time, date } from '@shared/dates';

/** How long after its creation a trade can be paid, in milliseconds. */
const validTime = 5 * 60 * 1000;

export class PaymentCountdown {
  /** The remaining time. Empty in the first second, and when the time is over. */
  timeDownMsg = '';
  isTimeOut = false;
  private readonly opened = Date.now();
  private timer?: ReturnType<typeof setInterval>;
  private isStopped = false;

  /** Whether the page shows the line with the remaining time. */
  get hasLine(): boolean {
    return this.timer !== undefined && !this.isTimeOut;
  }

  /**
   * If `createDate` is null, there is no time limit. If it is in the future, or if the time was over before the page
   * opened, the phone's clock is wrong, so the countdown starts when the page was opened.
   */
  initTimer(createDate: Time = Date.now()): void {
    const start = date(createDate).valueOf();
    if (this.isStopped || Number.isNaN(start)) return;
    clearInterval(this.timer);
    const { opened } = this;
    const isSound = start <= Date.now() && opened < start + validTime;
    this.timer = setInterval(() => this.tick((isSound ? start : opened) + validTime), 1000);
  }

  /** The countdown can't start again. The last remaining time stays on the screen. */
  stop(): void {
    this.isStopped = true;
    clearInterval(this.timer);
  }

  private tick(end: number): void {
    const seconds = (end - Date.now()) / 1000;
    this.isTimeOut = seconds <= 0;
    this.timeDownMsg = this.isTimeOut ? '' : `${Math.floor(seconds / 60)}分${Math.floor(seconds % 60)}秒`;
    if (this.isTimeOut) this.stop();
  }
}
