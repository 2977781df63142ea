/*
 * Shows the figures from `totalsOf` for one trip, with `--` for an amount that isn't known. They
 * are computed anew on each read, so a plan that changes in place doesn't leave old numbers
 * behind.
 */
import { Component, input } from '@angular/core';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { isSettled, spentOn } from '../plan-details';
import { type Figure, totalsOf } from './card-rules';

/** Compares the budget of a booked or finished trip with its cost. */
@Component({
  selector: 'tp-list-complete',
  imports: [MoneyPipe],
  template: `
    <dl class="cf-figures">
      @for (figure of figures; track $index) {
        <div>
          <dt>{{ figure.label }}</dt>
          <dd [class]="figure.tone">{{ figure.amount === undefined ? '--' : (figure.amount | money) }}</dd>
        </div>
      }
    </dl>
  `,
})
export class TpListCompleteComponent {
  readonly trip = input.required<TripPlan>();
  /** An `EPageType`: whether the page is about bookings or invoices. */
  readonly isTripPlanList = input.required<number | string>();
  readonly costs = input<readonly Pick<AnyTripDetail, 'type' | 'expenditure'>[]>();

  protected get figures(): Figure[] {
    // One flag decides three things: whether subsidies count as spent, whether the costs are
    // labelled as actual, and whether the difference gets an amount.
    const isOver = isSettled(this.trip(), Number(this.isTripPlanList()));
    return totalsOf(this.trip().budget, spentOn(this.costs(), { subsidies: isOver }), isOver);
  }
}
