/*
 * Shows the days of a trip as month and day after a small dot that screen readers skip.
 */
import { Component, input } from '@angular/core';
import { type Journey, TripDaysPipe, tripCities } from './trip-cities';

/** The first and the last day of a trip. */
@Component({
  selector: 'approve-date',
  imports: [TripDaysPipe],
  template: `<small aria-hidden="true">●</small> {{ cities.value | tripDays: tripPlan() : 'MM-DD' : ' - ' }}`,
  styles: 'small { font-size: 0.5em; vertical-align: middle }',
  host: { class: 'cf-number' },
})
export class ApproveDateComponent {
  readonly tripPlan = input.required<Journey>();

  /**
   * Takes the input signal itself, because a required input has no value yet at this point.
   */
  protected readonly cities = tripCities(this.tripPlan);
}
