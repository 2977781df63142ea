import { Component, type OnInit, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { PageStack, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { EBudgetInfoType, bookingText } from '@models/trip/trip.enums';
import { date } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { reloadOnReturn } from '@ui/polling';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { approvedTripPage } from '../pages';
import { ApprovedTripComponent } from './approved-trip.component';
import { tripChosen } from './trip-chosen';

export interface ApprovedTripParams {
  bookingType: EBudgetInfoType;
  /** The trip that is selected on the booking page. */
  currentTrip: AnyTripDetail;
}

/** The user selects the approved journey or hotel stay to book. */
@Component({
  imports: [ApprovedTripComponent, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './approved-trip.page.html',
})
export class ApprovedTripPage extends PageBase implements OnInit {
  private readonly stack = inject(PageStack);
  private readonly msgbox = inject(MsgboxService);
  private readonly params = pageParams(approvedTripPage);

  protected readonly bookingType = this.params.bookingType;
  protected currentTrip = this.params.currentTrip;
  protected trips: AnyTripDetail[] = [];
  protected readonly groups = new LoadedRecord(() => this.getGroups(), {
    failed: (error) => this.msgbox.log(errorText(error)),
  });

  constructor() {
    super();
    reloadOnReturn(() => this.groups.refresh());
  }

  ngOnInit(): void {
    void this.groups.reload();
  }

  private async getGroups(): Promise<{ title: string; trips: AnyTripDetail[] }[]> {
    const staff = await Staff.getCurrent();
    if (!staff) throw ERR.NEED_LOGIN();
    this.trips = await staff.getValidTripDetails({ budgetInfoType: this.bookingType });
    const trips = [...this.trips].sort((a, b) => this.startOf(a) - this.startOf(b));
    return (['待预订', '待支付', '已预订'] as const).map((state) => ({
      // The title doesn't say 已预订, because the booking may be another traveller's.
      title: state === '已预订' ? '已有订单' : state,
      trips: trips.filter(({ reserveStatus }) => bookingText(reserveStatus) === state),
    }));
  }

  private startOf(trip: AnyTripDetail): number {
    const isHotel = this.bookingType === EBudgetInfoType.HOTEL;
    return date(isHotel ? (trip as TripDetailHotel).checkInDate : (trip as TripDetailTraffic).leaveDate).valueOf();
  }

  protected async selected(trip: AnyTripDetail): Promise<void> {
    this.currentTrip = trip;
    if (await this.stack.pop()) this.bus.publish(tripChosen, trip);
  }
}
