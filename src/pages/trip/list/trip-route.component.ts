import { Component, input } from '@angular/core';
import { type Journey, tripCities } from '@pages/trip/blocks';

/** From where a trip goes to which cities: "杭州-北京-广州". */
@Component({
  selector: 'trip-route',
  template: '{{ route }}',
})
export class TripRouteComponent {
  readonly trip = input.required<Journey | null | undefined>();

  private readonly cities = tripCities(this.trip);

  protected get route(): string {
    const cities = this.cities.value;
    // It comes in one piece.
    if (!cities) return '';
    const origin = this.trip()?.deptCity ?? '';
    // Half a route would be taken for the whole.
    if (cities.includes(undefined)) return origin;
    const dash = origin && '-';
    return origin + cities.map((city) => `${dash}${city?.name ?? ''}`).join('');
  }
}
