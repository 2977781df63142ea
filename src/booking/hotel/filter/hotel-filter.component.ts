import { Component, computed, input, output } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';
import { type FilterLists } from './filter-lists';
import { type HotelFilterResult, type PriceRange, anyPrice } from './filter-model';
import { FilterPanel } from './filter-panel';

/** The page gets the user's choices only after a tap on 恢复默认 or 确定. */
@Component({
  selector: 'hotel-filter',
  imports: [IonRange],
  templateUrl: './hotel-filter.component.html',
  styleUrl: './hotel-filter.component.scss',
})
export class HotelFilterComponent {
  readonly sortData = input.required<FilterLists>();
  readonly filterDone = output<HotelFilterResult>();

  protected readonly panel = computed(() => new FilterPanel(this.sortData().model));
  protected readonly anyPrice = anyPrice;

  protected priceChange({ detail }: CustomEvent): void {
    this.panel().priceChange(detail.value as PriceRange);
  }
}
