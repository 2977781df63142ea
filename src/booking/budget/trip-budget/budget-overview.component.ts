/*
 * Shows the total, a card for each budget item and, if there is one, the allowance. The amounts
 * come from `shownBudgets` and are computed again when an input changes. If `over` is set, its
 * `personNum` scales the amounts, the item with its `detailId` is highlighted with the price of
 * the booking, and hotel items no longer show a price per day.
 */
import { Component, computed, input } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type TripBudgets } from '../../core/host-callbacks';
import { shownBudgets } from './shown-budgets';

/** A trip's budgets for one traveller, or for all travellers of a booking that is above its budget. */
@Component({
  selector: 'budget-overview',
  imports: [AmountPipe],
  template: `
    <p class="cf-notice"><i class="icon-prompt"></i>请在总预算价格范围内预订，避免超出预算</p>
    <p class="total">
      <span class="cf-amount large"><small>¥</small>{{ shown().total | amount }}</span>
      <small class="cf-soft">{{ shown().title }}</small>
    </p>
    <ul>
      @for (item of shown().items; track $index) {
        @let isStay = item.type === 'HOTEL';
        @let isOver = over()?.detailId === item.detailId;
        <li class="cf-card" [class.over]="isOver">
          <div class="cf-row">
            <i [class]="isStay ? 'icon-hotel' : 'icon-traffic'"></i>
            <div class="main">
              <h2>{{ isStay ? item.cityName : (item.deptcityName ?? '') + ' - ' + (item.arrivalCityName ?? '') }}</h2>
              <p class="cf-number">
                <span
                  >预算：<b>¥{{ item.price | amount }}</b></span
                >
                @if (isOver) {
                  <b class="to-pay">预订：¥{{ over()?.payMoney | amount }}</b>
                } @else if (isStay && item.dayPrice && !over()) {
                  <span>¥{{ item.dayPrice | amount }}/天</span>
                }
              </p>
            </div>
          </div>
        </li>
      }
    </ul>
    @if (shown().allowance > 0 && shown().items.length) {
      <p class="cf-quiet cf-number allowance">另含补助费 ¥{{ shown().allowance | amount }}</p>
    }
  `,
  styleUrl: './budget-overview.component.scss',
})
export class BudgetOverviewComponent {
  /**
   * The amounts are shares of one traveller and needn't be rounded. `shownBudgets` multiplies
   * before it rounds: a share of 400 / 3 for three people gives 400, not 3 × 133.33 = 399.99.
   */
  readonly budgets = input.required<TripBudgets>();
  /** The booking whose price is above the budget of its item. */
  readonly over = input<{ detailId: string; payMoney: number; personNum: number }>();
  /**
   * Without `over`, the number of people is undefined and `shownBudgets` uses 1, so the page shows
   * one traveller's share.
   */
  protected readonly shown = computed(() => shownBudgets(this.budgets(), this.over()?.personNum));
}
