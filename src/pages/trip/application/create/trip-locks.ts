import { type TripQuery } from '@models/trip/trip-query';
import { date, daysBetween, now } from '@shared/dates';
import { type DestinationDefine, type TripDefine, asOnForm, isBeforeNow } from '../trip-define';

interface LockedForm {
  readonly trip: TripDefine;
  readonly approved?: TripQuery;
}

/** The fields that are locked when the user modifies a trip that has already begun. */
export class TripLocks {
  constructor(private readonly form: LockedForm) {}

  /** Whether the approved trip has begun. The travellers are then locked. */
  get tripBegun(): boolean {
    const [first] = this.form.approved?.destinationPlacesInfo ?? [];
    return !!first && date(first.leaveDate ?? first.latestArrivalDateTime).isBefore(now());
  }

  get payer(): boolean {
    return this.isApproved(this.form.trip.feeCollected, this.form.approved?.feeCollected);
  }

  get approver(): boolean {
    return this.isApproved(this.form.trip.approveUser, this.form.approved?.approveUser?.id);
  }

  get origin(): boolean {
    return this.isApproved(this.form.trip.origin, this.form.approved?.originPlace);
  }

  city(position: number): boolean {
    return position ? this.arrivalPassed(this.form.trip.destinationList[position]) : this.tripBegun;
  }

  arrivalPassed({ beginDate, destinationPlace }: DestinationDefine): boolean {
    return this.tripBegun && isBeforeNow(beginDate, destinationPlace);
  }

  /** If true, the departure time, the reason and the landmark are locked. */
  leavingDayPassed({ endDate, destinationPlace }: DestinationDefine): boolean {
    return this.tripBegun && daysBetween(asOnForm(now(), destinationPlace), endDate) < 0;
  }

  /** Locks only what was approved. The user can fill in an empty field, and correct what they have entered there. */
  private isApproved(value: { id?: string } | null | undefined, approvedId: string | null | undefined): boolean {
    return this.tripBegun && !!value && value.id === approvedId;
  }
}
