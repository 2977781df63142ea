import { Component, input } from '@angular/core';
import { type Journey, tripCities } from '@pages/trip/blocks';

/** The cities that a trip goes to, to stand right after its city of departure: "-北京-广州". */
@Component({
  selector: 'arrival-city',
  template: '{{ names }}',
})
export class ArrivalCityComponent {
  readonly tripPlan = input.required<Journey | null | undefined>();

  private readonly cities = tripCities(this.tripPlan);

  protected get names(): string {
    const cityList = this.cities.value ?? [];
    // Half a route would be taken for the whole.
    if (cityList.includes(undefined)) return '';
    const dash = this.tripPlan()?.deptCity ? '-' : '';
    return cityList.map((city) => `${dash}${city?.name ?? ''}`).join('');
  }
}
