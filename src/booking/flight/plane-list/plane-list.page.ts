import { Component, type OnInit, inject, viewChild } from '@angular/core';
import { type PageHooks, fetchAhead, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ListEndComponent } from '@ui/list-end.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CFHttpService } from '../../core/http/cf-http.service';
import { WeekdayPipe } from '../../core/pipes/times.pipes';
import { DateBarComponent } from '../../core/results/date-bar.component';
import { SearchStateComponent } from '../../core/results/search-state.component';
import { CallCustomServiceComponent } from '../../core/twins/call-custom-service.component';
import {
  type ETrafficSort,
  type TrafficFilterPolicy,
  type TrafficTravelPolicy,
  TravellBottomComponent,
} from '../../entry';
import { planeDetailPage, planeListPage } from '../pages';
import { PlaneListItemComponent } from './plane-list-item.component';
import { PlaneResults } from './plane-results';

/** The flights between two cities on one day, for a new booking or in the place of a ticket. */
@Component({
  selector: 'plane-list-page',
  imports: [
    CallCustomServiceComponent,
    DateBarComponent,
    IonContent,
    ListEndComponent,
    PlaneListItemComponent,
    SearchStateComponent,
    TitleBarComponent,
    TravellBottomComponent,
    WeekdayPipe,
  ],
  templateUrl: './plane-list.page.html',
})
export class PlaneListPage implements PageHooks, OnInit {
  protected readonly params = pageParams(planeListPage);
  protected readonly searchObj = this.params.searchObj;
  protected readonly route = `${this.searchObj.departCity?.name}—${this.searchObj.arriveCity.name}`;
  protected readonly detailId = this.params.tripDetailId || this.params.detailId;
  protected readonly flights = new PlaneResults(() => ({
    fromPlaceId: this.searchObj.departCity?.id ?? '',
    toPlaceId: this.searchObj.arriveCity.id,
    date: this.searchObj.date ?? '',
    airlineCode: this.params.airlineCode ?? '',
    originalId: this.params.originalId ?? '',
  }));
  protected readonly travelPolicy: TrafficTravelPolicy = {
    ...{ cabin: [2], trainSeat: [3], hotelStar: [3], hotelPrefer: 50, trafficPrefer: 50 },
    ...{ maxPriceLimit: null, minPriceLimit: null },
  };

  private readonly http = inject(CFHttpService);
  private readonly content = viewChild.required(IonContent);

  /** Once the address is known it is not asked for again: the way back from the form needs no connection. */
  async pageCanEnter(): Promise<boolean> {
    if (!this.http.imgSourceUrl) await this.http.getImgBaseUrl();
    return true;
  }

  ngOnInit(): void {
    void this.flights.search();
    fetchAhead(planeDetailPage);
  }

  protected async sortList(sort: ETrafficSort): Promise<void> {
    await Promise.all([this.flights.sortList(sort), this.content().scrollToTop()]);
  }

  protected async changeFilterData(policy: TrafficFilterPolicy): Promise<void> {
    await Promise.all([this.flights.changeFilterData(policy), this.content().scrollToTop()]);
  }
}
