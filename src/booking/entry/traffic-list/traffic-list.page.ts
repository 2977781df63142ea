/*
 * Shows the flights and trains of one journey and lets the user move its day. `TrafficSearch` does
 * the loading and keeps the chosen day and tab, while this page starts the first load and passes
 * on the day from the calendar. The page parameters keep the planned journey and also identify the
 * trip item whose budget can be opened.
 */
import { Component, type OnInit, inject, viewChild } from '@angular/core';
import { DatePicker, Overlays, Tap, fetchAhead, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { allKinds, bookingKinds, isJourneyKind } from '@shared/booking-kinds';
import { formatDate } from '@shared/dates';
import { ListEndComponent } from '@ui/list-end.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { budgetPage } from '../../budget/pages';
import { routeOf } from '../../core/booking-search';
import { ETripType } from '../../core/booking.enums';
import { noTravelPolicy } from '../../core/results/filter-policy';
import { SearchStateComponent } from '../../core/results/search-state.component';
import { CallCustomServiceComponent } from '../../core/twins/call-custom-service.component';
import { PlaneListItemComponent } from '../../flight';
import { planeDetailPage } from '../../flight/pages';
import { TrainListItemComponent } from '../../train';
import { trainDetailPage } from '../../train/pages';
import { TravellBottomComponent } from '../filter/travell-bottom.component';
import { trafficListPage } from '../pages';
import { TrafficSearch } from './traffic-search';

/** Flights and trains in two tabs, for one journey of an approved trip. */
@Component({
  selector: 'traffic-list-page',
  imports: [
    CallCustomServiceComponent,
    IonContent,
    ListEndComponent,
    PlaneListItemComponent,
    SearchStateComponent,
    TimePipe,
    TitleBarComponent,
    TrainListItemComponent,
    TravellBottomComponent,
  ],
  templateUrl: './traffic-list.page.html',
  styleUrl: './traffic-list.page.scss',
})
export class TrafficListPage implements OnInit {
  /**
   * The fields below read the parameters, so this one must come first. `TrafficSearch` injects
   * services, so it has to be created in an initializer and not in `ngOnInit`.
   */
  protected readonly params = pageParams(trafficListPage);
  protected readonly traffic = new TrafficSearch(this.params);
  protected readonly route = routeOf(this.params.searchObj);
  protected readonly dateLabel = this.params.tripType === ETripType.OUT_TRIP ? '最晚到达时间' : '最早返回时间';
  /**
   * Leaves out hotels, which aren't journeys.
   */
  protected readonly tabs = allKinds.filter(isJourneyKind);
  protected readonly bookingKinds = bookingKinds;
  protected readonly noTravelPolicy = noTravelPolicy;

  private readonly overlays = inject(Overlays);
  private readonly datePicker = inject(DatePicker);
  private readonly content = viewChild.required(IonContent);
  private readonly choosing = new Tap();

  ngOnInit(): void {
    void this.traffic.load();
    // Requests the detail pages while the list is loading, before the user taps a flight or train.
    fetchAhead(planeDetailPage, trainDetailPage);
  }

  protected changeDate(): void {
    // Taken from `traffic` and not from `params`, so the calendar opens on the day chosen last.
    // Without a `dateArea`, the spread adds nothing and the calendar gets no limits from here.
    const { searchObj, segment } = this.traffic;
    void this.choosing.open(async () => {
      const day = await this.datePicker.pick({ title: this.dateLabel, date: searchObj.date, ...segment?.dateArea });
      // Not awaited, so the user can change the day again while the list is loading.
      if (day) void this.traffic.changeDate(formatDate(day, 'YYYY-MM-DD'));
    });
  }

  protected budget(): void {
    const { tripId, detailId } = this.params;
    this.overlays.modal(budgetPage, { tripId, detailId });
  }

  /**
   * The caller has already started `showing`, so scrolling doesn't wait for the list. The result
   * resolves when both are done, and rejects if either fails.
   */
  protected async goTop(showing: Promise<void>): Promise<void> {
    await Promise.all([showing, this.content().scrollToTop()]);
  }
}
