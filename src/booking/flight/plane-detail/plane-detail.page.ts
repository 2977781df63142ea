/*
 * Runs the form on which the user books a flight or changes a ticket. The parameters supply the
 * flight, the fare and the contact, `PlaneForm` derives prices and the request from them, and
 * `OrderSubmission` controls the sending. On submit, the submission calls back into this page,
 * which checks the form and hands over a function that creates the order. The form and the
 * submission share one list of travellers.
 */
import { Component, inject } from '@angular/core';
import { Overlays, type PageHooks, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ChosenTravellers } from '../../core/chosen-travellers';
import { ConfigService } from '../../core/config.service';
import { JourneyCardComponent } from '../../core/journey-ends/journey-card.component';
import { PassengerInfoComponent } from '../../core/passengers/passenger-info.component';
import { CallCustomServiceComponent } from '../../core/twins/call-custom-service.component';
import { type BookingTraveller } from '../../core/traveller';
import {
  EmailFieldComponent,
  OrderSubmission,
  type OverSpends,
  PassengerInfoEditComponent,
  PriceFooterComponent,
} from '../../form';
import { contentDeclarePage } from '../../orders/pages';
import { planeDetailPage, planeModelPage } from '../pages';
import { PlaneReserveService } from '../service/plane-reserve.service';
import { PlaneForm } from './plane-form';

/** The form for booking a flight or changing a ticket. */
@Component({
  selector: 'plane-detail-page',
  imports: [
    CallCustomServiceComponent,
    EmailFieldComponent,
    IonButton,
    IonButtons,
    IonContent,
    JourneyCardComponent,
    PassengerInfoComponent,
    PassengerInfoEditComponent,
    PriceFooterComponent,
    TitleBarComponent,
  ],
  templateUrl: './plane-detail.page.html',
  styleUrl: './plane-detail.page.scss',
})
export class PlaneDetailPage implements PageHooks {
  protected readonly params = pageParams(planeDetailPage);
  protected readonly people = new ChosenTravellers(
    inject(ConfigService),
    // When a ticket is changed, `PlaneForm` takes the passenger from the old order.
    this.params.originalId ? [] : (this.params.travellerList as BookingTraveller[]),
  );
  /**
   * Needs `params` and `people`, so it stays below them. `PlaneForm` keeps the `people` object and
   * reads its list on each use, so later changes to the travellers reach the prices and the order.
   */
  protected readonly form = new PlaneForm(this.params, this.people);
  protected readonly submission = new OrderSubmission({
    orderType: 'plane',
    tripId: this.params.tripId,
    detailId: this.params.detailId,
    people: this.people,
  });

  private readonly planes = inject(PlaneReserveService);
  private readonly overlays = inject(Overlays);

  pageWillEnter(): void {
    this.people.refresh();
  }

  protected planeModel(): void {
    // `as const` keeps 'clear' as a literal type instead of widening it to string.
    const options = { cover: 'clear', label: '航班详情' } as const;
    this.overlays.modal(planeModelPage, { flightDetail: this.form.line, getTicket: false }, options);
  }

  /** 1 shows the platform's declaration, 2 the rules for dangerous goods, 3 the rules of this fare. */
  protected declarModel(num: 1 | 2 | 3): void {
    this.overlays.modal(contentDeclarePage, { num, refundChangeInfo: this.params.cabinDetail.infoChange });
  }

  protected async submitOrder(): Promise<void> {
    // The callback returns either the text of the first mistake or the data for the submission.
    // `problem()` gives undefined for a valid form, and only then does `??` go on to the second
    // value. Nothing is created at this point: `create` is just a function, which the submission
    // can call with the reasons for overspending.
    await this.submission.submit(() => {
      const { total, passengerInfoList } = this.form;
      return this.form.problem() ?? { total, personNum: passengerInfoList.length, create: (why) => this.create(why) };
    });
  }

  private create(premiumReason: OverSpends): Promise<{ tradeId: string }> {
    const order = this.form.createData(premiumReason);
    // `createData` uses the same `isChange` to set `orderType`, so the kind of request and the
    // method that sends it agree.
    return this.form.isChange ? this.planes.createPlaneChangeOrder(order) : this.planes.createPlaneOrder(order);
  }
}
