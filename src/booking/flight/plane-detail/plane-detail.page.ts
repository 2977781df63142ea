import { Component, inject } from '@angular/core';
import { Overlays, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '../../core/msgbox.service';
import { PassengerInfoComponent } from '../../core/passengers/passenger-info.component';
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

/** The form on which one price of a flight is ordered, or a ticket is changed to it. */
@Component({
  selector: 'plane-detail-page',
  imports: [
    EmailFieldComponent,
    IonButton,
    IonButtons,
    IonContent,
    PassengerInfoComponent,
    PassengerInfoEditComponent,
    PriceFooterComponent,
    TimePipe,
    TitleBarComponent,
  ],
  templateUrl: './plane-detail.page.html',
  styleUrl: './plane-detail.page.scss',
})
export class PlaneDetailPage {
  protected readonly params = pageParams(planeDetailPage);
  protected readonly form = new PlaneForm(this.params);
  protected readonly breakdown = this.form.breakdown;
  protected readonly submission = new OrderSubmission({
    orderType: 'plane',
    tripId: this.params.tripId,
    detailId: this.params.detailId,
    maySendAgain: true,
  });

  private readonly planes = inject(PlaneReserveService);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);

  protected planeModel(): void {
    const options = { cover: 'clear', label: '航班详情' } as const;
    this.overlays.modal(planeModelPage, { flightDetail: this.form.line, getTicket: false }, options);
  }

  /** 1: the platform's declaration, 2: dangerous goods, 3: the rules of this price. */
  protected declarModel(num: 1 | 2 | 3): void {
    this.overlays.modal(contentDeclarePage, { num, refundChangeInfo: this.params.cabinDetail.infoChange });
  }

  protected async submitOrder(): Promise<void> {
    const problem = this.form.problem();
    if (problem) return this.msgbox.log(problem);
    const { total, passengerInfoList } = this.form;
    await this.submission.submit({ total, personNum: passengerInfoList.length, create: (why) => this.create(why) });
  }

  private create(premiumReason: OverSpends): Promise<{ tradeId: string }> {
    const order = this.form.createData(premiumReason);
    return this.form.isChange ? this.planes.createPlaneChangeOrder(order) : this.planes.createPlaneOrder(order);
  }
}
