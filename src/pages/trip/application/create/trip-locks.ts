import { daysBetween, now } from '@shared/dates';
import { type DestinationDefine, type TripDefine, asOnForm, isBeforeNow } from '../trip-define';
import { type Modification } from './trip-form';

interface LockedForm {
  readonly trip: TripDefine;
  readonly isModifiedTripPlan: boolean;
  readonly modification?: Pick<Modification, 'query'>;
}

/** The fields that are locked when the user modifies a trip that has already begun. */
export class TripLocks {
  constructor(private readonly form: LockedForm) {}

  /** If true, the travellers are locked. */
  get tripBegun(): boolean {
    const { beginDate, destinationList } = this.form.trip;
    return this.form.isModifiedTripPlan && isBeforeNow(beginDate, destinationList[0]?.destinationPlace);
  }

  get payer(): boolean {
    return this.isApproved(this.form.trip.feeCollected, this.form.modification?.query.feeCollected);
  }

  get approver(): boolean {
    return this.isApproved(this.form.trip.approveUser, this.form.modification?.query.approveUser?.id);
  }

  get origin(): boolean {
    return this.isApproved(this.form.trip.origin, this.form.modification?.query.originPlace);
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

  /**
   * Only a value of the approved trip is locked. An empty field may need a value, which the user can then correct.
   */
  private isApproved(value: { id?: string } | null | undefined, approvedId: string | null | undefined): boolean {
    return this.tripBegun && !!value && value.id === approvedId;
  }
}
