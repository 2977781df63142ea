import { Component, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { RECOMMENDATION_NAME } from '@models/recommendation/recommendation.enums';
import { type TripPlan } from '@models/trip/trip-plan';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { recommendDetailPage, recommendHotelPage } from '../pages';
import { RecommendationService } from '../recommendation.service';
import { type DayGroup, type StayRecord, groupByTime, priceOf, tripDays } from '../solutions';
import { RecommendItemComponent } from '../widgets/recommend-item.component';
import { TripBandComponent } from '../widgets/trip-band.component';

/** The recommended travel plan that the user has accepted for a trip. */
@Component({
  imports: [IonContent, PageStateComponent, RecommendItemComponent, TitleBarComponent, TripBandComponent],
  template: `
    <ion-header [heading]="name" />
    <ion-content>
      @if (tripPlan.value; as plan) {
        <trip-band [tripPlan]="plan" label="方案总价" [amount]="recommendPrice" />
        @for (group of daysOf(plan); track $index) {
          <h2 class="cf-section"><i class="icon-calendar"></i> {{ group.day }}</h2>
          @for (item of group.routes; track $index) {
            <recommend-item [item]="item" isDetail (showHotelDetailItem)="showHotelDetail($event)" />
          }
        }
        <page-state [state]="routes.state" [error]="routes.error" emptyText="还没有采纳方案" (retry)="routes.retry()" />
      } @else {
        <page-state [state]="tripPlan.state" [error]="tripPlan.error" (retry)="load()" />
      }
    </ion-content>
  `,
})
export class RecommendDetailPage extends PageBase {
  private readonly tripPlanId = pageParams(recommendDetailPage).tripId;
  private readonly cities = inject(CityService).cityMap;
  private readonly recommendations = inject(RecommendationService);

  protected readonly name = RECOMMENDATION_NAME;
  protected readonly tripPlan = new LoadedRecord(() => this.recommendations.getTripPlan(this.tripPlanId));
  protected readonly routes = new LoadedRecord(() => this.recommendations.getAdoptedSolution(this.tripPlanId));

  pageWillEnter(): void {
    void this.load();
  }

  /** Includes bookings that the page doesn't list. Undefined until they are loaded. */
  protected get recommendPrice(): number | undefined {
    return this.routes.value && priceOf(this.routes.value);
  }

  protected daysOf(plan: TripPlan): DayGroup[] {
    return groupByTime(tripDays(plan, this.cities), this.routes.value ?? [], this.cities).filter(
      ({ routes }) => routes.length,
    );
  }

  protected showHotelDetail({ route: stay }: StayRecord): void {
    this.overlays.modal(recommendHotelPage, { stay }, { cover: 'clear', label: '酒店详情' });
  }

  protected async load(): Promise<void> {
    await this.tripPlan.reload();
    if (this.tripPlan.value) await this.routes.reload();
  }
}
