/**
 * Counts down 90 seconds in place of the button that requests an SMS code. Reads the clock, because timers stop while
 * the phone is in standby.
 */
export class SmsCountdown {
  showCount = false;
  /** The whole seconds left. */
  beginNum = 0;

  private end = 0;
  private timer?: ReturnType<typeof setInterval>;

  /** Call this after the server has sent the code. */
  beginCountDown(): void {
    this.end = Date.now() + 90_000;
    this.showCount = true;
    this.count();
    clearInterval(this.timer);
    this.timer = setInterval(() => (this.beginNum > 0 ? this.count() : this.stop()), 1000);
  }

  private count(): void {
    this.beginNum = Math.max(0, Math.trunc((this.end - Date.now()) / 1000));
  }

  protected stop(): void {
    this.showCount = false;
    clearInterval(this.timer);
  }
}
