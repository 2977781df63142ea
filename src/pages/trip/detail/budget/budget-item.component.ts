import { Component, type OnInit, inject, input, output } from '@angular/core';
import { type BudgetSegment } from '@models/trip/budget-analysis.enums';
import { CityNameComponent } from '@pages/trip/blocks';
import { bookingKinds, isJourneyKind } from '@shared/booking-kinds';
import { LoadedRecord } from '@shared/loaded-record';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { BudgetService } from './budget.service';
import { type ExplainedBudget } from './explained-budget';
import { NumberConversionPipe } from './number-conversion.pipe';
import { PriceRangeComponent } from './price-range.component';
import { getRankingDetails, wayOf } from './ranking-tags';

/** Explains a budget by the flight, train or hotel that the server recommends. Loads only once. */
@Component({
  selector: 'app-budget-item',
  imports: [CfIconComponent, CityNameComponent, NumberConversionPipe, PriceRangeComponent],
  templateUrl: './budget-item.component.html',
  styleUrl: './budget-item.component.scss',
})
export class BudgetItemComponent implements OnInit {
  readonly tripDetail = input.required<ExplainedBudget>();
  /** Emits the recommended flight, train or hotel when it is loaded. */
  readonly TripDetailSegments = output<BudgetSegment>();

  protected readonly bookingKinds = bookingKinds;
  protected readonly isJourneyKind = isJourneyKind;
  private readonly budgets = inject(BudgetService);
  private readonly msgbox = inject(MsgboxService);

  protected readonly analysis = new LoadedRecord(() => this.getBudgetDetail(this.tripDetail()));

  ngOnInit(): void {
    void this.analysis.reload();
  }

  private async getBudgetDetail(budget: ExplainedBudget) {
    if (!budget.budgetId) return undefined;
    const analysis = await this.budgets.analyse(budget);
    if (!analysis) this.msgbox.log('服务器内部错误');
    const segment = analysis?.segments?.[0];
    if (!segment) return undefined;
    this.TripDetailSegments.emit(segment);
    return { segment, way: wayOf(segment), tags: getRankingDetails(analysis, budget.isHotelLimit) };
  }
}
