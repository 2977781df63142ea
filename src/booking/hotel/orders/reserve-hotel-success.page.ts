/*
 * Tells the user that a hotel order has been submitted, and hands the order from the page's
 * parameters to the status component.
 */
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { TicketStatusComponent } from '../../orders';
import { reserveHotelSuccessPage } from '../pages';

/** Says that the supplier has received a request, such as a cancellation. */
@Component({
  selector: 'reserve-hotel-success',
  imports: [IonContent, TicketStatusComponent, TitleBarComponent],
  template: `
    <ion-header heading="酒店订单已提交" noBack />
    <ion-content><ticket-status [ticketInfo]="params.orderInfo" [isApp]="params.isApp === true" /></ion-content>
  `,
})
export class ReserveHotelSuccessPage {
  /**
   * `isApp` is optional, so the template compares it with true: if the caller leaves it out, the
   * status component gets false and not undefined.
   */
  protected readonly params = pageParams(reserveHotelSuccessPage);
}
