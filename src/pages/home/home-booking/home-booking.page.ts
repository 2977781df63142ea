import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { ERR } from '@api/errors';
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
import { type Time, date, daysBetween, daysFromToday, daysUntil, now } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { latest } from '@shared/latest';
import { LoadedRecord } from '@shared/loaded-record';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { PageStateComponent } from '@ui/page-state.component';
import { reloadOnReturn } from '@ui/polling';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { ApprovedTripComponent } from '../approved-trip/approved-trip.component';
import { tripChosen } from '../approved-trip/trip-chosen';
import { localDates } from '../approved-trip/trip-dates';
import { approvedTripPage, homeBookingPage } from '../pages';
import { HomeBookingService } from './home-booking.service';
import { SearchBuilder } from './search-builder';
import { isExactly, isForTrip } from './trip-match';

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

  protected readonly form = new LoadedRecord(() => this.initPage());
  /** Tells the user for which travellers of the approved trip this search doesn't book. */
  protected readonly note = new LoadedRecord(() => this.noteOn(this.currentTrip!, this.staff!));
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
  /** The check-out, if the app has moved it after a later check-in. */
  private movedCheckOut: Time;

  constructor() {
    super();
    const show = (trip: AnyTripDetail) => {
      this.take(trip);
      void this.getCurrentTripInfo(trip);
    };
    this.bus.subscribe(tripChosen, show, inject(DestroyRef));
    reloadOnReturn(() => this.form.refresh());
  }

  /** The earliest date that the user can select: today, or tomorrow from 15:00 on. */
  private get nowDate() {
    return now().add(9, 'hour');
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
    if (this.kind) this.searches.fetchAhead(`${this.kind}-list`);
  }

  /** Trips may have been approved or cancelled in the meantime. */
  pageWillEnter(): void {
    void this.form.refresh();
  }

  private async initPage(): Promise<true> {
    const staff = await Staff.getCurrent();
    if (!staff) throw ERR.NEED_LOGIN();
    this.staff = staff;
    [this.NoNeedApproveUser, this.tripList] = await Promise.all([
      this.requests.needsNoApproval(staff),
      staff.getValidTripDetails({ budgetInfoType: this.bookingType }),
    ]);
    const { currentTrip: former, origin, destination } = this;
    this.currentTrip = this.tripList.find(({ id }) => id === former?.id);
    this.chooseTrip();
    if (this.currentTrip) return true;
    // Users who need no approval may have entered a search of their own. A reload keeps it, unless its day has passed.
    const isOwn = this.NoNeedApproveUser && !!(origin ?? destination) && !(former && isExactly(former, this.wanted));
    const [first] = this.tripList;
    this.take(first);
    if (first && !isOwn) await this.getCurrentTripInfo(first);
    else if (!(daysUntil(this.leaveDate) >= 0)) {
      this.leaveDate = daysFromToday(3, 18);
      this.arrivalDate = daysFromToday(4, 9);
    }
    return true;
  }

  private take(trip?: AnyTripDetail): void {
    this.currentTrip = trip;
    if (trip) void this.note.restart();
  }

  /** If the search is exactly another approved trip, the booking counts for that one. */
  private chooseTrip(): void {
    const fitting = this.tripList.filter((trip) => isExactly(trip, this.wanted));
    if (fitting.length && fitting.every(({ id }) => id !== this.currentTrip?.id)) this.take(fitting[0]);
  }

  private async noteOn(trip: AnyTripDetail, staff: Staff): Promise<string> {
    if (!(await this.tickets.isTraveller(staff, trip))) {
      return `您不在该行程的出差人之列，${this.NoNeedApproveUser ? '本次预订不计入该行程' : '请到“我的行程”为同事预订'}`;
    }
    const companions = await this.tickets.companionsOn(trip, staff);
    return companions && `本次只为您本人预订，不含同行的${companions}`;
  }

  /** Fills the form. If the user searches before the cities are loaded, `SearchBuilder` takes them from the trip. */
  private async getCurrentTripInfo(trip: AnyTripDetail): Promise<void> {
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
          if (this.currentTrip?.id !== trip.id) return;
          this.origin ??= origin;
          this.destination ??= destination;
          const [first, last] = localDates(trip, this.isHotel ? [origin] : [origin, destination]);
          if (this.leaveDate === early[0]) this.leaveDate = first;
          if (this.arrivalDate === early[1]) this.arrivalDate = last;
          this.chooseTrip();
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
    const chosen = await this.dialogs.createDialog({ page: selectCityPage, scope });
    // A trip may have been approved while the user was choosing.
    if (!chosen || this.locked) return;
    this[field] = chosen;
    this.chooseTrip();
  }

  protected changePlaces(): void {
    if (this.locked) return;
    [this.origin, this.destination] = [this.destination, this.origin];
    this.chooseTrip();
  }

  protected async openDate(field: 'leaveDate' | 'arrivalDate', title: string): Promise<void> {
    this[field] ??= now();
    const { leaveDate, nowDate } = this;
    const range = field === 'arrivalDate' ? { min: date(leaveDate).add(1, 'day'), since: leaveDate } : { min: nowDate };
    const chosen = await this.dates.pick({ title, date: this[field], ...range });
    if (!chosen || this.locked) return;
    this[field] = chosen;
    // A new check-in on or after the check-out also moves the check-out, and the number of nights stays. The check-out
    // then follows the check-in until the user chooses it.
    const nights = Math.max(1, daysBetween(leaveDate, this.arrivalDate));
    if (this.arrivalDate === this.movedCheckOut || daysBetween(this.leaveDate, this.arrivalDate) < 1) {
      this.arrivalDate = this.movedCheckOut = date(this.leaveDate).add(nights, 'day');
    }
    this.chooseTrip();
  }

  protected async search(): Promise<void> {
    const { staff, bookingType, kind, wanted } = this;
    if (!staff) return;
    const trip = this.isForTrip ? this.currentTrip : undefined;
    await this.searching.run(async () => {
      const travels = !trip || (await this.tickets.isTraveller(staff, trip));
      // Otherwise, the trip would count as booked, although its travellers have no ticket.
      if (!travels && !this.NoNeedApproveUser) return this.msgbox.log(await this.noteOn(trip, staff));
      const currentTrip = travels ? trip : undefined;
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
