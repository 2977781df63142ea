import { Pipe, type PipeTransform } from '@angular/core';
import { type Time, weekday } from '@shared/dates';
import { hoursAndMinutes } from '@shared/duration';

/** Formats seconds as "2小时30分". NaN, the distance between unknown times, becomes an empty text. */
@Pipe({ name: 'durationTime' })
export class DurationTimePipe implements PipeTransform {
  transform<T>(seconds: T): T | string {
    if (Number(seconds) > 0) return hoursAndMinutes(Number(seconds) / 60);
    return Number.isNaN(seconds) ? '' : seconds;
  }
}

/** In the app's time zone, from "周日" to "周六". */
@Pipe({ name: 'weekday' })
export class WeekdayPipe implements PipeTransform {
  transform(time: Time): Time {
    return time && weekday(time);
  }
}
