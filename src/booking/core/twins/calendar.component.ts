// Nothing in the app uses this yet.
import { Component, model } from '@angular/core';
import { type Time, date, now } from '@shared/dates';
import { DateField } from '@ui/date-field/date-field';

/**
 * A field for a date and time. Set both `min` and `max`, because a missing limit becomes the current time in the
 * phone's own picker.
 */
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
