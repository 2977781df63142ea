import { type Time, date } from '@shared/dates';

/** How long after its creation a trade can be paid, in milliseconds. */
const validTime = 5 * 60 * 1000;

/** The count-down of the time in which a trade can be paid. */
export class PayWindow {
  /** "4分59秒", from the first tick on; empty once the time is over. */
  timeDownMsg = '';
  isTimeOut = false;
  private timer?: ReturnType<typeof setInterval>;
  private isStopped = false;

  /** Its line has a text, or is about to get one. */
  get hasLine(): boolean {
    return this.timer !== undefined && !this.isTimeOut;
  }

  /**
   * Null means no limit; without any date the time starts now. So it does where the phone's time makes no sense of the
   * date: whether a trade is over is then for the pay service to say.
   */
  initTimer(createDate: Time = Date.now()): void {
    const start = date(createDate).valueOf();
    if (this.isStopped || Number.isNaN(start)) return;
    clearInterval(this.timer);
    const now = Date.now();
    const isSound = start <= now && now < start + validTime;
    this.timer = setInterval(() => this.tick((isSound ? start : now) + validTime), 1000);
  }

  /** For good, also before it has started. The text stays as it is. */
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
