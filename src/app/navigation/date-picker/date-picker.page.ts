import {
  type AfterViewInit,
  ChangeDetectorRef,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  viewChild,
  viewChildren,
} from '@angular/core';
import { type Dayjs, type Time, date, formatDate, now, weekday } from '@shared/dates';
import { ModalRef } from '../overlays';
import { pageParams } from '../page';
import { datePickerPage } from './date-picker.service';
import { type Month, dayKey, monthsBetween } from './months';
import { WheelComponent } from './wheel.component';
import { type Wheel, wheelsFor } from './wheels';

/** Months shown before and after the chosen one until the user asks for more. */
const MONTHS_AROUND = 12;
/** For each key, the day to which it moves the focus. */
const STEPS: Record<string, (day: Dayjs) => Dayjs> = {
  ArrowLeft: (day) => day.subtract(1, 'day'),
  ArrowRight: (day) => day.add(1, 'day'),
  ArrowUp: (day) => day.subtract(7, 'day'),
  ArrowDown: (day) => day.add(7, 'day'),
  Home: (day) => day.subtract(day.day(), 'day'),
  End: (day) => day.add(6 - day.day(), 'day'),
  PageUp: (day) => day.subtract(1, 'month'),
  PageDown: (day) => day.add(1, 'month'),
};

@Component({
  imports: [WheelComponent],
  templateUrl: './date-picker.page.html',
  styleUrl: './date-picker.page.scss',
})
export class DatePickerPage implements AfterViewInit {
  protected readonly options = pageParams(datePickerPage);
  protected readonly modal = inject<ModalRef<Date>>(ModalRef);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly life = inject(DestroyRef);
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');

  private readonly min = bound(this.options.min);
  private readonly max = bound(this.options.max);
  protected readonly firstDay = this.min && dayKey(this.min);
  protected readonly lastDay = this.max && dayKey(this.max);
  protected readonly today = dayKey(now());

  protected chosen = this.within(bound(this.options.date) ?? now());
  /** The only day that the Tab key reaches. The arrow keys reach the others. */
  protected reachable = this.day;
  protected wheels: Wheel[] = [];
  private readonly turning = viewChildren(WheelComponent);
  protected months: Month[] = [];
  private from = this.within(this.chosen.subtract(MONTHS_AROUND, 'month'));
  private to = this.within(this.chosen.add(MONTHS_AROUND, 'month'));

  constructor() {
    if (this.options.look !== 'wheel') this.months = monthsBetween(this.from, this.to);
    this.take(this.chosen);
  }

  /**
   * Scrolls to the chosen day once the calendar has a height, and again when the keyboard closes or the phone is
   * turned.
   */
  ngAfterViewInit(): void {
    const scroller = this.scroller()?.nativeElement;
    if (!scroller) return;
    const sight = new ResizeObserver(() => {
      if (!scroller.clientHeight) return;
      sight.disconnect();
      const { style } = scroller.closest('ion-modal')!;
      const height = style.getPropertyValue('--height');
      const show = () => {
        style.setProperty('--height', height);
        const rest = this.showChosen(scroller);
        if (!rest) return;
        style.setProperty('--height', `calc(${height} - ${rest}px)`);
        scroller.scrollTop = scroller.scrollHeight;
      };
      show();
      addEventListener('resize', show);
      this.life.onDestroy(() => removeEventListener('resize', show));
    });
    sight.observe(scroller);
  }

  /**
   * Scrolls to the chosen day, with a whole week at the top. If the calendar ends too early for that, returns by how
   * many pixels the modal must shrink, otherwise 0.
   */
  private showChosen(scroller: HTMLElement): number {
    const chosen = this.dayButton(this.day)!;
    chosen.scrollIntoView({ block: 'center' });
    // A week half hidden by the month's name would look like a gap, so scroll to the beginning of a week.
    const { top, bottom } = scroller.getBoundingClientRect();
    const edge = top + scroller.querySelector('h3')!.offsetHeight;
    const tops = [...scroller.querySelectorAll('[data-day]')].map((day) => day.getBoundingClientRect().top - edge);
    if (scroller.scrollTop + scroller.clientHeight < scroller.scrollHeight - 1) {
      const partly = tops.filter((height) => height < 0).at(-1) ?? 0;
      const own = chosen.getBoundingClientRect();
      const least = Math.min(Math.max(partly, own.bottom - bottom), own.top - edge);
      scroller.scrollTop += tops.find((height) => height >= least) ?? 0;
      return 0;
    }
    // The modal shrinks by the empty space below the last month, plus the visible part of the half-hidden week at the
    // top.
    const room = bottom - scroller.lastElementChild!.getBoundingClientRect().bottom;
    return room + (tops.find((height) => height > -1) ?? 0);
  }

  protected get day(): string {
    return dayKey(this.chosen);
  }

  protected get summary(): string {
    const { options, chosen } = this;
    const year = chosen.year() === now().year() ? '' : 'YYYY年';
    return `${formatDate(chosen, `${year}M月D日`)} ${weekday(chosen)}${options.time ? chosen.format(' HH:mm') : ''}`;
  }

  protected get stay(): [first: string, last: string] {
    const { since, until } = this.options;
    return [since ? dayKey(date(since)) : this.day, until ? dayKey(date(until)) : this.day];
  }

  protected get hasEarlier(): boolean {
    return !this.min || this.min.isBefore(this.from, 'month');
  }

  protected get hasLater(): boolean {
    return !this.max || this.max.isAfter(this.to, 'month');
  }

  protected choose(day: string): void {
    this.take(date(day + this.chosen.format('THH:mm:ss')));
  }

  protected take(moment: Dayjs): void {
    const { look, time } = this.options;
    this.chosen = this.within(moment);
    this.reachable = this.day;
    this.wheels = [
      ...(look === 'wheel' ? wheelsFor(this.chosen, ['year', 'month', 'date'], this.min, this.max) : []),
      ...(time ? wheelsFor(this.chosen, ['hour', 'minute'], this.min, this.max) : []),
    ];
  }

  /**
   * `wheel` is an index, not an object: two wheels can stop at the same time, and the first `turn()` replaces all
   * objects in `wheels`.
   */
  protected turn(wheel: number, number: number): void {
    this.take(this.wheels[wheel].turn(number));
  }

  protected confirm(): void {
    for (const wheel of this.turning()) wheel.settle();
    void this.modal.close(this.chosen.toDate());
  }

  /** Adds months above, without moving the months on screen. */
  protected showEarlier(): void {
    const scroller = this.scroller()!.nativeElement;
    const below = scroller.scrollHeight - scroller.scrollTop;
    const before = this.from;
    this.from = this.within(before.subtract(MONTHS_AROUND, 'month'));
    this.months.unshift(...monthsBetween(this.from, before.subtract(1, 'month')));
    this.changes.detectChanges();
    scroller.scrollTop = scroller.scrollHeight - below;
  }

  protected showLater(): void {
    const before = this.to;
    this.to = this.within(before.add(MONTHS_AROUND, 'month'));
    this.months.push(...monthsBetween(before.add(1, 'month'), this.to));
  }

  protected moveFocus(event: KeyboardEvent): void {
    const from = (event.target as HTMLElement).dataset['day'];
    const step = STEPS[event.key];
    if (!from || !step) return;
    event.preventDefault();
    const day = this.within(step(date(from)));
    if (day.isBefore(this.from, 'month')) this.showEarlier();
    if (day.isAfter(this.to, 'month')) this.showLater();
    this.reachable = dayKey(day);
    this.changes.detectChanges();
    this.dayButton(this.reachable)?.focus();
  }

  private dayButton(day: string): HTMLElement | null | undefined {
    return this.scroller()?.nativeElement.querySelector<HTMLElement>(`[data-day="${day}"]`);
  }

  private within(moment: Dayjs): Dayjs {
    if (this.min?.isAfter(moment)) return this.min;
    return this.max?.isBefore(moment) ? this.max : moment;
  }
}

function bound(time: Time): Dayjs | undefined {
  const moment = date(time);
  return moment.isValid() ? moment : undefined;
}
