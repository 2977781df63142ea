import { daysBetween, now } from '@shared/dates';
import { type DestinationDefine, type TripDefine, asOnForm, isBeforeNow } from '../trip-define';

interface LockedForm {
  readonly trip: TripDefine;
  readonly isModifiedTripPlan: boolean;
}

/** The fields that are locked when the user modifies a trip that has already begun. */
export class TripLocks {
  constructor(private readonly form: LockedForm) {}

  /** If true, payer, travellers and origin are locked. */
  get tripBegun(): boolean {
    const { beginDate, destinationList } = this.form.trip;
    return this.form.isModifiedTripPlan && isBeforeNow(beginDate, destinationList[0]?.destinationPlace);
  }

  /** An empty approver field is never locked, because the modification may need an approver. */
  get approver(): boolean {
    return this.tripBegun && !!this.form.trip.approveUser;
  }

  city(position: number): boolean {
    return position ? this.arrivalPassed(this.form.trip.destinationList[position]) : this.tripBegun;
  }

  arrivalPassed({ beginDate, destinationPlace }: DestinationDefine): boolean {
    return this.form.isModifiedTripPlan && isBeforeNow(beginDate, destinationPlace);
  }

  /** If true, the departure time, the reason and the landmark are locked. */
  leavingDayPassed({ endDate, destinationPlace }: DestinationDefine): boolean {
    return this.form.isModifiedTripPlan && daysBetween(asOnForm(now(), destinationPlace), endDate) < 0;
  }
}
