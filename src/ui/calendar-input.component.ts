import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { type Time, formatDate } from '@shared/dates';

/**
 * A date that asks its page for a calendar when it is tapped. The page writes the day chosen there back into
 * `date`: `<ant-calendar-input [date]="leaveDate" (dateEmit)="openDate($event)" />`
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
  /** What the date is for, said before it to those who can't see the text beside it. */
  readonly label = input('');
  /** What stands there while there is no date. */
  readonly datePlaceholder = input('');
  /** Such as "MM月dd日": unlike `dates.ts`, years and days are small letters. */
  readonly format = input('yyyy-MM-dd');
  readonly readonly = input(false, { transform: booleanAttribute });
  /** Always true. */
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

/** A date in the app's time, by a pattern such as "yyyy-MM-dd HH:mm"; empty when there is none. */
export function localDate(time: Time, pattern: string): string {
  return formatDate(
    time,
    pattern.replace(/[yd]/g, (letter) => letter.toUpperCase()),
  );
}
