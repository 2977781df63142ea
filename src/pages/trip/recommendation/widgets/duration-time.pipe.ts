import { Pipe, type PipeTransform } from '@angular/core';
import { hoursAndMinutes } from '@shared/duration';

/** Shows minutes as "2小时15分". The booking pages have a pipe of the same name for seconds. */
@Pipe({ name: 'durationTime' })
export class DurationTimePipe implements PipeTransform {
  transform<T>(minutes: T): T | string {
    return Number(minutes) > 0 ? hoursAndMinutes(Number(minutes)) : minutes;
  }
}
