import { Component, input } from '@angular/core';
import { type Journey, tripCities } from '@pages/trip/blocks';

/** Shows the cities of a trip, beginning with the city where it starts: "杭州-北京-广州". */
@Component({
  selector: 'arrival-city',
  template: '{{ route }}',
})
export class ArrivalCityComponent {
  readonly tripPlan = input.required<Journey | null | undefined>();

  private readonly cities = tripCities(this.tripPlan);

  protected get route(): string {
    const cities = this.cities.value;
    // The text appears only when all cities are loaded.
    if (!cities) return '';
    const origin = this.tripPlan()?.deptCity ?? '';
    // One city couldn't be loaded. The user would take the incomplete route for the whole one, so show only its start.
    if (cities.includes(undefined)) return origin;
    const dash = origin && '-';
    return origin + cities.map((city) => `${dash}${city?.name ?? ''}`).join('');
  }
}
