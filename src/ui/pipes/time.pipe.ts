import { Pipe, type PipeTransform } from '@angular/core';
import { type Time, formatDate } from '@shared/dates';

/** A moment on the app's clock, by a pattern such as "MM月DD日 HH:mm"; empty when there is none. */
@Pipe({ name: 'time' })
export class TimePipe implements PipeTransform {
  transform(time: Time, pattern: string): string {
    return formatDate(time, pattern);
  }
}
