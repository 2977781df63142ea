// Nothing in the app uses this yet.
import { Component, model } from '@angular/core';
import { type Time, date, now } from '@shared/dates';
import { DateField } from '@ui/date-field/date-field';

/** The field starts with the current time. */
@Component({
  selector: 'calendar',
  templateUrl: '../../ui/date-field/date-field.html',
  styleUrl: '../../ui/date-field/date-field.scss',
})
export class CalendarComponent extends DateField {
  readonly date = model<Time>(now().format());

  protected nativeBound(time: Time): string | undefined {
    const moment = date(time);
    return moment.isValid() ? moment.subtract(8, 'hour').toISOString() : undefined;
  }
}
