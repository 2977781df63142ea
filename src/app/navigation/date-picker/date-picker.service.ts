import { Injectable, inject } from '@angular/core';
import { type Time } from '@shared/dates';
import { Overlays } from '../overlays';
import { page } from '../page';

export interface DatePickOptions {
  title?: string;
  /** The initial choice. Default: now. */
  date?: Time;
  min?: Time;
  max?: Time;
  /** Whether the user also chooses the time of day. Otherwise, the result has the time of `date`. */
  time?: boolean;
  /** `calendar` is for days near today, `wheel` for days long ago, such as a date of birth. */
  look?: 'calendar' | 'wheel';
  /**
   * If the user chooses the last day of a stay, `since` is its first day. If they choose the first day, `until` is its
   * last day. The days between are marked.
   */
  since?: Time;
  until?: Time;
  doneText?: string;
  cancelText?: string;
}

export const datePickerPage = page<DatePickOptions, Date>('DatePickerPage', () =>
  import('./date-picker.page').then((m) => m.DatePickerPage),
);

@Injectable({ providedIn: 'root' })
export class DatePicker {
  private readonly overlays = inject(Overlays);

  /** Undefined if the user cancels, or if `calledOff` closes the dialog. */
  async pick(options: DatePickOptions, calledOff?: AbortSignal): Promise<Date | undefined> {
    // The heights grow with the text size. At the default size, they are 350px and 420px.
    const wanted = options.look === 'wheel' ? '21.875rem' : `max(${options.time ? 88 : 76}%, 26.25rem)`;
    const height = `min(${wanted}, 100%)`;
    const sheet = this.overlays.modal(datePickerPage, options, { cover: 'sheet', height });
    calledOff?.addEventListener('abort', () => void sheet.close(), { once: true });
    return (await sheet.closed).data;
  }
}
