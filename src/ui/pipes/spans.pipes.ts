import { Pipe, type PipeTransform } from '@angular/core';
import { type Time, weekday } from '@shared/dates';
import { hoursAndMinutes } from '@shared/duration';

/** Seconds as "2小时30分", and nothing between times that are not known. What else is no number above 0 stays as it is. */
@Pipe({ name: 'durationTime' })
export class DurationTimePipe implements PipeTransform {
  transform<T>(seconds: T): T | string {
    if (Number(seconds) > 0) return hoursAndMinutes(Number(seconds) / 60);
    return Number.isNaN(seconds) ? '' : seconds;
  }
}

/** "周日" to "周六", by the app's calendar. */
@Pipe({ name: 'weekday' })
export class WeekdayPipe implements PipeTransform {
  transform(time: Time): Time {
    return time && weekday(time);
  }
}
