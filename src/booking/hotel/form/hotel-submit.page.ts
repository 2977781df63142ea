/*
 * Connects the booking form for a hotel with the travellers, the submission of the order and the
 * event bus. `HotelForm` works out prices and mistakes, `OrderSubmission` receives them through
 * callbacks, and `HotelReserveService` creates the order. The travellers object is shared by the
 * form and the submission, so both see the same people. A renewed hotel arrives as an event and
 * changes the form while the page is open.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { Overlays, type PageHooks, PagePlace, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { TitleBarComponent } from '@ui/title-bar.component';
import { BookingExit } from '../../core/booking-exit';
import { bookAgain } from '../../core/booking-result';
import { ChosenTravellers } from '../../core/chosen-travellers';
import { ConfigService } from '../../core/config.service';
import { ContactsInfoComponent } from '../../core/contacts/contacts-info.component';
import { offerRefused } from '../../core/offer-topics';
import { CallCustomServiceComponent } from '../../core/twins/call-custom-service.component';
import { EmailFieldComponent, OrderSubmission, PriceFooterComponent } from '../../form';
import { CheckInPersonComponent } from '../check-in-person.component';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { hotelSubmitPage } from '../pages';
import { hotelRenewed } from './form-params';
import { HotelForm } from './hotel-form';
import { HotelInfoComponent } from './hotel-info.component';

/** The booking form for hotel rooms. */
@Component({
  selector: 'hotel-submit',
  imports: [
    CallCustomServiceComponent,
    CheckInPersonComponent,
    ContactsInfoComponent,
    EmailFieldComponent,
    HotelInfoComponent,
    IonContent,
    PriceFooterComponent,
    TitleBarComponent,
  ],
  templateUrl: './hotel-submit.page.html',
  styles: `
    .cf-notice {
      margin: var(--cf-gap);
      border-radius: var(--cf-radius);
    }
    .value > * {
      display: block;
    }
    .value > b {
      color: var(--cf-text);
    }
  `,
})
export class HotelSubmitPage implements PageHooks {
  protected readonly params = pageParams(hotelSubmitPage);
  private readonly place = inject(PagePlace);
  private readonly overlays = inject(Overlays);
  private readonly exit = inject(BookingExit);
  private readonly hotels = inject(HotelReserveService);
  private readonly bus = inject(EventBus);

  /**
   * The order of these fields matters: `people` reads `params`, and `form` and `submission` take
   * `people` when they are created.
   */
  protected readonly people = new ChosenTravellers(inject(ConfigService), this.params.hotelInfoParams.travellerList);
  protected readonly form = new HotelForm(this.params, this.people);
  protected readonly submission = new OrderSubmission({
    orderType: 'hotel',
    tripId: this.params.tripId,
    detailId: this.params.detailId,
    failure: errorText,
    people: this.people,
  });

  constructor() {
    // Passing the `DestroyRef` ties the subscription to this page, so that a closed page's form
    // gets no more renewals.
    this.bus.subscribe(hotelRenewed, (hotel) => this.form.renew(hotel), inject(DestroyRef));
  }

  pageWillEnter(): void {
    this.people.refresh();
  }

  async hotelSubmit(): Promise<void> {
    const { form } = this;
    // When this returns false, the alert is already on the screen, so the caller has no message of
    // its own to show. The check is apart from `problem()` because the alert also offers to book
    // again.
    const mayContinue = () => {
      const isEnough = form.checkRoomCount();
      if (!isEnough) this.showConfirmRoom();
      return isEnough;
    };
    // The form is read inside the callback, so a renewal before that moment is included in the
    // total. If `problem()` returns a text, the callback returns that text and no order is
    // described.
    await this.submission.submit(
      () =>
        form.problem() ?? {
          total: form.total,
          personNum: form.customerList.length,
          mayContinue,
          // The request is built when `create` is called, not earlier, because the reasons for
          // overspending are known only then.
          create: (premiumReason) => this.hotels.creatHotelOrder(form.orderParam(premiumReason)),
        },
    );
  }

  private showConfirmRoom(): void {
    // Published as soon as the alert opens, whichever button the user then taps.
    this.bus.publish(offerRefused);
    this.overlays.alert({
      title: '剩余房间数量不足',
      message: '酒店剩余房间数不足预订数量，请调整房间数或重新预订',
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '重新预订', handler: () => this.toIndex() },
      ],
    });
  }

  private toIndex(): void {
    this.exit.finishFun(bookAgain('hotel', this.params, this.place));
  }
}
