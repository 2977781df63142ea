/*
 * Shows the trains for a search and lets the user sort and filter them. The page itself does
 * little: it starts the search when it is created, `TrainResults` holds the list, and the rows
 * lead on to the booking form.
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
import { noTravelPolicy } from '../../core/results/filter-policy';
import { SearchStateComponent } from '../../core/results/search-state.component';
import { CallCustomServiceComponent } from '../../core/twins/call-custom-service.component';
import { TravellBottomComponent } from '../../entry';
import { trainDetailPage, trainListPage } from '../pages';
import { TrainListItemComponent } from './train-list-item.component';
import { TrainResults } from './train-results';

@Component({
  selector: 'train-list-page',
  imports: [
    CallCustomServiceComponent,
    IonContent,
    ListEndComponent,
    SearchStateComponent,
    TimePipe,
    TitleBarComponent,
    TrainListItemComponent,
    TravellBottomComponent,
    WeekdayPipe,
  ],
  templateUrl: './train-list.page.html',
})
export class TrainListPage implements PageHooks, OnInit {
  readonly pageCanEnter = picturesKnown();

  protected readonly params = pageParams(trainListPage);
  protected readonly searchObj = this.params.searchObj;
  /**
   * Passed as a function, so the query is built from `searchObj` when it is needed and not just
   * once here.
   */
  protected readonly trains = new TrainResults(() => queryOf(this.searchObj));
  protected readonly noTravelPolicy = noTravelPolicy;
  protected readonly routeOf = routeOf;

  private readonly content = viewChild.required(IonContent);

  ngOnInit(): void {
    // Not awaited, so the page can appear while the search is still running.
    void this.trains.search();
    // A tap on a seat leads to this page next, so it is fetched early.
    fetchAhead(trainDetailPage);
  }

  /**
   * Takes a promise for work that has already begun, so the list changes and scrolls to the top at
   * the same time. The result settles when both are done.
   */
  protected async goTop(showing: Promise<void>): Promise<void> {
    await Promise.all([showing, this.content().scrollToTop()]);
  }
}
