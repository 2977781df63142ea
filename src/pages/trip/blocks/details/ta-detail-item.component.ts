import { Component, computed, input } from '@angular/core';
import { type EApproveStatus } from '@models/approval/approval.enums';
import { type BudgetLine } from '@models/approval/trip-approve';
import { ETripType } from '@models/trip/trip.enums';
import { TimePipe } from '@ui/pipes/time.pipe';
import { CityNameComponent } from '../cities/city-name.component';
import { placeCode, routeOf } from './destinations';
import { LineAmountComponent } from './line-amount.component';

/** A budget line of an approval request: a journey, a hotel stay or a special approval. */
@Component({
  selector: 'ta-detail-item',
  imports: [CityNameComponent, TimePipe, LineAmountComponent],
  templateUrl: './ta-detail-item.component.html',
  host: { class: 'cf-row' },
})
export class TaDetailItemComponent {
  readonly item = input.required<BudgetLine>();
  readonly status = input.required<EApproveStatus>();
  /** Whether the company shows a budget for each item, not only the total. */
  readonly isShowBudget = input(false);

  protected readonly kinds = ETripType;
  protected readonly route = computed(() => routeOf(this.item()));
  protected readonly hotelCity = computed(() => {
    const { rawCity, city } = this.item();
    return { code: rawCity || placeCode(city), name: typeof city === 'object' ? city?.name : undefined };
  });
  protected readonly hasAmount = computed(() => {
    const { price, tripType } = this.item();
    return this.isShowBudget() && Number(price) > 0 && tripType !== ETripType.SPECIAL_APPROVE;
  });
}
