/*
 * Lets the user rate a finished ride with a score and a comment, and shows the driver alongside.
 * The driver is loaded on its own, so a failure there gives a message and doesn't block the
 * rating. Sending passes the collected appraisal to CarService, and the success page replaces this
 * one once the reply confirms it.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { PagePlace, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { reasonOr } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { Refusal } from '@shared/refusal';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ShownDriver, driverOf } from '../core/car-order';
import { CarService, succeeded } from '../core/car.service';
import { MsgboxService, carTap } from '../core/msgbox.service';
import { type Appraisal } from '../core/ride-requests';
import { DriverInfoComponent } from '../driver/driver-info.component';
import { appraiseSuccessPage, publishAppraisePage } from '../pages';
import { CfRateComponent } from './cf-rate.component';

/** The user can rate the ride even if the driver's data couldn't be loaded. */
@Component({
  imports: [CfRateComponent, DriverInfoComponent, IonButton, IonButtons, IonContent, TitleBarComponent],
  templateUrl: './publish-appraise.page.html',
  styleUrl: './publish-appraise.page.scss',
})
export class PublishAppraisePage implements OnInit {
  private readonly place = inject(PagePlace);
  private readonly cars = inject(CarService);
  private readonly msgbox = inject(MsgboxService);

  protected readonly longestComment = 40;
  /**
   * This one object collects the input and is sent as it is. The score starts at 5, so a user who
   * doesn't touch the stars sends 5.
   */
  protected readonly appraiseParam: Appraisal = { id: pageParams(publishAppraisePage).orderId, score: 5, comment: '' };
  protected readonly sending = carTap({ failure: reasonOr('评价失败，请重新操作') });
  protected readonly driver = new LoadedRecord(() => this.orderInit(), {
    failed: (error) => this.msgbox.log(reasonOr('订单详情获取失败，重新获取')(error)),
  });

  ngOnInit(): void {
    void this.driver.reload();
  }

  protected publishAppraise(): void {
    void this.sending.run(async () => {
      const reply = await this.cars.publishAppraise(this.appraiseParam);
      // A refusal arrives as a normal reply, so it is turned into an error here. That keeps the
      // user on this page and lets the failure handler of sending deal with it.
      if (!succeeded(reply)) throw new Refusal('', reply.message ?? '');
      await this.place.giveWayTo(appraiseSuccessPage);
    });
  }

  private async orderInit(): Promise<ShownDriver> {
    const order = await this.cars.getOrderDetail({ id: this.appraiseParam.id });
    // An order without a driver counts as a failed load, so driverOf isn't called for it and the
    // failed handler above shows the message.
    if (!order.driver) throw new Error('The order names no driver');
    return driverOf(order);
  }
}
