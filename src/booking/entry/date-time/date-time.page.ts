/*
 * Connects the fields of the modal to a `Stay`, which holds the two dates and their limits. Each
 * field opens a calendar within these limits, and the chosen day goes back into the `Stay`.
 * Closing returns both dates if the user confirms, or false.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { type DatePickOptions, DatePicker, ModalRef, type PageHooks, Tap, pageParams } from '@app/navigation';
import { daysBetween, formatDate, weekday } from '@shared/dates';
import { EventBus } from '@shared/event-bus';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { MsgboxService } from '../../core/msgbox.service';
import { dateTimePage } from '../pages';
import { Stay, type StayDates, hotelDetailCancel } from './stay';

/**
 * Lets the user move a hotel stay by a few days. The top of the page that opened this modal stays visible and usable.
 */
@Component({
  selector: 'date-time-page',
  imports: [AntCalendarInputComponent],
  templateUrl: './date-time.page.html',
  styleUrl: './date-time.page.scss',
})
export class DateTimePage implements PageHooks {
  private readonly modal = inject<ModalRef<StayDates | false>>(ModalRef);
  private readonly datePicker = inject(DatePicker);
  private readonly msgbox = inject(MsgboxService);
  private readonly choosing = new Tap();
  /** Closes an open calendar when the modal closes. */
  private readonly leaving = new AbortController();

  protected readonly stay = new Stay(pageParams(dateTimePage));
  protected readonly getWeekDay = weekday;

  constructor() {
    // Closes as if the user had cancelled, so the dates chosen so far are dropped.
    inject(EventBus).subscribe(hotelDetailCancel, () => this.closeModal(false), inject(DestroyRef));
  }

  pageWillLeave(): void {
    this.leaving.abort();
  }

  openStartDate(): void {
    const { stay } = this;
    const calendar = { title: '入住时间', date: stay.startDate, min: stay.startMinDate, until: stay.endDate };
    // This also moves the earliest check-out. The check-out itself stays, so the two dates may
    // conflict until the user changes one of them.
    this.choose(calendar, (day) => stay.checkInOn(day));
  }

  openEndDate(): void {
    const { stay } = this;
    const calendar = { title: '离店时间', date: stay.endDate, min: stay.endMinDate, since: stay.startDate };
    this.choose(calendar, (day) => (stay.endDate = day));
  }

  closeModal(isConfirmed: boolean): void {
    const { startDate, endDate, problem } = this.stay;
    // Only a confirmation is checked. The modal then stays open so that the user can correct the
    // dates, while cancelling works with conflicting dates too.
    if (isConfirmed && problem) this.msgbox.log(problem);
    else void this.modal.close(isConfirmed && { startDate, endDate });
  }

  protected dayOf(date: Date): string {
    return formatDate(date, 'MM月DD日');
  }

  private choose(calendar: DatePickOptions, take: (day: Date) => void): void {
    const max = this.stay.maxDate;
    // Happens if the check-in is on the last day: with a limit of the 15th, the earliest check-out
    // is the 16th, which gives -1. If both are the same day, the calendar opens with that one day.
    if (daysBetween(calendar.min, max) < 0) return this.msgbox.log('没有可选的日期');
    void this.choosing.open(async () => {
      const day = await this.datePicker.pick({ ...calendar, max }, this.leaving.signal);
      // Without a chosen day, the stay keeps its dates.
      if (day) take(day);
    });
  }
}
