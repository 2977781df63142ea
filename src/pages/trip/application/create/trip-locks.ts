import { daysBetween, now } from '@shared/dates';
import { type DestinationDefine, type TripDefine, asOnForm, isBeforeNow } from '../trip-define';

interface LockedForm {
  readonly trip: TripDefine;
  readonly isModifiedTripPlan: boolean;
}

/** What can't be changed any more in a trip that is modified on the way. A new application has no locks. */
export class TripLocks {
  constructor(private readonly form: LockedForm) {}

  /** Locks payer, travellers and origin. */
  get tripBegun(): boolean {
    const { beginDate, destinationList } = this.form.trip;
    return this.form.isModifiedTripPlan && isBeforeNow(beginDate, destinationList[0]?.destinationPlace);
  }

  /** A trip that began under an approval stream has no approver, and could not be modified without one. */
  get approver(): boolean {
    return this.tripBegun && !!this.form.trip.approveUser;
  }

  city(position: number): boolean {
    return position ? this.arrivalPassed(this.form.trip.destinationList[position]) : this.tripBegun;
  }

  arrivalPassed({ beginDate, destinationPlace }: DestinationDefine): boolean {
    return this.form.isModifiedTripPlan && isBeforeNow(beginDate, destinationPlace);
  }

  /** Locks the time of leaving, the reason and the landmark. */
  leavingDayPassed({ endDate, destinationPlace }: DestinationDefine): boolean {
    return this.form.isModifiedTripPlan && daysBetween(asOnForm(now(), destinationPlace), endDate) < 0;
  }
}
