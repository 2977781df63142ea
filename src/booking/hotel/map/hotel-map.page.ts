/*
 * Shows the hotels of a search on a map and lets the user sort and filter them there. Entering the
 * page, sorting, filtering and retrying all go through `freshMap`, which redraws the markers if
 * the search delivered a new list. Taps on the map change `selectedHotel`, and a redraw clears it.
 * What was changed here reaches other pages through the event bus, and only when the page is
 * popped.
 */
import { Component, inject, viewChild } from '@angular/core';
import { type Leaving, type PageHooks, PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { EventBus } from '@shared/event-bus';
import { isPriced } from '@shared/money';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MHotelLevel } from '../../core/booking.enums';
import { type HotelSummary } from '../client/hotel';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { detailParams } from '../detail/detail-params';
import { type HotelFilterResult } from '../filter/filter-model';
import { HotelScoreComponent } from '../hotel-score.component';
import { hotelDetailPage, hotelMapPage } from '../pages';
import { type HotelSort, landmarkOf } from '../search/hotel-request';
import { HotelSearch, mapRules } from '../search/hotel-search';
import { HotelSortBarComponent } from '../search/hotel-sort-bar.component';
import { formatLandmark } from './map-points';
import { hotelMapBack, mapSortChange } from './map-topics';
import { MapComponent } from './map.component';

/** When the user goes back, the list of hotels takes over the sort order and filters of the map. */
@Component({
  selector: 'hotel-map-page',
  imports: [AmountPipe, HotelScoreComponent, HotelSortBarComponent, IonContent, MapComponent, TitleBarComponent],
  templateUrl: './hotel-map.page.html',
  styleUrl: './hotel-map.page.scss',
})
export class HotelMapPage implements PageHooks {
  protected readonly params = pageParams(hotelMapPage);
  private readonly stack = inject(PageStack);
  private readonly bus = inject(EventBus);
  private readonly bar = viewChild.required(HotelSortBarComponent);
  private readonly map = viewChild.required(MapComponent);

  protected readonly MHotelLevel = MHotelLevel;
  protected readonly isPriced = isPriced;
  /**
   * This field must stay above `landmarkArr`, whose initializer reads it. `freshMap` uses it again
   * for later markers.
   */
  protected readonly landmark = landmarkOf(this.params);
  protected readonly search = new HotelSearch(inject(HotelReserveService), this.params, mapRules);
  protected readonly landmarkArr = formatLandmark(this.params.landmarkArr, this.landmark);
  /** The hotel whose card is shown. */
  protected selectedHotel?: HotelSummary;
  private isFiltered = false;
  private isReset = false;

  constructor() {
    // The search takes over the hotels and filters that came with the page, so it begins with the
    // same hotels as the first markers.
    this.search.list.items = this.params.landmarkArr;
    this.search.checkedFilters = this.params.checkedFilters;
  }

  pageWillEnter(): void {
    void this.freshMap(() => this.search.followStay());
  }

  pageWillLeave(how: Leaving): void {
    // Opening a hotel's details also leaves this page, but the map stays on the stack, so nothing
    // is published yet.
    if (how !== 'popped') return;
    const { checkedFilters: filter, sortSelected } = this.search;
    if (this.isFiltered) this.bus.publish(hotelMapBack, { isReset: this.isReset, filter });
    if (sortSelected) this.bus.publish(mapSortChange, sortSelected);
  }

  getSort(sort: HotelSort): Promise<void> {
    return this.freshMap(() => this.search.getSort(sort));
  }

  filterDone(result: HotelFilterResult): Promise<void> {
    this.isFiltered = true;
    // Once set, the flag stays set: results with `flag` true, false and true again still leave
    // `isReset` true, so the reset in the middle isn't lost.
    this.isReset ||= !result.flag;
    return this.freshMap(() => this.search.filterDone(result));
  }

  getLandmark(id: string): void {
    // The map reports ids as text, so the hotel's id is converted before the comparison. An
    // unknown id gives undefined, which closes the card.
    this.selectedHotel = this.search.list.items.find(({ hotelId }) => String(hotelId) === id);
  }

  clickMap(isBlank: boolean): void {
    // For a second tap on a selected marker, the map component emits the id first and then true.
    // Handled in this order, the card ends up closed.
    if (isBlank) this.selectedHotel = undefined;
  }

  retry(): Promise<void> {
    return this.freshMap(() => this.search.list.retry());
  }

  toHotelDetail(hotelId: string): void {
    void this.stack.push(hotelDetailPage, detailParams(this.params, hotelId));
  }

  /** If the search fails, the old markers stay. */
  private async freshMap(load: () => Promise<void>): Promise<void> {
    this.bar().bgClick();
    const { list } = this.search;
    const before = list.items;
    await load();
    // The arrays are compared by identity. A load that leaves the same array in place keeps the
    // markers and the card, so a new result has to arrive as a new array; changes inside the old
    // one would go unnoticed here.
    if (list.items === before) return;
    // The selected hotel may be absent from the new list, so its card goes before the map is drawn
    // again.
    this.selectedHotel = undefined;
    await this.map().initPage(formatLandmark(list.items, this.landmark));
  }
}
