import { isBeforeToday } from '@shared/dates';
import { type DestinationDefine, type TripDefine, isBeforeNow } from '../trip-define';

interface LockedForm {
  readonly trip: TripDefine;
  readonly isModifiedTripPlan: boolean;
}

/** What can't be changed any more in a trip that is modified on the way. A new application has no locks. */
export class TripLocks {
  constructor(private readonly form: LockedForm) {}

  /** Locks payer, travellers and origin. */
  get tripBegun(): boolean {
    return this.form.isModifiedTripPlan && isBeforeNow(this.form.trip.beginDate);
  }

  /** A trip that began under an approval stream has no approver, and could not be modified without one. */
  get approver(): boolean {
    return this.tripBegun && !!this.form.trip.approveUser;
  }

  city(position: number): boolean {
    return position ? this.arrivalPassed(this.form.trip.destinationList[position]) : this.tripBegun;
  }

  arrivalPassed({ beginDate }: DestinationDefine): boolean {
    return this.form.isModifiedTripPlan && isBeforeNow(beginDate);
  }

  /** Locks the time of leaving, the reason and the landmark. */
  leavingDayPassed({ endDate }: DestinationDefine): boolean {
    return this.form.isModifiedTripPlan && isBeforeToday(endDate);
  }
}
