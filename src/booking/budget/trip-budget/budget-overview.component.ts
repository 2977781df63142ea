import { Component, input } from '@angular/core';
import { type TripBudgets } from '../../core/host-callbacks';

/** A trip's total budget, and a card for each of its journeys and stays. */
@Component({
  selector: 'budget-overview',
  template: `
    <p class="cf-notice"><i class="icon-prompt"></i>请在总预算价格范围内预订，避免超出预算</p>
    <p class="total">
      <span class="cf-amount large"><small>¥</small>{{ budgets().totalPrice }}</span>
      <small class="cf-soft">总预算</small>
    </p>
    <ul>
      @for (item of budgets().budgetList; track item) {
        @let isStay = item.type === 'HOTEL';
        @let isOver = over()?.detailId === item.detailId;
        <li class="cf-card" [class.over]="isOver">
          <div class="cf-row">
            <i [class]="isStay ? 'icon-hotel' : 'icon-traffic'"></i>
            <div class="main">
              <h2>{{ isStay ? item.cityName : (item.deptcityName ?? '') + ' - ' + (item.arrivalCityName ?? '') }}</h2>
              <p class="cf-number">
                <span
                  >预算: <b>¥{{ item.price }}</b></span
                >
                @if (isOver) {
                  <b class="to-pay">预订：¥{{ over()?.payMoney }}</b>
                } @else if (isStay && item.dayPrice && !over()) {
                  <span>¥{{ item.dayPrice }}/天</span>
                }
              </p>
            </div>
          </div>
        </li>
      }
    </ul>
  `,
  styleUrl: './budget-overview.component.scss',
})
export class BudgetOverviewComponent {
  readonly budgets = input.required<TripBudgets>();
  /** The booking that costs more than its item's budget, where there is one. */
  readonly over = input<{ detailId: string; payMoney: number }>();
}
