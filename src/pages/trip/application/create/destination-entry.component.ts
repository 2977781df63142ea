import { Component, inject, input } from '@angular/core';
import { DatePicker } from '@app/navigation';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { type LandmarkOptions, type MapPlace } from '@widgets/map/map-params';
import { SelectorMapComponent } from '@widgets/map/selector-map.component';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { selectCityPage, selectReasonPage } from '../pages';
import { type DestinationDefine, asOnForm, setArrival, timeText } from '../trip-define';
import { TripForm } from './trip-form';
import { type TripLocks } from './trip-locks';

/** A destination on the trip application form. Changes the `destination` object directly. */
@Component({
  selector: 'destination-entry',
  imports: [AntCalendarInputComponent, SelectorMapComponent],
  templateUrl: './destination-entry.component.html',
  styleUrl: './destination-entry.component.scss',
})
export class DestinationEntryComponent {
  readonly destination = input.required<DestinationDefine>();
  readonly position = input.required<number>();
  readonly locks = input.required<TripLocks>();

  protected readonly form = inject(TripForm);
  protected readonly icons = ['icon-addr-one', 'icon-addr-two', 'icon-addr-three'];
  protected readonly landmarkOptions: LandmarkOptions = { done: (landmark) => this.setLandmark(landmark) };

  private readonly dialogs = inject(ModalDlgService);
  private readonly calendar = inject(DatePicker);
  private readonly msgbox = inject(MsgboxService);
  /** The departure that the user chose. A later arrival may move it, and a corrected arrival brings it back. */
  private wantedLeaving?: string | null;

  protected async changeDestinationInfo(): Promise<void> {
    if (this.locks().city(this.position())) return;
    const stay = this.destination();
    const scope = { title: '目的地选择', val: stay.destinationPlace };
    const city = await this.dialogs.createDialog({ page: selectCityPage, scope });
    if (city) Object.assign(stay, { destinationPlace: city, hotelPlace: '', businessDistrict: '', hotelName: '' });
  }

  protected async openBeginDate(): Promise<void> {
    const stay = this.destination();
    const arrival = await this.calendar.pick({
      title: '最晚到达',
      date: stay.beginDate,
      min: this.earliest(stay),
      time: true,
    });
    if (arrival) setArrival(stay, arrival, (this.wantedLeaving ??= stay.endDate));
  }

  protected async openEndDate(): Promise<void> {
    const stay = this.destination();
    const min = stay.beginDate ?? this.earliest(stay);
    const leaving = await this.calendar.pick({ title: '最早离开', date: stay.endDate, min, since: min, time: true });
    if (!leaving) return;
    stay.endDate = timeText(leaving);
    this.wantedLeaving = undefined;
  }

  /** The modal writes the reason into `destination` itself. */
  protected async selectReason(): Promise<void> {
    const destination = this.destination();
    if (this.locks().leavingDayPassed(destination)) return;
    await this.dialogs.createDialog({ page: selectReasonPage, scope: { destination } });
  }

  private earliest({ destinationPlace }: DestinationDefine): string {
    return asOnForm(this.form.nowDate, destinationPlace);
  }

  private setLandmark({ point, title }: MapPlace): void {
    if (!point?.lat || !point.lng) return this.msgbox.log('获取住宿位置失败');
    const position = `${point.lat},${point.lng}`;
    Object.assign(this.destination(), { hotelPlace: position, businessDistrict: position, hotelName: title });
  }
}
