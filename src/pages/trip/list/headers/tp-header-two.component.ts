import { Component, input } from '@angular/core';
import { type TripPlan } from '@models/trip/trip-plan';
import { TaHeaderComponent } from '@pages/trip/blocks';

/** Gives a trip plan the same header as an approval request. */
@Component({
  selector: 'tp-header-two',
  imports: [TaHeaderComponent],
  template: `
    @if (tripPlan(); as trip) {
      <ta-header [approve]="trip" />
    }
  `,
})
export class TpHeaderTwoComponent {
  readonly tripPlan = input.required<TripPlan | null | undefined>();
}
