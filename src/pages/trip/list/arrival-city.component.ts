import { Component, input } from '@angular/core';
import { type Journey, tripCities } from '@pages/trip/blocks';

/** The cities that a trip goes to, after that of its departure: "杭州-北京-广州". */
@Component({
  selector: 'arrival-city',
  template: '{{ route }}',
})
export class ArrivalCityComponent {
  readonly tripPlan = input.required<Journey | null | undefined>();

  private readonly cities = tripCities(this.tripPlan);

  protected get route(): string {
    const cities = this.cities.value;
    // It comes in one piece.
    if (!cities) return '';
    const origin = this.tripPlan()?.deptCity ?? '';
    // Half a route would be taken for the whole.
    if (cities.includes(undefined)) return origin;
    const dash = origin && '-';
    return origin + cities.map((city) => `${dash}${city?.name ?? ''}`).join('');
  }
}
