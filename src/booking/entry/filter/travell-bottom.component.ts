/*
 * Shows the buttons for sorting and filtering below a list of flights or trains. One opens an
 * action sheet with the sort orders, the other a modal with the filters, and the result goes to
 * the page through an output. Both openings go through the same `Tap`.
 */
import { Component, inject, input, output } from '@angular/core';
import { Overlays, Tap } from '@app/navigation';
import { type JourneyKind } from '@shared/booking-kinds';
import { type TrafficFilterPolicy, type TrafficTravelPolicy } from '../../core/results/filter-policy';
import { ETrafficSort } from '../../core/results/traffic-results';
import { travellerFilterPage } from '../pages';

const sorts = [
  [ETrafficSort.DEPARTURE, '出发时间'],
  [ETrafficSort.ARRIVAL, '到达时间'],
  [ETrafficSort.DURATION, '耗时最短'],
  [ETrafficSort.PRICE, '价格排序'],
] as const;

/** This bar only emits the user's choice. The page sorts and filters. */
@Component({
  selector: 'travell-bottom',
  template: `
    <button type="button" [disabled]="isLoading()" (click)="toSortList()"><i class="icon-sort"></i>排序</button>
    <button type="button" [disabled]="isLoading()" (click)="filterList()"><i class="icon-filter"></i>筛选</button>
  `,
  styleUrl: './travell-bottom.component.scss',
})
export class TravellBottomComponent {
  readonly isLoading = input(false);
  readonly sortSelected = input<ETrafficSort>();
  readonly filterType = input<JourneyKind>('plane');
  readonly filterPolicy = input<TrafficFilterPolicy>();
  readonly travelPolicy = input<TrafficTravelPolicy>();
  /** The names of the airlines and stations in the list. */
  readonly airCompany = input<readonly string[]>();
  readonly startStation = input<readonly string[]>();
  readonly destinationStation = input<readonly string[]>();
  // Nothing in the app uses this yet.
  readonly airList = input<readonly unknown[]>();

  readonly sortList = output<ETrafficSort>();
  /** Emits the values of all eight filters. */
  readonly changeFilterData = output<TrafficFilterPolicy>();

  private readonly overlays = inject(Overlays);
  private readonly asking = new Tap();

  protected toSortList(): void {
    // The buttons are built anew at each tap, so the mark is on the order that is selected at that
    // moment. Without `sortSelected`, none is marked.
    const buttons = sorts.map(([sort, text]) => ({
      text,
      role: sort === this.sortSelected() ? 'selected' : undefined,
      handler: () => this.sortList.emit(sort),
    }));
    // The button for cancelling has no handler, so it closes the sheet without emitting a sort
    // order.
    const sheet = { cssClass: 'headChoice', buttons: [...buttons, { text: '取消', role: 'cancel' }] };
    void this.asking.open(() => this.overlays.actionSheet(sheet).closed);
  }

  protected filterList(): void {
    // The inputs are read when the user taps, so the open modal keeps these values even if the
    // list changes. Names that aren't set become empty lists, because the request requires them.
    const vm = {
      filterType: this.filterType(),
      filterPolicy: this.filterPolicy(),
      travelPolicy: this.travelPolicy(),
      airCompany: this.airCompany() ?? [],
      startStation: this.startStation() ?? [],
      destinationStation: this.destinationStation() ?? [],
      airList: this.airList(),
      trainFlag: false,
    };
    void this.asking.open(async () => {
      const { data } = await this.overlays.modal(travellerFilterPage, { vm }).closed;
      // Cancelling closes the modal without data, and the page keeps its filters. A confirmation
      // without any limits is still emitted, because its data is an object with "0" for each
      // filter.
      if (data) this.changeFilterData.emit(data);
    });
  }
}
