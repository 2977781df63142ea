import { type Dayjs, type Time, date, daysBetween } from '@shared/dates';
import { topic } from '@shared/event-bus';

/** Published when the user taps the top of a hotel's page or of the list of hotels. `DateTimePage` then closes. */
export const hotelDetailCancel = topic('hotelDetail:cancel');

export interface StayParams {
  startDate: Time;
  endDate: Time;
  /** The planned stay. If undefined, `startDate` and `endDate` are used. */
  defaultStartDate?: Time;
  defaultEndDate?: Time;
  /** How many days earlier than planned the stay may begin, and how many days later it may end. */
  changeInArea?: number;
  changeOutArea?: number;
}

export interface StayDates {
  startDate: Date;
  endDate: Date;
}

export class Stay implements StayDates {
  startDate: Date;
  endDate: Date;
  readonly startMinDate: Dayjs;
  endMinDate: Dayjs;
  /** The latest check-out. The calendar for the check-in ends on the same day. */
  readonly maxDate: Dayjs;

  constructor({ startDate, endDate, defaultStartDate, defaultEndDate, changeInArea, changeOutArea }: StayParams) {
    this.startDate = date(startDate).toDate();
    this.endDate = date(endDate).toDate();
    const planned = date(defaultStartDate || startDate);
    this.startMinDate = planned.subtract(changeInArea ?? 0, 'day');
    // If the check-in is before the planned date, the user can check out on the day after this check-in.
    this.endMinDate = daysBetween(startDate, planned) > 0 ? date(startDate).add(1, 'day') : planned;
    this.maxDate = date(defaultEndDate || endDate).add(changeOutArea ?? 0, 'day');
  }

  /** 0 or negative if the check-out isn't after the check-in. */
  get nights(): number {
    return daysBetween(this.startDate, this.endDate);
  }

  get problem(): string | undefined {
    if (this.nights < 0) return '离店日期要大于入住日期';
    return this.nights === 0 ? '入住日期和离店日期不能相同' : undefined;
  }

  /** The check-out doesn't change. */
  checkInOn(day: Date): void {
    this.startDate = day;
    this.endMinDate = date(day).add(1, 'day');
  }
}
