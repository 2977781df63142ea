// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { AgentService } from '@app/packages/agent.service';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { ERecommendTrafficType } from '@models/recommendation/recommendation.enums';
import { type ETripType } from '@models/trip/trip.enums';
import { TripBookingService, timesOf } from '@pages/trip/list';
import { HOME_ZONE, formatDate } from '@shared/dates';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { tripModeListPage } from '../pages';
import { type Candidate, cheapestOf, sortsFor, stationName } from './candidates';
import { type Leg, TripModesService } from './trip-modes.service';

/** The flights and trains that the travel policy allows for a journey. */
@Component({
  imports: [AmountPipe, IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  providers: [TripModesService],
  templateUrl: './trip-mode-list.page.html',
  styleUrl: './trip-mode-list.page.scss',
})
export class TripModeListPage extends PageBase {
  private readonly detailId = pageParams(tripModeListPage).detailId;
  private readonly stack = inject(PageStack);
  private readonly agents = inject(AgentService);
  private readonly booking = inject(TripBookingService);

  protected readonly modes = inject(TripModesService);
  protected readonly reserving = new Tap();
  protected readonly list = new LoadedRecord(() => this.init());
  protected trip?: Leg;
  protected readonly TRAIN = ERecommendTrafficType.TRAIN;
  protected readonly cheapestOf = cheapestOf;
  protected readonly stationName = stationName;

  pageWillEnter(): void {
    void this.list.reload();
  }

  protected get title(): string {
    return [this.trip?.deptCityDetail?.name, this.trip?.arrivalCityDetail?.name].filter(Boolean).join('-');
  }

  /** The latest arrival or, for the way home, the earliest departure. */
  protected timeLimit({ detail, plan, deptCityDetail, arrivalCityDetail }: Leg): string {
    const { latestArrivalDateTime, earliestGoBackDateTime } = timesOf(detail, plan);
    const [label, time, city] = earliestGoBackDateTime
      ? ['最早出发', earliestGoBackDateTime, deptCityDetail]
      : ['最晚到达', latestArrivalDateTime, arrivalCityDetail];
    return `${label} ${formatDate(time, 'MM月DD日 HH:mm', city?.timezone || HOME_ZONE)}`;
  }

  protected selectStatus(kind: ETripType): void {
    const sorts = Object.entries(sortsFor(kind)).map(([text, order]) => ({
      text,
      handler: () => void this.list.value?.sort(order),
    }));
    this.overlays.actionSheet({ buttons: [...sorts, { text: '取消', role: 'cancel' }] });
  }

  /** Opens the booking pages, because only they know free seats and current fares. */
  protected reserve({ detail, plan }: Leg): Promise<boolean> {
    return this.reserving.run(async () => {
      if (await this.agents.mayReserve(detail)) await this.booking.order(detail, plan, this.stack);
    });
  }

  private async init(): Promise<Candidate[]> {
    this.trip = await this.modes.legOf(this.detailId);
    const overlay = this.overlays.loading('获取飞机,火车信息列表中.....');
    return this.modes.candidatesFor(this.trip).finally(() => void overlay.close());
  }
}
