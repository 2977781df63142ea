import { Component, DestroyRef, inject, input, viewChild } from '@angular/core';
import { tripDetailChanged } from '@app/services/trip-topics';
import { type TripPlan } from '@models/trip/trip-plan';
import { TaHeaderComponent } from '@pages/trip/blocks';
import { EventBus } from '@shared/event-bus';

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

  private readonly header = viewChild(TaHeaderComponent);

  constructor() {
    inject(EventBus).subscribe(tripDetailChanged, () => this.tripInit(), inject(DestroyRef));
  }

  async tripInit(): Promise<void> {
    await this.header()?.taHeadInit();
  }
}
