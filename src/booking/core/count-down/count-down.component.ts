import { Component, type OnDestroy, type OnInit, booleanAttribute, input, output } from '@angular/core';
import { type Time, date } from '@shared/dates';

/**
 * Shows the remaining time as "04:05". If `times` is invalid or already over at the start, the component shows nothing
 * and never emits `expiredTime`.
 */
@Component({
  selector: 'count-down',
  template: '{{ inBrackets() && timeDownMsg ? `(${timeDownMsg})` : timeDownMsg }}',
  host: { class: 'cf-number', role: 'timer' },
})
export class CountDownComponent<End extends Time> implements OnInit, OnDestroy {
  /** The end of the countdown. Later changes are ignored. */
  readonly times = input<End>();
  readonly inBrackets = input(false, { transform: booleanAttribute });
  readonly expiredTime = output<End>();

  protected timeDownMsg = '';
  private timer?: ReturnType<typeof setInterval>;

  ngOnInit(): void {
    const end = date(this.times());
    // The server still offers the payment. If the time is over by the phone's clock, this clock is wrong, so no
    // countdown is possible.
    if (!end.isValid() || !this.show(end.valueOf())) return;
    this.timer = setInterval(() => this.tick(end.valueOf()), 1000);
  }

  ngOnDestroy(): void {
    clearInterval(this.timer);
  }

  private tick(endTime: number): void {
    if (this.show(endTime)) return;
    clearInterval(this.timer);
    this.expiredTime.emit(this.times() as End);
  }

  private show(endTime: number): boolean {
    const left = (endTime - Date.now()) / 1000;
    if (left <= 0) return false;
    this.timeDownMsg = [left / 60, left % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
    return true;
  }
}
