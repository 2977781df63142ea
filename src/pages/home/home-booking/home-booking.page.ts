import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { DatePicker, PageStack, Tap, pageParams } from '@app/navigation';
import { BookingFormatService } from '@app/packages/booking-format.service';
import { BookingSearchService } from '@app/packages/booking-search.service';
import { type BookingCity } from '@app/packages/entry-services';
import { TripTicketsService } from '@app/packages/trip-tickets.service';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { kindCodes } from '@models/booking-kinds';
import { type Place } from '@models/place/place';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { createPage, selectCityPage } from '@pages/trip/application/pages';
import { kindWith } from '@shared/booking-kinds';
import { type Time, date, daysBetween, daysFromToday, now } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { latest } from '@shared/latest';
import { LoadedRecord } from '@shared/loaded-record';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { ApprovedTripComponent } from '../approved-trip/approved-trip.component';
import { tripChosen } from '../approved-trip/trip-chosen';
import { localDates } from '../approved-trip/trip-dates';
import { approvedTripPage, homeBookingPage } from '../pages';
import { HomeBookingService } from './home-booking.service';
import { SearchBuilder } from './search-builder';
import { isForTrip } from './trip-match';

const { FLIGHT, TRAIN, HOTEL } = EBudgetInfoType;
const EBookingType2Str: Partial<Record<EBudgetInfoType, string>> = {
  [TRAIN]: '火车',
  [FLIGHT]: '飞机',
  [HOTEL]: '住宿',
};

const journeyDates = [{ field: 'leaveDate', label: '出发日期' }] as const;
const stayDates = [
  { field: 'leaveDate', label: '入住日期' },
  { field: 'arrivalDate', label: '离店日期' },
] as const;

/**
 * The quick search for flights, trains or hotels. An approved trip sets the places and dates. Only users who need no
 * approval can change these, or search without a trip.
 */
@Component({
  imports: [
    AntCalendarInputComponent,
    ApprovedTripComponent,
    IonContent,
    IonFooter,
    PageStateComponent,
    TitleBarComponent,
  ],
  templateUrl: './home-booking.page.html',
  styleUrl: './home-booking.page.scss',
})
export class HomeBookingPage extends PageBase implements OnInit {
  private readonly stack = inject(PageStack);
  private readonly requests = inject(HomeBookingService);
  private readonly dialogs = inject(ModalDlgService);
  private readonly dates = inject(DatePicker);
  private readonly msgbox = inject(MsgboxService);
  private readonly format = inject(BookingFormatService);
  private readonly builder = inject(SearchBuilder);
  private readonly searches = inject(BookingSearchService);
  private readonly tickets = inject(TripTicketsService);
  private readonly tripTurn = latest();

  protected readonly bookingType = pageParams(homeBookingPage).bookingType;
  private readonly kind = kindWith(kindCodes, 'budgetType', this.bookingType);
  protected readonly isHotel = this.bookingType === HOTEL;
  protected readonly title = EBookingType2Str[this.bookingType];
  protected readonly dateRows = this.isHotel ? stayDates : journeyDates;
  /** The earliest date that the user can select: today, or tomorrow from 15:00 on. */
  private readonly nowDate = now().add(9, 'hour');

  protected readonly form = new LoadedRecord(() => this.initPage());
  /** The names of the other travellers on the approved trip, for whom this search doesn't book. */
  protected readonly companions = new LoadedRecord(() => this.tickets.companionsOn(this.currentTrip!, this.staff!));
  protected readonly searching = new Tap();
  private staff?: Staff;
  /** Whether the user may book without an approved trip. */
  protected NoNeedApproveUser = false;
  protected tripList: AnyTripDetail[] = [];
  protected currentTrip?: AnyTripDetail;
  /** The departure city. For hotels, the city of the stay. */
  protected origin?: Place | BookingCity;
  protected destination?: Place | BookingCity;
  /** The day of departure or check-in. */
  protected leaveDate: Time;
  /** The day of check-out. */
  protected arrivalDate: Time;

  constructor() {
    super();
    const show = (trip: AnyTripDetail) => {
      this.currentTrip = trip;
      void this.getCurrentTripInfo();
    };
    this.bus.subscribe(tripChosen, show, inject(DestroyRef));
  }

  /** Whether the places and dates are read-only. */
  protected get locked(): boolean {
    return !this.form.value || (!!this.tripList.length && !this.NoNeedApproveUser);
  }

  /** If the search no longer matches the approved trip, the trip's budget and payer don't apply. */
  protected get isForTrip(): boolean {
    return !!this.currentTrip && isForTrip(this.currentTrip, this.wanted);
  }

  private get wanted() {
    const { origin, destination, leaveDate, arrivalDate } = this;
    return { origin, destination, leaveDate, arrivalDate };
  }

  ngOnInit(): void {
    void this.form.reload();
    if (this.kind) this.searches.fetchAhead(`${this.kind}-list`);
  }

  private async initPage(): Promise<true | undefined> {
    this.staff = await Staff.getCurrent();
    if (!this.staff) return undefined;
    const { staff } = this;
    [this.NoNeedApproveUser, this.tripList] = await Promise.all([
      this.requests.needsNoApproval(staff),
      staff.getValidTripDetails({ budgetInfoType: this.bookingType }),
    ]);
    if (this.tripList.length) {
      this.currentTrip = this.tripList[0];
      await this.getCurrentTripInfo();
    } else {
      this.leaveDate = daysFromToday(3, 18);
      this.arrivalDate = daysFromToday(4, 9);
    }
    return true;
  }

  /** Fills the form. If the user searches before the cities are loaded, `SearchBuilder` takes them from the trip. */
  private async getCurrentTripInfo(): Promise<void> {
    const trip = this.currentTrip!;
    void this.companions.restart();
    const { city } = trip as TripDetailHotel;
    const { deptCity, arrivalCity } = trip as TripDetailTraffic;
    this.origin = this.destination = undefined;
    const early = localDates(trip, []);
    [this.leaveDate, this.arrivalDate] = early;
    const codes = this.isHotel ? [city] : [deptCity, arrivalCity];
    try {
      await this.tripTurn(
        () => Promise.all(codes.map((code) => this.format.formatToBookingCity(code))),
        ([origin, destination]) => {
          this.origin ??= origin;
          this.destination ??= destination;
          const [first, last] = localDates(trip, this.isHotel ? [origin] : [origin, destination]);
          if (this.leaveDate === early[0]) this.leaveDate = first;
          if (this.arrivalDate === early[1]) this.arrivalDate = last;
        },
      );
    } catch (error) {
      this.msgbox.log(errorText(error));
    }
  }

  protected goTripList(): void {
    const { bookingType, currentTrip } = this;
    if (currentTrip) void this.stack.push(approvedTripPage, { bookingType, currentTrip });
  }

  protected async selectCity(field: 'origin' | 'destination', title: string): Promise<void> {
    if (this.locked) return;
    const scope = { title, val: this[field] };
    this[field] = (await this.dialogs.createDialog({ page: selectCityPage, scope })) ?? this[field];
  }

  protected changePlaces(): void {
    if (this.locked) return;
    [this.origin, this.destination] = [this.destination, this.origin];
  }

  protected async openDate(field: 'leaveDate' | 'arrivalDate', title: string): Promise<void> {
    this[field] ??= now();
    const { leaveDate, nowDate } = this;
    const range = field === 'arrivalDate' ? { min: date(leaveDate).add(1, 'day'), since: leaveDate } : { min: nowDate };
    const chosen = await this.dates.pick({ title, date: this[field], ...range });
    if (!chosen) return;
    this[field] = chosen;
    // A new check-in on or after the check-out also moves the check-out, and the number of nights stays.
    const nights = Math.max(1, daysBetween(leaveDate, this.arrivalDate));
    if (daysBetween(this.leaveDate, this.arrivalDate) < 1) this.arrivalDate = date(this.leaveDate).add(nights, 'day');
  }

  protected async search(): Promise<void> {
    const { staff, bookingType, kind, wanted } = this;
    if (!staff) return;
    const currentTrip = this.isForTrip ? this.currentTrip : undefined;
    await this.searching.run(async () => {
      const search = await this.builder.build({ staff, currentTrip, ...wanted }, bookingType);
      if (typeof search === 'string') return this.msgbox.log(search);
      if (currentTrip && !(await this.tickets.mayBookFor(staff, currentTrip))) return;
      // Not awaited, because this promise never settles if the user just goes back. The button would stay busy.
      if (kind) this.searches.open(`${kind}List`, search, this.stack).catch(console.error);
    });
  }

  /** Opens the trip application with the values of this form. */
  protected submit(): void {
    void this.stack.push(createPage, { tripData: { ...this.wanted, bookingType: this.bookingType } });
  }
}
