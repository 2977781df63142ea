import { Component, input } from '@angular/core';
import { type Journey, tripCities } from '@pages/trip/blocks';

/** The route of a trip, such as "杭州-北京-广州". */
@Component({
  selector: 'arrival-city',
  template: '{{ route }}',
})
export class ArrivalCityComponent {
  readonly tripPlan = input.required<Journey | null | undefined>();

  private readonly cities = tripCities(this.tripPlan);

  protected get route(): string {
    const cities = this.cities.value;
    if (!cities) return '';
    const origin = this.tripPlan()?.deptCity ?? '';
    // Without the city that couldn't be loaded, the route would still look complete.
    if (cities.includes(undefined)) return origin;
    const dash = origin && '-';
    return origin + cities.map((city) => `${dash}${city?.name ?? ''}`).join('');
  }
}
