import { inject } from '@angular/core';
import { type OverlayRef, Overlays } from '@app/navigation';
import { type Time, daysUntil, inZone } from '@shared/dates';
import { keptOnceKnown } from '@shared/patience';
import { type BookingCity } from '../core/booking-search';
import { bookingTap } from '../core/booking-tap';
import { ConfigService } from '../core/config.service';
import { dateTimePage } from '../entry/pages';
import { type StayDays } from './detail/detail-params';

type Leeway = ReturnType<typeof leewayOf>;

/** By how many days a stay may begin earlier and end later than planned. It never begins before the city's today. */
export function leewayOf(days: number, inDate: Time, zone?: string) {
  if (days < 0) return { changeInArea: 0, changeOutArea: 0 };
  return { changeInArea: Math.min(days, daysUntil(inZone(inDate, zone))), changeOutArea: days };
}

/** Lets the user of list or detail move the stay, as far as the host allows. Make it where `inject` works. */
export class StayDates {
  private readonly config = inject(ConfigService);
  private readonly overlays = inject(Overlays);
  private readonly choosing = bookingTap();
  private leeway?: () => Promise<Leeway>;
  private modal?: OverlayRef;

  /** `defaultTime` is the stay that the trip plans, else that with which the search began. */
  constructor(
    readonly defaultTime: StayDays,
    private readonly city: BookingCity,
  ) {}

  get dateModalIsOpen(): boolean {
    return !!this.modal;
  }

  /** Asks how far the stay may move, once the city's zone is known. */
  changeDateArea(zoneIsKnown?: () => Promise<void>): void {
    this.leeway = keptOnceKnown(async () => {
      const [{ days }] = await Promise.all([this.config.getAvailableRangeDate(), zoneIsKnown?.()]);
      return leewayOf(days, this.defaultTime.inDate, this.city.timezone);
    });
    this.leeway().catch(console.error);
  }

  /** Opens the modal below a part of the page, which stays in use. Nothing where the user gives it up. */
  async choose({ inDate, outDate }: StayDays, below: Element): Promise<StayDays | undefined> {
    const { inDate: defaultStartDate, outDate: defaultEndDate } = this.defaultTime;
    // Where the host can't say, the stay may only become shorter.
    let leeway: Leeway = { changeInArea: 0, changeOutArea: 0 };
    const ask = async () => {
      const known = await this.leeway?.().catch(console.error);
      if (known) leeway = known;
    };
    // What was tapped stays in use over the modal, and so does not look busy by then.
    if (!(await this.choosing.open(ask))) return undefined;
    const modal = this.overlays.modal(
      dateTimePage,
      { defaultStartDate, defaultEndDate, startDate: inDate, endDate: outDate, ...leeway },
      { cover: 'lower', top: `${below.getBoundingClientRect().bottom}px`, label: '入住和离店日期' },
    );
    this.modal = modal;
    const { data } = await modal.closed;
    if (this.modal === modal) this.modal = undefined;
    return data ? { inDate: data.startDate, outDate: data.endDate } : undefined;
  }

  closeDateModal(): void {
    void this.modal?.close();
  }
}
