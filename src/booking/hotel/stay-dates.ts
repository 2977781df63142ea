import { inject } from '@angular/core';
import { type OverlayRef, Overlays } from '@app/navigation';
import { type Time, daysUntil, formatDate, inZone, now } from '@shared/dates';
import { cachedAnswer } from '@shared/timeouts';
import { type BookingCity } from '../core/booking-search';
import { bookingTap } from '../core/booking-tap';
import { ConfigService } from '../core/config.service';
import { dateTimePage } from '../entry/pages';
import { type StayDays } from './detail/detail-params';

type MovableDays = ReturnType<typeof movableDaysOf>;

/** By how many days a stay may begin earlier and end later. It can't begin before today. */
export function movableDaysOf(days: number, inDate: Time, zone?: string) {
  if (days < 0) return { changeInArea: 0, changeOutArea: 0 };
  return { changeInArea: Math.min(days, daysUntil(inZone(inDate, zone))), changeOutArea: days };
}

/**
 * Past nights can't be booked, so a stay that has begun starts today. A stay without a night left doesn't change. `zone`
 * is the hotel's time zone.
 */
export function nightsLeft({ inDate = '', outDate = '' }: StayDays, zone?: string): StayDays {
  const today = formatDate(now(), 'YYYY-MM-DD', zone);
  return { inDate: inDate < today && today < outDate ? today : inDate, outDate };
}

/** Lets the user move a stay, as far as the host app allows. Create this object in an injection context. */
export class StayDates {
  private readonly config = inject(ConfigService);
  private readonly overlays = inject(Overlays);
  private readonly choosing = bookingTap();
  private leeway?: () => Promise<MovableDays>;
  private modal?: OverlayRef;

  /** `defaultTime` has the days that were planned for the trip, or else the days of the first search. */
  constructor(
    readonly defaultTime: StayDays,
    private readonly city: BookingCity,
  ) {}

  get dateModalIsOpen(): boolean {
    return !!this.modal;
  }

  /** Asks the host app how far the stay may move. `zoneIsKnown` loads the city's time zone. */
  changeDateArea(zoneIsKnown?: () => Promise<void>): void {
    this.leeway = cachedAnswer(async () => {
      const [{ days }] = await Promise.all([this.config.getAvailableRangeDate(), zoneIsKnown?.()]);
      return movableDaysOf(days, this.defaultTime.inDate, this.city.timezone);
    });
    this.leeway().catch(console.error);
  }

  /** Opens `DateTimePage` on the part of the screen under the element `below`. The rest of the page stays usable. */
  async choose({ inDate, outDate }: StayDays, below: Element): Promise<StayDays | undefined> {
    const { inDate: defaultStartDate, outDate: defaultEndDate } = this.defaultTime;
    // If the host app doesn't say how far the stay may move, the user can only make the stay shorter.
    let leeway: MovableDays = { changeInArea: 0, changeOutArea: 0 };
    const ask = async () => {
      const known = await this.leeway?.().catch(console.error);
      if (known) leeway = known;
    };
    // The task of this `Tap` ends before the modal opens. Otherwise the tapped button, which stays visible above the
    // modal, would look busy.
    if (!(await this.choosing.open(ask))) return undefined;
    const modal = this.overlays.modal(
      dateTimePage,
      { defaultStartDate, defaultEndDate, startDate: inDate, endDate: outDate, ...leeway },
      { cover: 'lower', top: `${below.getBoundingClientRect().bottom}px`, label: '入住和离店日期' },
    );
    this.modal = modal;
    const { data } = await modal.closed;
    if (this.modal === modal) this.modal = undefined;
    const textOf = (day: Date) => formatDate(day, 'YYYY-MM-DD');
    return data ? { inDate: textOf(data.startDate), outDate: textOf(data.endDate) } : undefined;
  }

  closeDateModal(): void {
    void this.modal?.close();
  }
}
