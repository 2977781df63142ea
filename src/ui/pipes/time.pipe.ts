import { Pipe, type PipeTransform } from '@angular/core';
import { type Time, formatDate } from '@shared/dates';

/** Formats a time in the app's time zone, with a pattern such as "MM月DD日 HH:mm". Empty if there is no time. */
@Pipe({ name: 'time' })
export class TimePipe implements PipeTransform {
  transform(time: Time, pattern: string): string {
    return formatDate(time, pattern);
  }
}
