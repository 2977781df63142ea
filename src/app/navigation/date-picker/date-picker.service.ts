import { Injectable, inject } from '@angular/core';
import { type Time } from '@shared/dates';
import { Overlays } from '../overlays';
import { page } from '../page';

export interface DatePickOptions {
  title?: string;
  /** What is chosen at first; now, when there is nothing. */
  date?: Time;
  /** The earliest and the latest choice. */
  min?: Time;
  max?: Time;
  /** Asks for the time of day too. Without it, the time of `date` stays. */
  time?: boolean;
  /**
   * `calendar` shows months, for days around today; `wheel` turns years, months and days, for days far from
   * it, such as a date of birth.
   */
  look?: 'calendar' | 'wheel';
  /** The first day of a stay whose last day is being chosen, or the other way round: the days between are marked. */
  since?: Time;
  until?: Time;
  doneText?: string;
  cancelText?: string;
}

export const datePickerPage = page<DatePickOptions, Date>('DatePickerPage', () =>
  import('./date-picker.page').then((m) => m.DatePickerPage),
);

/** Lets the user choose a day, or a day and a time, by the app's clock. */
@Injectable({ providedIn: 'root' })
export class DatePicker {
  private readonly overlays = inject(Overlays);

  /** Resolves with nothing when the user gives it up, or when `calledOff` closes it. */
  async pick(options: DatePickOptions, calledOff?: AbortSignal): Promise<Date | undefined> {
    // In `rem`, for large text: 350px and 420px at the usual size.
    const wanted = options.look === 'wheel' ? '21.875rem' : `max(${options.time ? 88 : 76}%, 26.25rem)`;
    const height = `min(${wanted}, 100%)`;
    const sheet = this.overlays.modal(datePickerPage, options, { cover: 'sheet', height });
    calledOff?.addEventListener('abort', () => void sheet.close(), { once: true });
    return (await sheet.closed).data;
  }
}
