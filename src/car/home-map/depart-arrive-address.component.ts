/*
 * Collects the start, the destination and, for a booking, the departure time. Both pickers end in
 * `goOn`, which does nothing until the form is complete and then gathers the device id and user
 * before opening the page with the offers. The chosen places aren't kept here but written into the
 * object that the page passes in, so other readers of that object see them too. The time and the
 * selected tab are this component's own state.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { DatePicker, Overlays, PageStack } from '@app/navigation';
import { date, now } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { type Position, type RidePlace } from '../core/car-order';
import { EOrderType } from '../core/car.enums';
import { ConfigService } from '../core/config.service';
import { type CarCity } from '../core/host-config';
import { LocationService } from '../core/location.service';
import { LoggerComponent } from '../core/logger.component';
import { MsgboxService, carTap } from '../core/msgbox.service';
import { TimeFormatPipe } from '../core/pipes';
import { type DepartArrivePlace, type RideEnd } from '../core/ride-requests';
import { callCarPage, searchModelPage } from '../pages';
import { getParams } from './new-ride';

/** The form for a ride. As soon as it is complete, the page with the offers opens. A button opens that page again. */
@Component({
  selector: 'depart-arrive-address',
  imports: [TimeFormatPipe],
  templateUrl: './depart-arrive-address.component.html',
  styleUrl: './depart-arrive-address.component.scss',
})
export class DepartArrivePplaceComponent extends LoggerComponent {
  readonly currentCity = input<CarCity>();
  /** The tab that is shown first. */
  readonly callCarType = input(EOrderType.NOW);
  /** The form writes the chosen places into this object, which belongs to the page. */
  readonly departArrivePlace = input.required<DepartArrivePlace>();
  readonly orderLoaction = input.required<Position>();

  protected readonly logName = '选择出发地目的地';
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly datePicker = inject(DatePicker);
  private readonly host = inject(ConfigService);
  private readonly cities = inject(LocationService);
  private readonly msgbox = inject(MsgboxService);
  /**
   * Separate from `opening`, because `choseTime` calls `goOn` while its own `choosing` work is
   * still running.
   */
  private readonly choosing = carTap();
  protected readonly opening = carTap({ failure: errorText });

  protected readonly tabs = [
    { name: '现在', type: EOrderType.NOW },
    { name: '预约', type: EOrderType.MAKE_TIME },
  ];
  /**
   * Can be set by the tabs, but falls back to the input's value whenever the input changes.
   */
  protected readonly orderType = linkedSignal(() => this.callCarType());
  protected takeCarTime?: string;
  private minDate = '';
  private maxDate = '';

  protected get isBooking(): boolean {
    return this.orderType() === EOrderType.MAKE_TIME;
  }

  protected callType(type: EOrderType): void {
    this.orderType.set(type);
    // The bounds count from the moment of this call, not from the opening of the picker. A call at
    // 10:00 allows times from 10:30 today until 10:00 two days later.
    this.minDate = now().add(30, 'minute').format();
    this.maxDate = now().add(2, 'day').format();
  }

  protected async choseTime(): Promise<void> {
    const bounds = { min: this.minDate, max: this.maxDate };
    await this.choosing.open(async () => {
      const options = { title: '选择用车时间', time: true, date: this.takeCarTime, ...bounds };
      const picked = await this.datePicker.pick(options);
      // Without a picked time, an earlier choice stays and no page opens.
      if (!picked) return;
      // Drops the seconds, so 10:42:37 becomes 10:42:00.
      this.takeCarTime = date(picked).startOf('minute').format();
      await this.goOn();
    });
  }

  protected async chosePlace(type: RideEnd): Promise<void> {
    // Declared outside the callback so that the steps below run after `choosing` has finished.
    let place: RidePlace | undefined;
    await this.choosing.open(async () => {
      const currentCity = await this.cities.cityToUse();
      const search = this.overlays.modal(searchModelPage, { currentCity, type }, { label: '搜索地点' });
      place = (await search.closed).data;
    });
    if (!place) return;
    place.address = place.detailAddress ?? place.address;
    // Puts a new object in place instead of changing the old one. `Whereabouts` compares object
    // identity to tell a chosen start from a suggested one.
    this.departArrivePlace()[type === 'depart' ? 'departPlace' : 'arrivePlace'] = place;
    // With both ends known, only the time of a booking can be missing, so the hint can name it.
    if (this.hasEnds && !this.isComplete) return this.msgbox.log('请选择预约时间');
    await this.goOn();
  }

  private get hasEnds(): boolean {
    const { departPlace, arrivePlace } = this.departArrivePlace();
    return !!departPlace.displayName && !!arrivePlace.displayName;
  }

  /**
   * An immediate ride needs just the two ends, and a booking needs a time as well.
   */
  protected get isComplete(): boolean {
    return this.hasEnds && !(this.isBooking && !this.takeCarTime);
  }

  protected async goOn(): Promise<void> {
    if (this.isComplete) await this.opening.open(() => this.emitPlace());
  }

  private async emitPlace(): Promise<void> {
    const departArrivePlace = this.departArrivePlace();
    const deviceId = await this.host.getDeviceId();
    const user = await this.host.getCurrentUserInfo();
    const form = {
      cityId: this.currentCity()!.id,
      orderType: this.orderType(),
      departArrivePlace,
      orderLoaction: this.orderLoaction(),
      takeCarTime: this.takeCarTime,
    };
    await this.stack.push(callCarPage, getParams(form, user, deviceId));
  }
}
