/*
 * Lets the user refund a ticket, or change a flight to another day. The ticket comes from the
 * page's parameters, and the chosen reason is the state that both ways share. A refund is sent to
 * the service, and only after it was accepted does a success page take the place of this one. A
 * change sends nothing from here: it opens the list of flights with search data made from the old
 * ticket and the new day.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { DatePicker, Overlays, PagePlace, PageStack, pageParams } from '@app/navigation';
import { formatDate, now } from '@shared/dates';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { bookingTap } from '../../core/booking-tap';
import { ContactsInfoComponent } from '../../core/contacts/contacts-info.component';
import { JourneyCardComponent } from '../../core/journey-ends/journey-card.component';
import { JourneyEndsComponent } from '../../core/journey-ends/journey-ends.component';
import { MsgboxService } from '../../core/msgbox.service';
import { PassengerInfoComponent } from '../../core/passengers/passenger-info.component';
import { planeListPage, planeModelPage, reservePlaneSuccessPage } from '../../flight/pages';
import { reserveTrainSuccessPage } from '../../train/pages';
import { contentDeclarePage, refundChangeTicketPage } from '../pages';
import { RefundService } from './refund.service';
import {
  type PlaneRequest,
  changeOf,
  flightText,
  reasonsFor,
  refundBodyOf,
  refundInfoOf,
  shortReason,
} from './request';

/** Asks for the reason, then requests the refund of a ticket, or searches for a flight on another day. */
@Component({
  selector: 'refund-change-ticket',
  imports: [
    ContactsInfoComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    JourneyCardComponent,
    JourneyEndsComponent,
    PassengerInfoComponent,
    TimePipe,
    TitleBarComponent,
  ],
  templateUrl: './refund-change-ticket.page.html',
})
export class RefundChangeTicketPage {
  protected readonly request = pageParams(refundChangeTicketPage);
  /**
   * Requests for trains allow only `changeType` 1, so 改签 appears for flights alone.
   */
  protected readonly action = this.request.changeType === 0 ? '改签' : '退票';
  protected readonly flightText = flightText;
  /**
   * Holds the shortened text, which is also what is sent. For flights, both the refund and the
   * change stop with a message until a reason is chosen.
   */
  protected reason = '';
  protected changeDate?: Date;

  private readonly refunds = inject(RefundService);
  private readonly msgbox = inject(MsgboxService);
  private readonly datePicker = inject(DatePicker);
  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  /**
   * Shared by the sheet of reasons and the choice of a day, whereas the refund has a tap of its
   * own.
   */
  private readonly choosing = bookingTap();
  private readonly refunding = bookingTap({
    overlay: '退票中',
    // If the service doesn't answer, the user returns to the page below, which shows the order.
    outcome: { at: '订单', open: () => this.stack.pop() },
  });

  declarModel(): void {
    const { refundChangeInfo } = this.request.reserveDetail;
    this.overlays.modal(contentDeclarePage, { num: 3, refundChangeInfo });
  }

  planeModel({ flightDetail }: PlaneRequest): void {
    this.overlays.modal(planeModelPage, { flightDetail }, { cover: 'clear', label: '航班详情' });
  }

  openReason(): void {
    const reasons = reasonsFor(this.request).map((text) => ({
      text,
      handler: () => (this.reason = shortReason(text)),
    }));
    const buttons = [...reasons, { text: '取消', role: 'cancel' }];
    // The callback returns the sheet's `closed`, which tells `choosing` when the choice is over.
    void this.choosing.open(() => this.overlays.actionSheet({ buttons }).closed);
  }

  conform(): void {
    // A train needs no reason here, because `refundBodyOf` leaves it out of the request.
    if (this.request.tripType === 'plane' && !this.reason) return this.msgbox.log('请选择退票原因');
    // This toast appears even after an alert with the service's message, because that alert doesn't say that the refund
    // failed.
    void this.refunding.run(() => this.refund(), { failure: '退票失败，请重新操作！' });
  }

  getDateTime(request: PlaneRequest): void {
    void this.choosing.open(async () => {
      const min = now();
      // The picker starts at the day chosen last or, the first time, at the day of the booked
      // flight.
      const planned = this.changeDate ?? formatDate(request.tripObj.departCity.time, 'YYYY-MM-DD');
      const day = await this.datePicker.pick({ date: planned, min, max: min.add(1, 'year') });
      // Leaving the picker without a day keeps the earlier choice and opens no list.
      if (!day) return;
      // Stored before the reason is checked, so a user who still has to choose a reason finds the
      // same day when the picker opens again.
      this.changeDate = day;
      if (!this.reason) return this.msgbox.log('请选择改签原因');
      await this.stack.push(planeListPage, changeOf(request, this.reason, formatDate(day, 'YYYY-MM-DD')));
    });
  }

  private async refund(): Promise<void> {
    const { request } = this;
    const refund = refundBodyOf(request, this.reason);
    const orderInfo = refundInfoOf(request);
    switch (request.tripType) {
      case 'plane':
        // Rejects if the refund wasn't accepted, which skips the success page and leaves the
        // failure to `refunding`.
        await this.refunds.refundPlaneTicket(refund);
        await this.place.giveWayTo(reservePlaneSuccessPage, { orderInfo });
        break;
      case 'train':
        await this.refunds.refundTrainTicket(refund);
        await this.place.giveWayTo(reserveTrainSuccessPage, { orderInfo });
        break;
      default:
        // Fails to compile if a new kind of trip is added to the requests without a case above.
        request satisfies never;
    }
  }
}
