/*
 * Shows the budget of a plan beside its cost and the difference between them. The items come from
 * `planDetails`, and `isOver` selects both the label of the cost and whether allowances count.
 * Until the items are loaded, the cost is undefined and the template shows dashes.
 */
import { Component, input } from '@angular/core';
import { type TripPlan } from '@models/trip/trip-plan';
import { type EPageType } from '@models/trip/trip.enums';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { isSettled, planDetails, spentOn } from '../plan-details';

/** Compares the budget of a trip plan with the amount that was booked or spent. */
@Component({
  selector: 'tp-header',
  imports: [MoneyPipe],
  template: `
    @if (tripPlan(); as trip) {
      @let spent = totalPrice;
      @let left = trip.budget - (spent ?? 0);
      <dl class="cf-card cf-figures">
        <div>
          <dt>总预算（￥）</dt>
          <dd>{{ trip.budget | money }}</dd>
        </div>
        <div>
          <dt>{{ isOver ? '实际支出' : '预订总价' }}（￥）</dt>
          <dd class="mark">{{ spent === undefined ? '--' : (spent | money) }}</dd>
        </div>
        @if (left >= 0) {
          <div>
            <dt>节省（￥）</dt>
            <dd class="done">{{ spent === undefined ? '--' : (left | money) }}</dd>
          </div>
        } @else {
          <div>
            <dt>超支（￥）</dt>
            <dd class="warn">{{ -left | money }}</dd>
          </div>
        }
      </dl>
    }
  `,
  styles: ':host { display: block }',
})
export class TpHeaderComponent {
  readonly tripPlan = input.required<TripPlan | null | undefined>();
  readonly view = input<EPageType>();

  /**
   * Must be a field initializer, because `planDetails` needs an injection context, and must follow
   * `tripPlan`, which it reads.
   */
  private readonly details = planDetails(this.tripPlan);

  protected get isOver(): boolean {
    const trip = this.tripPlan();
    return !!trip && isSettled(trip, this.view());
  }

  /**
   * With a budget of 850, a ticket for 800 and an allowance of 100, a booked trip costs 800 and
   * shows 50 saved. Once settled, it costs 900, `left` is -50, and the template shows 50
   * overspent.
   */
  protected get totalPrice(): number | undefined {
    return spentOn(this.details.value, { subsidies: this.isOver });
  }

  /** Pages call this after changes, because the input is still the same plan object. */
  tripInit(): Promise<void> {
    return this.details.reload();
  }
}
