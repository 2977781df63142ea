/**
 * Stands in for the button that asks for an SMS code, for 90 seconds by the clock: late ticks and a phone
 * that slept do not stretch it.
 */
export class SmsCountdown {
  /** Whether the seconds show in place of the button. */
  showCount = false;
  /** The whole seconds left. */
  beginNum = 0;

  private end = 0;
  private timer?: ReturnType<typeof setInterval>;

  /** Call it once the server has sent the code. */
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
