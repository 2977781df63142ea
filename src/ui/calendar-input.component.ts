import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { type Time, formatDate } from '@shared/dates';

/**
 * A tap emits `dateEmit`. Then the page opens a calendar, and writes the chosen day into `date`: `<ant-calendar-input
 * [date]="leaveDate" (dateEmit)="openDate($event)" />`
 */
@Component({
  selector: 'ant-calendar-input',
  template: `
    <span class="cf-cut" [class.off]="readonly()" [class.none]="!text()">{{ text() || datePlaceholder() }}</span>
    @if (!readonly()) {
      <i class="icon-drop-right"></i>
    }
    <button
      type="button"
      [attr.aria-label]="name()"
      [attr.aria-disabled]="readonly()"
      (click)="openCalendar()"
    ></button>
  `,
  styleUrl: './calendar-input.component.scss',
})
export class AntCalendarInputComponent {
  readonly date = input<Time>();
  /** Screen readers read this label before the date. */
  readonly label = input('');
  readonly datePlaceholder = input('');
  /** A pattern such as "MM月dd日". In contrast to `dates.ts`, the letters for years and days are lowercase. */
  readonly format = input('yyyy-MM-dd');
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly dateEmit = output<true>();

  protected readonly text = computed(() => localDate(this.date(), this.format() || this.datePlaceholder()));
  protected readonly name = computed(() => {
    const shown = this.text() || this.datePlaceholder() || '选择日期';
    return shown.startsWith(this.label()) ? shown : `${this.label()} ${shown}`;
  });

  openCalendar(): void {
    if (!this.readonly()) this.dateEmit.emit(true);
  }
}

/** Formats a date in the app's time zone with a pattern such as "yyyy-MM-dd HH:mm". Empty if there is no date. */
export function localDate(time: Time, pattern: string): string {
  return formatDate(
    time,
    pattern.replace(/[yd]/g, (letter) => letter.toUpperCase()),
  );
}
