import { Component, input } from '@angular/core';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPageType, EPlanStatus } from '@models/trip/trip.enums';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { spentOn } from '../plan-details';
import { type Figure, totalsOf } from './card-rules';

/** The budget of a booked or finished trip against what it has cost. */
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
  /** An `EPageType`. */
  readonly isTripPlanList = input.required<number | string>();
  /** None as long as they are not known. */
  readonly costs = input<readonly Pick<AnyTripDetail, 'type' | 'expenditure'>[]>();

  protected get figures(): Figure[] {
    const { budget, status } = this.trip();
    const isOver = Number(this.isTripPlanList()) === EPageType.INVOICE || status !== EPlanStatus.RESERVED;
    return totalsOf(budget, spentOn(this.costs(), { subsidies: isOver }), isOver);
  }
}
