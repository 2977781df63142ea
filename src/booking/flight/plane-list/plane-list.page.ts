/*
 * Starts a flight search as soon as the page is created and keeps the results in a `PlaneResults`,
 * which filters and sorts them. The page parameters supply the search and, for a ticket change,
 * the airline and the number of the old order. The fields depend on their order: `params` must be
 * set before the fields that read it.
 */
import { Component, type OnInit, viewChild } from '@angular/core';
import { type PageHooks, fetchAhead, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ListEndComponent } from '@ui/list-end.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { queryOf, routeOf } from '../../core/booking-search';
import { picturesKnown } from '../../core/pictures-known';
import { WeekdayPipe } from '../../core/pipes/times.pipes';
import { type TrafficTravelPolicy } from '../../core/results/filter-policy';
import { SearchStateComponent } from '../../core/results/search-state.component';
import { CallCustomServiceComponent } from '../../core/twins/call-custom-service.component';
import { TravellBottomComponent } from '../../entry';
import { planeDetailPage, planeListPage } from '../pages';
import { PlaneListItemComponent } from './plane-list-item.component';
import { PlaneResults } from './plane-results';

/** The flights for a new booking, or for changing a ticket. */
@Component({
  selector: 'plane-list-page',
  imports: [
    CallCustomServiceComponent,
    IonContent,
    ListEndComponent,
    PlaneListItemComponent,
    SearchStateComponent,
    TimePipe,
    TitleBarComponent,
    TravellBottomComponent,
    WeekdayPipe,
  ],
  templateUrl: './plane-list.page.html',
})
export class PlaneListPage implements PageHooks, OnInit {
  readonly pageCanEnter = picturesKnown();

  protected readonly params = pageParams(planeListPage);
  protected readonly searchObj = this.params.searchObj;
  protected readonly route = routeOf(this.searchObj);
  /**
   * `||` rather than `??`, so an empty `tripDetailId` also gives way to `detailId`.
   */
  protected readonly detailId = this.params.tripDetailId || this.params.detailId;
  /**
   * The function runs again for each search and so builds a new query from the parameters each
   * time. For a new booking the airline and the original order are sent as empty texts.
   */
  protected readonly flights = new PlaneResults(() => ({
    ...queryOf(this.searchObj),
    airlineCode: this.params.airlineCode ?? '',
    originalId: this.params.originalId ?? '',
  }));
  protected readonly travelPolicy: TrafficTravelPolicy = {
    ...{ cabin: [2], trainSeat: [3], hotelStar: [3], hotelPrefer: 50, trafficPrefer: 50 },
    ...{ maxPriceLimit: null, minPriceLimit: null },
  };

  private readonly content = viewChild.required(IonContent);

  ngOnInit(): void {
    // Not awaited, so the page can appear while the search is still running.
    void this.flights.search();
    fetchAhead(planeDetailPage);
  }

  /**
   * `showing` is already under way when it is passed in. Scrolling starts at once instead of after
   * it, and the method ends when both are done.
   */
  protected async goTop(showing: Promise<void>): Promise<void> {
    await Promise.all([showing, this.content().scrollToTop()]);
  }
}
