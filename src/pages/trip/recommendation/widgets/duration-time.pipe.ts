import { Pipe, type PipeTransform } from '@angular/core';
import { hoursAndMinutes } from '@shared/duration';

/** Minutes as "2小时15分"; its twin in the booking package takes seconds. What is no number above 0 stays as it is. */
@Pipe({ name: 'durationTime' })
export class DurationTimePipe implements PipeTransform {
  transform<T>(minutes: T): T | string {
    return Number(minutes) > 0 ? hoursAndMinutes(Number(minutes)) : minutes;
  }
}
