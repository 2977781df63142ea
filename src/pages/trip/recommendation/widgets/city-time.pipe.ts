import { Pipe, type PipeTransform, inject } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type Time, formatDate } from '@shared/dates';

/** Formats a time in the time zone of a city. */
@Pipe({ name: 'cityTime' })
export class CityTimePipe implements PipeTransform {
  /** `RecommendationService` has already loaded the cities of all offers. */
  private readonly cities = inject(CityService).cityMap;

  transform(time: Time, pattern: string, city: string): string {
    return formatDate(time, pattern, this.cities[city]?.timezone);
  }
}
