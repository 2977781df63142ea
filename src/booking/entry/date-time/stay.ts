import { type Dayjs, type Time, date, daysBetween } from '@shared/dates';
import { topic } from '@shared/event-bus';

/** A hotel page that is left says so, and the modal of dates over it closes. */
export const hotelDetailCancel = topic('hotelDetail:cancel');

export interface StayParams {
  startDate: Time;
  endDate: Time;
  /** The stay that the trip plans. Without it, `startDate` and `endDate` stand in. */
  defaultStartDate?: Time;
  defaultEndDate?: Time;
  /** By how many days the stay may begin before the planned one, and end after it. */
  changeInArea?: number;
  changeOutArea?: number;
}

export interface StayDates {
  startDate: Date;
  endDate: Date;
}

/** Check-in and check-out while they are being chosen, and the days that can be chosen for each. */
export class Stay implements StayDates {
  startDate: Date;
  endDate: Date;
  readonly startMinDate: Dayjs;
  endMinDate: Dayjs;
  /** The last day for check-in and check-out. */
  readonly maxDate: Dayjs;

  constructor({ startDate, endDate, defaultStartDate, defaultEndDate, changeInArea, changeOutArea }: StayParams) {
    this.startDate = date(startDate).toDate();
    this.endDate = date(endDate).toDate();
    const planned = date(defaultStartDate || startDate);
    this.startMinDate = planned.subtract(changeInArea ?? 0, 'day');
    // A stay that has moved ahead of the plan may end there, too.
    this.endMinDate = daysBetween(startDate, planned) > 0 ? date(startDate).add(1, 'day') : planned;
    this.maxDate = date(defaultEndDate || endDate).add(changeOutArea ?? 0, 'day');
  }

  /** 0 or fewer while the check-in has passed the check-out. */
  get nights(): number {
    return daysBetween(this.startDate, this.endDate);
  }

  get problem(): string | undefined {
    if (this.nights < 0) return '离店日期要大于入住日期';
    return this.nights === 0 ? '入住日期和离店日期不能相同' : undefined;
  }

  /** The check-out stays where it is. */
  checkInOn(day: Date): void {
    this.startDate = day;
    this.endMinDate = date(day).add(1, 'day');
  }
}
