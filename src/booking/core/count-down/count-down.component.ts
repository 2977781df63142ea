import { Component, type OnDestroy, type OnInit, booleanAttribute, input, output } from '@angular/core';
import { type Time, date } from '@shared/dates';

/**
 * The minutes and seconds that are left, as "04:05". Without a readable end, or with one that is over from the start, it
 * shows nothing and never reports.
 */
@Component({
  selector: 'count-down',
  template: '{{ inBrackets() && timeDownMsg ? `(${timeDownMsg})` : timeDownMsg }}',
  host: { class: 'cf-number', role: 'timer' },
})
export class CountDownComponent<End extends Time> implements OnInit, OnDestroy {
  /** The end. It is read once, at the start. */
  readonly times = input<End>();
  readonly inBrackets = input(false, { transform: booleanAttribute });
  /** Hands `times` back when it is reached. */
  readonly expiredTime = output<End>();

  protected timeDownMsg = '';
  private timer?: ReturnType<typeof setInterval>;

  ngOnInit(): void {
    const end = date(this.times());
    // What a server still offers to pay is not over, whatever this phone's time says: then it can't count.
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

  /** Whether any time is left. */
  private show(endTime: number): boolean {
    const left = (endTime - Date.now()) / 1000;
    if (left <= 0) return false;
    this.timeDownMsg = [left / 60, left % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
    return true;
  }
}
