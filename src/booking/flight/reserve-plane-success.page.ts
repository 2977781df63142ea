/*
 * Shows the status of the submitted order under a heading that fits the kind of request. Both come
 * from the `orderInfo` in the page parameters.
 */
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { EReserveStatus } from '../core/order.enums';
import { TicketStatusComponent } from '../orders';
import { reservePlaneSuccessPage } from './pages';

/**
 * The keys are the statuses that `orderInfo` can have on this page. A new status needs its own
 * title here.
 */
const titles = {
  [EReserveStatus.ORDER]: '机票订单已提交',
  [EReserveStatus.CHANGE]: '机票改签申请已提交',
  [EReserveStatus.RETURN]: '机票退票申请已提交',
};

/** Says that the supplier has received the request for a ticket, a change or a refund. */
@Component({
  selector: 'reserve-plane-success',
  imports: [IonContent, TicketStatusComponent, TitleBarComponent],
  template: `
    <ion-header [heading]="title" noBack />
    <ion-content><ticket-status [ticketInfo]="orderInfo" /></ion-content>
  `,
})
export class ReservePlaneSuccessPage {
  protected readonly orderInfo = pageParams(reservePlaneSuccessPage).orderInfo;
  /**
   * Reads `orderInfo`, so it must stay below that field: fields are set from top to bottom.
   */
  protected readonly title = titles[this.orderInfo.status];
}
