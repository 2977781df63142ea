import { Component, inject } from '@angular/core';
import { PageStack, Tap, fetchAhead, pageParams } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { RECOMMENDATION_NAME } from '@models/recommendation/recommendation.enums';
import { type TripPlan } from '@models/trip/trip-plan';
import { errorText } from '@shared/error-text';
import { type LoadState } from '@shared/load-state';
import { LoadedRecord } from '@shared/loaded-record';
import { Freshness } from '@shared/outcomes';
import { mayAct } from '@shared/work';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { PageStateComponent } from '@ui/page-state.component';
import { SlidesComponent } from '@ui/slides/slides.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { identityPage, recommendChangePage, recommendHotelPage, recommendInfoPage, recommendPage } from '../pages';
import { RecommendationService } from '../recommendation.service';
import { type DayGroup, type RouteRecord, type Solution, type StayRecord, groupByTime, tripDays } from '../solutions';
import { RecommendItemComponent } from '../widgets/recommend-item.component';
import { TripBandComponent } from '../widgets/trip-band.component';
import { Picks } from './picks';
import { StoredRoutes } from './stored-routes';

/** The recommended travel plans for a trip. The user selects journeys and hotels to book. */
@Component({
  imports: [
    CfIconComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    PageStateComponent,
    RecommendItemComponent,
    SlidesComponent,
    TitleBarComponent,
    TripBandComponent,
  ],
  templateUrl: './recommend.page.html',
})
export class RecommendPage extends PageBase {
  private readonly tripPlanId = pageParams(recommendPage).tripId;
  private readonly stack = inject(PageStack);
  private readonly dialogs = inject(ModalDlgService);
  private readonly msgbox = inject(MsgboxService);
  private readonly recommendations = inject(RecommendationService);
  private readonly cities = inject(CityService).cityMap;
  private readonly storedRoutes = new StoredRoutes();

  protected readonly name = RECOMMENDATION_NAME;
  protected readonly picks = new Picks();
  protected readonly adopting = new Tap();
  protected readonly tripPlan = new LoadedRecord(() => this.recommendations.getTripPlan(this.tripPlanId));
  protected readonly recommendList = new LoadedRecord(
    async () => {
      const solutions = await this.recommendations.autoRecommend(this.tripPlanId);
      this.picks.dropBooked(solutions);
      return solutions;
    },
    { failed: (error) => this.msgbox.log(errorText(error)) },
  );

  pageWillEnter(): void {
    void this.load();
    fetchAhead(recommendChangePage, identityPage);
  }

  /** The recommendations appear under the trip's days, so the page needs the trip first. */
  protected get state(): LoadState {
    return this.tripPlan.value ? this.recommendList.state : this.tripPlan.state;
  }

  protected get failure(): string {
    return errorText(this.tripPlan.error ?? this.recommendList.error);
  }

  protected async load(): Promise<void> {
    await this.tripPlan.reload();
    if (this.tripPlan.value) await this.recommendList.reload();
  }

  protected daysOf(solution: Solution, plan: TripPlan): DayGroup[] {
    return groupByTime(tripDays(plan, this.cities), this.picks.appliedTo(solution), this.cities);
  }

  protected async change(changeDetail: RouteRecord, tripPlan: TripPlan): Promise<void> {
    const scope = { changeDetail, tripPlan, recommendId: this.tripPlanId };
    const freshness = new Freshness();
    const chosen = await this.dialogs.createDialog({ page: recommendChangePage, scope });
    if (chosen) this.picks.swap(changeDetail, chosen);
    // In the dialog, the user can also book this step by hand.
    if (freshness.isStale && mayAct()) await this.load();
  }

  protected ensure(): Promise<boolean> {
    return this.adopting.run(async () => {
      const routes = await this.storedRoutes.idsOf(this.picks.taken);
      await this.stack.push(identityPage, { tripPlanId: this.tripPlanId, routes });
    });
  }

  protected showHotelDetail({ route: stay }: StayRecord): void {
    this.overlays.modal(recommendHotelPage, { stay }, { cover: 'clear', label: '酒店详情' });
  }

  protected goInfo(): Promise<boolean> {
    return this.stack.push(recommendInfoPage);
  }
}
