import { Component, inject } from '@angular/core';
import { ModalRef, Overlays, type PageHooks, PageStack, pageParams } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { EPageType } from '@models/trip/trip.enums';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { spinFor } from '@shared/load-state';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { recommendChangePage, recommendHotelPage } from '../pages';
import { RecommendationService } from '../recommendation.service';
import { type RouteRecord, type StayRecord, citiesOf } from '../solutions';
import { RecommendItemComponent } from '../widgets/recommend-item.component';
import { Alternatives } from './alternatives';

/** Other offers for a journey or hotel stay. The modal returns the offer that the user taps. */
@Component({
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    PageStateComponent,
    RecommendItemComponent,
    TitleBarComponent,
  ],
  templateUrl: './recommend-change.page.html',
})
export class RecommendChangePage implements PageHooks {
  private readonly params = pageParams(recommendChangePage);
  private readonly modal = inject<ModalRef<RouteRecord>>(ModalRef);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly cities = inject(CityService);
  private readonly recommendations = inject(RecommendationService);
  private opening?: Promise<unknown>;

  protected readonly offers = new Alternatives({
    best: () => this.recommendations.getRecommendationRoutes(this.params.recommendId, this.params.changeDetail.step),
    page: (offset) => this.recommendations.changeRouteList(this.params.tripPlan.id, this.params.changeDetail, offset),
  });
  protected title = '';

  /** Loads only once, so the list is unchanged when the user comes back. */
  async pageCanEnter(): Promise<boolean> {
    await (this.opening ??= Promise.all([this.offers.getRecommend(), this.nameCities()]));
    return true;
  }

  /** Loading more replaces the best offers, so wait until the user scrolls. `<list-end>` wouldn't wait. */
  protected doInfinite(scroll: IonInfiniteScroll): void {
    void spinFor(this.offers.getMore(), { target: scroll });
  }

  protected confirm(offer: RouteRecord): Promise<boolean> {
    return this.modal.close(offer);
  }

  protected dismiss(): Promise<boolean> {
    return this.modal.close();
  }

  protected showHotelDetail({ route: stay }: StayRecord): void {
    this.overlays.modal(recommendHotelPage, { stay }, { cover: 'clear', label: '酒店详情' });
  }

  protected reserveSelf(): Promise<boolean> {
    return this.stack.push(tripListDetailPage, { tripId: this.params.tripPlan.id, isTripPlanList: EPageType.PLAN });
  }

  private async nameCities(): Promise<void> {
    const codes = citiesOf(this.params.changeDetail);
    await this.cities.prepare(codes);
    this.title = codes.flatMap((code) => this.cities.cityMap[code]?.name ?? []).join('-') || '换一换';
  }
}
