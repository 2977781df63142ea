/*
 * Runs the list of hotels: it starts the first search, passes changes of sorting, filters, keyword
 * and dates on to it, and opens the pages for a hotel, the map and the budget. `HotelSearch` owns
 * the hotels and the checked filters, while `ListStart` loads the time zone, budget, filters and
 * travellers around it. The search object in the parameters is shared with both, so new dates are
 * written into it and not into a copy. Pages that need travellers are opened through one method
 * that waits for them.
 */
import { Component, DestroyRef, type OnInit, inject, viewChild } from '@angular/core';
import { Overlays, type PageHooks, PageStack, fetchAhead, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { EventBus } from '@shared/event-bus';
import { pick } from '@shared/pick';
import { ListEndComponent } from '@ui/list-end.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { budgetPage } from '../../budget/pages';
import { bookingTap } from '../../core/booking-tap';
import { MsgboxService } from '../../core/msgbox.service';
import { PictureDirective } from '../../core/picture.directive';
import { SearchStateComponent } from '../../core/results/search-state.component';
import { hotelDetailCancel } from '../../entry';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { type BookingFor, detailParams } from '../detail/detail-params';
import { type CheckedFilter, type HotelFilterResult, unchoose } from '../filter/filter-model';
import { hotelMapBack, mapSortChange } from '../map/map-topics';
import { hotelDetailPage, hotelListPage, hotelMapPage, searchModelPage } from '../pages';
import { type HotelSort, landmarkOf } from '../search/hotel-request';
import { HotelSearch, listRules, searchKeyword } from '../search/hotel-search';
import { HotelSortBarComponent } from '../search/hotel-sort-bar.component';
import { StayDates } from '../stay-dates';
import { HotelRowComponent } from './hotel-row.component';
import { ListStart } from './list-start';

/** If the trip has a landmark, the nearest hotels come first. */
@Component({
  selector: 'hotel-list-page',
  imports: [
    HotelRowComponent,
    HotelSortBarComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListEndComponent,
    PictureDirective,
    SearchStateComponent,
    TimePipe,
    TitleBarComponent,
  ],
  templateUrl: './hotel-list.page.html',
  styleUrl: './hotel-list.page.scss',
})
export class HotelListPage implements OnInit, PageHooks {
  private readonly params = pageParams(hotelListPage);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly bus = inject(EventBus);
  private readonly msgbox = inject(MsgboxService);
  private readonly hotels = inject(HotelReserveService);
  private readonly content = viewChild.required(IonContent);
  private readonly bar = viewChild.required(HotelSortBarComponent);
  private readonly opening = bookingTap();

  protected readonly searchObj = this.params.searchObj;
  /**
   * One of the two ids is enough here, whereas `showsBudget` needs both.
   */
  protected readonly hasTrip = !!(this.params.tripId || this.params.detailId);
  /**
   * A planned stay takes precedence over the dates of the search.
   */
  protected readonly dates = new StayDates(
    this.params.plannedStay ?? pick(this.searchObj, 'inDate', 'outDate'),
    this.searchObj.arriveCity,
  );
  /**
   * `ListStart` calls `inject`, so it must be created in a field or the constructor, not in a
   * later method.
   */
  protected readonly start = new ListStart(this.params);
  /**
   * The callbacks lead to `start`, whose answers are cached, so repeated searches can share one
   * request for the time zone or budget.
   */
  protected readonly search = new HotelSearch(
    {
      getHotelList: (request) => this.hotels.getHotelList(request),
      prepare: () => this.start.prepare(),
      getBudget: () => this.start.getBudget(),
      // Without hotels on the screen, the page shows the failure itself and needs no toast.
      failed: () => this.search.list.items.length && this.msgbox.log('请求失败'),
    },
    this.params,
    listRules,
  );

  constructor() {
    const life = inject(DestroyRef);
    // Removes the stored keyword before `ngOnInit` starts the first search.
    searchKeyword.remove();
    // Sorting and filters chosen on the map arrive as events, so the list follows them. `getSort`
    // ignores a sorting that is already in use.
    this.bus.subscribe(mapSortChange, (sort) => this.getSort(sort), life);
    this.bus.subscribe(hotelMapBack, ({ filter, isReset }) => this.search.getFilterData(filter, isReset), life);
    fetchAhead(hotelDetailPage);
  }

  protected get showsBudget(): boolean {
    return !!this.params.tripId && !!this.params.detailId && this.start.isShowBudget && !!this.start.budgetDetail;
  }

  /**
   * The amount arrives as text. '1200' becomes ￥1,200 and '350.456' becomes ￥350.46, while a
   * missing or unreadable amount gives an empty string instead of ￥NaN.
   */
  protected get dayBudget(): string {
    const amount = parseFloat(this.start.budgetDetail?.dayPrice ?? '');
    return Number.isNaN(amount) ? '' : `￥${budgetFormat.format(amount)}`;
  }

  ngOnInit(): void {
    // The search isn't awaited, so the other data loads alongside it. The search and the dates
    // both use the cached `getZone`, so they can share its answer.
    void this.search.list.reload();
    this.start.begin();
    this.dates.changeDateArea(this.start.getZone);
  }

  pageWillEnter(): void {
    void this.search.followStay();
  }

  /** Called by a tap on the header or the sort bar. Closes `DateTimePage` if it is open. */
  toBack(): void {
    this.bus.publish(hotelDetailCancel);
  }

  getSort(sort: HotelSort): void {
    // Without this return, tapping the current sorting would load the list again and lose the
    // scroll position.
    if (this.search.isSortedBy(sort)) return;
    void this.search.getSort(sort);
    this.goTop();
  }

  filterDone(result: HotelFilterResult): void {
    void this.search.filterDone(result);
    this.goTop();
  }

  deleteFilter(filter: CheckedFilter): void {
    // A choice is kept in two places, the filter model and the search. Both must drop it, or the
    // filter panel would still show it as chosen.
    unchoose(this.start.filters.model, filter);
    void this.search.deleteFilter(filter);
  }

  async showSearch(): Promise<void> {
    const params = { hasLandmark: !!landmarkOf(this.params), requestObj: this.search.request() };
    // Waits until the modal is closed. If it brings no data, the list stays as it is, and a chosen
    // hotel takes precedence over a keyword.
    const { data } = await this.overlays.modal(searchModelPage, params, { label: '搜索酒店' }).closed;
    if (data?.hotelId) this.toHotelDetail(data.hotelId);
    else if (data?.keyword) {
      void this.search.searchFor(data.keyword);
      this.goTop();
    }
  }

  async openDateTimeModal(below: Element): Promise<void> {
    this.bar().bgClick();
    // A tap while the calendar is open closes it instead of opening it again.
    if (this.dates.dateModalIsOpen) return this.dates.closeDateModal();
    const stay = await this.dates.choose(this.searchObj, below);
    if (!stay) return;
    // Changes the object in place, because the search and the pages opened later read the dates
    // from the same parameters.
    Object.assign(this.searchObj, stay);
    // The prices and rooms on the screen are for the old days, so they disappear at once.
    await this.search.list.restart();
  }

  budgetPage(): void {
    this.dates.closeDateModal();
    this.overlays.modal(budgetPage, pick(this.params, 'detailId', 'tripId'));
  }

  toHotelDetail(hotelId: string): void {
    this.openWithTravellers((booking) => this.stack.push(hotelDetailPage, detailParams(booking, hotelId)));
  }

  gotoMap(): void {
    // The map receives the hotels loaded so far, not the full result, along with the list's own
    // filter objects.
    this.openWithTravellers((booking) =>
      this.stack.push(hotelMapPage, {
        ...booking,
        landmark: this.params.landmark,
        landmarkArr: this.search.list.items,
        checkedFilters: this.search.checkedFilters,
        filters: this.start.filters,
      }),
    );
  }

  /** The opened page needs the travellers. The list of hotels can load without them. */
  private openWithTravellers(open: (booking: BookingFor) => Promise<boolean>): void {
    void this.opening.open(async () => {
      // Both answers are cached and usually requested earlier, so the wait is often short. The
      // zone is awaited because `getZone` writes it into the city of `searchObj`, which goes to
      // the opened page. If either request fails, `open` isn't called.
      const [travellerList] = await Promise.all([this.start.getTravellers(), this.start.getZone()]);
      await open({
        ...pick(this.params, 'searchObj', 'travellerNote', 'contact', 'tripId', 'detailId', 'orderOptions'),
        travellerList,
        defaultTime: this.dates.defaultTime,
      });
    });
  }

  private goTop(): void {
    this.bar().bgClick();
    void this.content().scrollToTop();
  }
}

/**
 * Created once, because making a formatter is slow compared with using it. It may stand below the
 * class, since the getter reads it only after the module has loaded.
 */
const budgetFormat = new Intl.NumberFormat('zh-CN', { maximumFractionDigits: 2 });
