// Nothing in the app uses this yet.
import { Component, model } from '@angular/core';
import { type Time, date, now } from '@shared/dates';
import { DateField } from '@ui/date-field/date-field';

/** A field for a date and time, empty at first. If `min` or `max` is undefined, the current time is the limit. */
@Component({
  selector: 'calendar',
  templateUrl: '../../../ui/date-field/date-field.html',
  styleUrl: '../../../ui/date-field/date-field.scss',
})
export class CalendarComponent extends DateField {
  readonly date = model<Time>();

  protected nativeBound(time: Time): string {
    const bound = date(time);
    return (bound.isValid() ? bound : now()).toISOString();
  }
}
