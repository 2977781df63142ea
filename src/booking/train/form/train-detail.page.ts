/*
 * Connects the form for a train order with the travellers, the price and the submission. The page
 * parameters feed `TrainForm`, which checks the input and builds the request, and
 * `OrderSubmission`, which is given the result of that check and a function that sends the order.
 * Both work on the same `people` object, so a change to the travellers reaches the total, the
 * check and the order alike. Fields are initialised from top to bottom, so `params` and `people`
 * must stay above the fields that use them.
 */
import { Component, inject } from '@angular/core';
import { Overlays, type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { routeOf } from '../../core/booking-search';
import { ETrainSeatTypeText } from '../../core/booking.enums';
import { ChosenTravellers } from '../../core/chosen-travellers';
import { ConfigService } from '../../core/config.service';
import { ContactsInfoComponent } from '../../core/contacts/contacts-info.component';
import { CallCustomServiceComponent } from '../../core/twins/call-custom-service.component';
import { EmailFieldComponent, OrderSubmission, PassengerInfoEditComponent, PriceFooterComponent } from '../../form';
import { contentDeclarePage } from '../../orders/pages';
import { trainDetailPage } from '../pages';
import { trainInfoOf } from '../train';
import { TrainInfoComponent } from '../train-info.component';
import { TrainReserveService } from '../train-reserve.service';
import { TrainForm } from './train-form';

/** The form for booking seats on a train. */
@Component({
  selector: 'train-detail',
  imports: [
    AmountPipe,
    CallCustomServiceComponent,
    ContactsInfoComponent,
    EmailFieldComponent,
    IonContent,
    PassengerInfoEditComponent,
    PriceFooterComponent,
    TitleBarComponent,
    TrainInfoComponent,
  ],
  templateUrl: './train-detail.page.html',
  styleUrl: './train-detail.page.scss',
})
export class TrainDetailPage implements PageHooks {
  protected readonly params = pageParams(trainDetailPage);
  private readonly trains = inject(TrainReserveService);
  private readonly overlays = inject(Overlays);

  protected readonly ETrainSeatTypeText = ETrainSeatTypeText;
  protected readonly route = routeOf(this.params.searchObj);
  protected readonly trainInfo = trainInfoOf(this.params.trainDetail);
  protected readonly seat = this.params.seatDetail.seatInfo;
  /**
   * A shallow copy: setting a field on it doesn't change the contact in `params`, which is the one
   * `TrainForm` reads.
   */
  protected readonly contact = { ...this.params.contact };
  protected readonly people = new ChosenTravellers(inject(ConfigService), this.params.travellerList);
  protected readonly form = new TrainForm(this.params, this.people);
  protected readonly submission = new OrderSubmission({
    orderType: 'train',
    tripId: this.params.tripId,
    detailId: this.params.detailId,
    overlay: '订单提交中...',
    people: this.people,
  });

  /**
   * The form computes its passengers and totals from this list on each read, so refreshing the
   * travellers is enough and nothing has to be recalculated here.
   */
  pageWillEnter(): void {
    this.people.refresh();
  }

  /**
   * The literal type lets the template open just this one notice.
   */
  protected declarModel(num: 5): void {
    this.overlays.modal(contentDeclarePage, { num });
  }

  protected async submitOrder(): Promise<void> {
    const { form } = this;
    // The callback gives either the text of the first problem or the order to place. As
    // `problem()` has passed by then, `total` and `personNum` count the same people.
    await this.submission.submit(
      () =>
        form.problem() ?? {
          total: form.total,
          personNum: form.passengerInfoList.length,
          // The request is built only when `create` is called, because the reason for a premium
          // isn't known before.
          create: (premiumReason) => this.trains.createTrainOrder(form.createOrderData(premiumReason)),
        },
    );
  }
}
