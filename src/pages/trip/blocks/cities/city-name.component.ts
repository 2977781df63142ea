/*
 * Shows a city's name from the `cityMap` of `CityService`, after asking the service for the code.
 * While `city.loading` is true the text stays empty, so `otherwise` doesn't flash up before the
 * name.
 */
import { Component, inject, input } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { loadedFor } from '@ui/loaded-for';

@Component({
  selector: 'city-name',
  template: `{{ cities.cityMap[code() ?? '']?.name ?? (city.loading ? '' : otherwise()) }}`,
})
export class CityNameComponent {
  readonly code = input.required<string | null | undefined>();
  /** Shown if the city can't be found. */
  readonly otherwise = input<string | null>();

  protected readonly cities = inject(CityService);
  protected readonly city = loadedFor(this.code, (code) => this.cities.fetchCityMap(code));
}
