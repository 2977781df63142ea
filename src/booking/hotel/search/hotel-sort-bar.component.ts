/*
 * Shows one button for sorting and one for filtering, and opens the matching panel in a drop-down.
 * `shown` holds the open panel, so at most one is open at a time. What the user chooses goes
 * straight out through `sortDone` and `filterDone`, and the bar neither stores nor applies it.
 */
import { Component, input, output } from '@angular/core';
import { DropDownComponent } from '@ui/drop-down.component';
import { SortSelectComponent } from '../../core/twins/sort-select.component';
import { type FilterLists } from '../filter/filter-lists';
import { type HotelFilterResult } from '../filter/filter-model';
import { HotelFilterComponent } from '../filter/hotel-filter.component';
import { type HotelSort } from './hotel-request';
import { type HotelSearch } from './hotel-search';

type Panel = 'sort' | 'filter';

/** The bar doesn't close its panels after a choice. The page must call `bgClick()`. */
@Component({
  selector: 'hotel-sort-bar',
  imports: [DropDownComponent, HotelFilterComponent, SortSelectComponent],
  template: `
    @for (tab of tabs; track tab.panel) {
      @let isOpen = shown === tab.panel;
      <button type="button" [attr.aria-expanded]="isOpen" (click)="sortClick(tab.panel)">
        {{ tab.name }}<i [class]="isOpen ? 'icon-drop-up' : 'icon-drop-down'"></i>
      </button>
    }
    @if (shown) {
      <drop-down (giveUp)="bgClick()">
        @if (shown === 'sort') {
          <sort-select
            [statusList]="search().sortDefaultList"
            [statusSelected]="search().sortSelected"
            (done)="sortDone.emit($event)"
          />
        } @else {
          <hotel-filter [sortData]="filters()" (filterDone)="filterDone.emit($event)" />
        }
      </drop-down>
    }
  `,
  styleUrl: './hotel-sort-bar.component.scss',
})
export class HotelSortBarComponent {
  readonly search = input.required<HotelSearch>();
  readonly filters = input.required<FilterLists>();
  readonly sortDone = output<HotelSort>();
  readonly filterDone = output<HotelFilterResult>();

  shown?: Panel;

  /**
   * `as const` keeps `panel` as the literals 'sort' and 'filter'. Widened to strings, they
   * wouldn't fit the parameter of `sortClick()`.
   */
  protected readonly tabs = [
    { panel: 'sort', name: '排序' },
    { panel: 'filter', name: '筛选' },
  ] as const;

  /**
   * A tap on the button of the open panel closes it. With 'sort' open, a tap on 'filter' switches
   * directly, without a closed state in between.
   */
  sortClick(panel: Panel): void {
    this.shown = this.shown === panel ? undefined : panel;
  }

  bgClick(): void {
    this.shown = undefined;
  }
}
