import { type Time, date } from '@shared/dates';

/** How long after its creation a trade can be paid, in milliseconds. */
const validTime = 5 * 60 * 1000;

/** The count-down of the time in which a trade can be paid. */
export class PayWindow {
  /** "4分59秒", from the first tick on; empty once the time is over. */
  timeDownMsg = '';
  isTimeOut = false;
  /** The trade is there by then, however late its date can be had. */
  private readonly opened = Date.now();
  private timer?: ReturnType<typeof setInterval>;
  private isStopped = false;

  /** Its line has a text, or is about to get one. */
  get hasLine(): boolean {
    return this.timer !== undefined && !this.isTimeOut;
  }

  /**
   * Null means no limit; without any date the time starts now. Where the phone's time made no sense of the date even
   * as the page opened, it starts then: whether a trade is over is for the pay service to say.
   */
  initTimer(createDate: Time = Date.now()): void {
    const start = date(createDate).valueOf();
    if (this.isStopped || Number.isNaN(start)) return;
    clearInterval(this.timer);
    const { opened } = this;
    const isSound = start <= Date.now() && opened < start + validTime;
    this.timer = setInterval(() => this.tick((isSound ? start : opened) + validTime), 1000);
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
