/*
 * Opens the city picker and the calendar for the fields of a search form, and stores the answers
 * in it. The form decides which days are shown and which range the calendar allows. If a picker
 * closes without an answer, the form stays as it was.
 */
import { Component, inject, input } from '@angular/core';
import { DatePicker, Overlays, Tap } from '@app/navigation';
import { formatDate, weekday } from '@shared/dates';
import { selectCityPage } from '../pages';
import { type CityField, type DayField, type SearchForm } from './search-form';

const journeyDays = [{ field: 'date', label: '出发日期' }] as const;
const stayDays = [
  { field: 'inDate', label: '入住' },
  { field: 'outDate', label: '离店' },
] as const;

/** The fields for the cities and days of a search. They write directly into the page's `form`. */
@Component({
  selector: 'plane-type',
  templateUrl: './plane-type.component.html',
})
export class PlaneTypeComponent {
  /**
   * The page replaces the whole form when the booking kind changes, so read this input at the time
   * of use.
   */
  readonly form = input.required<SearchForm>();

  protected readonly weekday = weekday;
  private readonly overlays = inject(Overlays);
  private readonly datePicker = inject(DatePicker);
  private readonly choosing = new Tap();

  protected get days(): readonly { field: DayField; label: string }[] {
    return this.form().isHotel ? stayDays : journeyDays;
  }

  protected dayOf(field: DayField): string {
    return formatDate(this.form().search[field], 'MM月DD日') || '选择日期';
  }

  protected trafficFilter(field: CityField): void {
    const title = field === 'departCity' ? '出发地选择' : '目的地选择';
    void this.choosing.open(async () => {
      const { data: place } = await this.overlays.modal(selectCityPage, { title }).closed;
      if (place) this.form().setCity(field, place);
    });
  }

  protected changeDate(field: DayField, title: string): void {
    // Kept for the whole choice, so the picked day goes to the same form that the calendar's range
    // came from.
    const form = this.form();
    const { inDate, outDate } = form.search;
    // Tells the calendar the other end of a stay: `inDate` gets the check-out day as `until`, and
    // `outDate` gets the check-in day as `since`. A journey has one day, so `date` adds nothing.
    const otherEnd = { inDate: { until: outDate }, outDate: { since: inDate }, date: {} }[field];
    const calendar = { title, date: form.search[field], ...form.rangeOf(field), ...otherEnd };
    void this.choosing.open(async () => {
      const day = await this.datePicker.pick({ ...calendar, cancelText: '取消', doneText: '确定' });
      if (day) form.search[field] = formatDate(day, 'YYYY-MM-DD');
    });
  }
}
