// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { now } from '@shared/dates';
import { type NamedValue } from '@ui/choice/named-value';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ECertificateType, ETrainSeatType, ITravelerTypeType } from '../core/booking.enums';
import { ChosenTravellers } from '../core/chosen-travellers';
import { ConfigService } from '../core/config.service';
import { ContactInfoEditComponent } from '../core/contacts/contact-info-edit.component';
import { ContactsInfoComponent } from '../core/contacts/contacts-info.component';
import { SearchTravellerComponent } from '../core/contacts/search-traveller.component';
import { CountDownComponent } from '../core/count-down/count-down.component';
import { MsgboxService } from '../core/msgbox.service';
import { OrderInfoComponent, type TicketLine } from '../core/order-info/order-info.component';
import { EReserveStatus } from '../core/order.enums';
import { PassengerInfoComponent } from '../core/passengers/passenger-info.component';
import { type Passenger } from '../core/traveller';
import { AvatarComponent } from '../core/twins/avatar.component';
import { CalendarComponent } from '../core/twins/calendar.component';
import { CallCustomServiceComponent } from '../core/twins/call-custom-service.component';
import { SortSelectComponent } from '../core/twins/sort-select.component';
import { PassengerInfoEditComponent } from '../form';
import { TicketStatusComponent } from '../orders';
import { type TicketInfo } from '../orders/pages';

/** The shared components of the booking package, with sample data. */
@Component({
  imports: [
    AvatarComponent,
    CalendarComponent,
    CallCustomServiceComponent,
    ContactInfoEditComponent,
    ContactsInfoComponent,
    CountDownComponent,
    IonContent,
    OrderInfoComponent,
    PassengerInfoComponent,
    PassengerInfoEditComponent,
    SearchTravellerComponent,
    SortSelectComponent,
    TicketStatusComponent,
    TitleBarComponent,
  ],
  templateUrl: './booking-widgets.page.html',
  styles: 'avatar { width: 40px; height: 40px }',
})
export class BookingWidgetsPage {
  protected readonly msgbox = inject(MsgboxService);
  protected isSearching = false;

  /**
   * The two passengers cover different cases: the first has a full document and a ticket number,
   * the second is an external traveller with a long name and an empty `idNo`. The small spread
   * objects only group the properties. No key occurs twice, so their order does not matter.
   */
  protected readonly passengers: Passenger[] = [
    {
      ...{ staffId: 'staff', fullName: '林晓舟', mobile: '13800000002' },
      ...{ certificateType: ECertificateType.ID, idNo: '330106199203150027', ticketNo: '781-2436590187' },
    },
    {
      ...{ staffId: 'contact', fullName: '买买提艾力·阿不都热合曼', mobile: '13700001001' },
      ...{ certificateType: ECertificateType.ID, idNo: '', itravelerType: ITravelerTypeType.EXTERNAL_TRAVELER },
    },
  ];
  /**
   * Wraps each passenger as a traveller: `lastCheckType` names the key of `CertificatesObj` under
   * which the document is stored, so the two must match. The documents are the objects of
   * `passengers`, not copies, and that field must be initialised first. `inject` works here
   * because field initialisers run while Angular creates the page.
   */
  protected readonly people = new ChosenTravellers(
    inject(ConfigService),
    this.passengers.map((document) => ({
      lastCheckType: document.certificateType,
      CertificatesObj: { [document.certificateType]: document },
      itravelerType: document.itravelerType,
    })),
  );
  protected readonly contact = { name: '林晓舟', mobile: '13800000002' };
  /**
   * Belongs to the same person as `contact` and the first passenger, so name, phone and document
   * number should be changed in all three places.
   */
  protected readonly ticket: TicketLine = {
    ...{ passengerName: '林晓舟', phoneNumber: '13800000002', ticketNo: 'E284731906' },
    ...{ seatType: ETrainSeatType.SECOND_SEAT, seatNum: '05车12F号' },
    ...{ cardType: ECertificateType.ID, idCard: '330106199203150027' },
  };

  protected readonly filters: NamedValue[] = [
    { name: '全部', value: 'ALL' },
    { name: '我预订的机票', value: 'reserve' },
  ];
  /**
   * Starts with the second filter. It is the object from the list itself, not a copy, so a
   * comparison by identity finds it.
   */
  protected filter = this.filters[1];
  protected readonly today = now();
  protected readonly inAYear = now().add(1, 'year');
  /**
   * Counted from the creation of the page: the moment is fixed then and does not move on while the
   * page stays open.
   */
  protected readonly soon = now().add(5, 'minute');

  /**
   * One result for each of three statuses and order types, with different optional fields left
   * out: the train has no `tmc` or `allPrice`, and the hotel has no prices. In the first,
   * `allPrice` is (1000 + 50) × 2 = 2100.
   */
  protected readonly results: TicketInfo[] = [
    {
      status: EReserveStatus.ORDER,
      orderType: 'plane',
      tmc: 'meiya',
      allPrice: 2100,
      price: 1000,
      tax: 50,
      peopleNum: 2,
    },
    { status: EReserveStatus.CHANGE, orderType: 'train', price: 553, tax: 0, peopleNum: 1 },
    { status: EReserveStatus.RETURN, orderType: 'hotel', tmc: 'ctrip', peopleNum: 1 },
  ];
}
