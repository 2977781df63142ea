import { Component, input } from '@angular/core';
import { type TripPlan } from '@models/trip/trip-plan';
import { TaHeaderComponent } from '@pages/trip/blocks';

/** Names who pays for a plan and opens the list of its travellers, as the header of a request does. */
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
