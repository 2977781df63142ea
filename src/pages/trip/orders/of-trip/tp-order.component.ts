import { Component, input } from '@angular/core';
import { type BookingOrderSummary } from '@app/packages/entry-services';
import { type Journey, TripDaysPipe, tripCities } from '@pages/trip/blocks';
import { routeOf } from './order-lines';

/** The route and the days of a trip. */
@Component({
  selector: 'app-tp-order',
  imports: [TripDaysPipe],
  template: `
    @if (tripPlan(); as plan) {
      <section class="cf-card padded">
        <h2>{{ routeOf(plan, cityList.value) }}</h2>
        <small class="cf-soft cf-number">
          {{ cityList.value | tripDays: plan : 'YYYY-MM-DD' : '至' }}
        </small>
      </section>
    }
  `,
})
export class TpOrderComponent {
  readonly tripPlan = input.required<(Journey & { arrivalCity?: string | null }) | null | undefined>();
  // Nothing in the app uses this yet.
  /** Accepted for callers that pass the orders, but not used. */
  readonly tripPlanOrders = input<readonly BookingOrderSummary[]>();

  protected readonly cityList = tripCities(this.tripPlan);
  protected readonly routeOf = routeOf;
}
