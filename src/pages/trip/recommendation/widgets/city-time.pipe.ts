import { Pipe, type PipeTransform, inject } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type Time, formatDate } from '@shared/dates';

/** A moment on the clock of a route's city: `{{ journey.departTime | cityTime: 'HH:mm' : journey.fromCity }}`. */
@Pipe({ name: 'cityTime' })
export class CityTimePipe implements PipeTransform {
  /** The service of the recommendations has fetched the cities along with the routes. */
  private readonly cities = inject(CityService).cityMap;

  transform(time: Time, pattern: string, city: string): string {
    return formatDate(time, pattern, this.cities[city]?.timezone);
  }
}
