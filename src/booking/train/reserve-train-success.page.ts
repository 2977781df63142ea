/*
 * Shows the outcome of a train request from the data in the page parameters. The status of the
 * order picks the title, and `<ticket-status>` shows the rest.
 */
import { Component } from '@angular/core';
import { type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { EReserveStatus } from '../core/order.enums';
import { picturesKnown } from '../core/pictures-known';
import { TicketStatusComponent } from '../orders';
import { type TicketInfo } from '../orders/pages';
import { reserveTrainSuccessPage } from './pages';

/**
 * The record is partial: a status without an entry gives an undefined title.
 */
const titles: Partial<Record<EReserveStatus, string>> = {
  [EReserveStatus.ORDER]: '火车订单已提交',
  [EReserveStatus.RETURN]: '火车退票申请已提交',
};

/** Says that the supplier has received the request for a ticket or a refund. */
@Component({
  selector: 'reserve-train-success',
  imports: [IonContent, TicketStatusComponent, TitleBarComponent],
  template: `
    <ion-header [heading]="title" noBack />
    <ion-content><ticket-status [ticketInfo]="ticketInfo" [isApp]="!!params.isApp" /></ion-content>
  `,
})
export class ReserveTrainSuccessPage implements PageHooks {
  readonly pageCanEnter = picturesKnown();

  /**
   * Has to stay above `title` and `ticketInfo`, because fields are initialised in order and both
   * read it.
   */
  protected readonly params = pageParams(reserveTrainSuccessPage);
  protected readonly title = titles[this.params.orderInfo.status];
  /**
   * The spread comes first, so the train type and the zero tax replace whatever the caller passed.
   */
  protected readonly ticketInfo: TicketInfo = { ...this.params.orderInfo, orderType: 'train', tax: 0 };
}
