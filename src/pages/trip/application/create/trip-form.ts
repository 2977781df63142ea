import { Injectable, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { getSession } from '@api/rpc/client';
import { pageParams } from '@app/navigation';
import { storedTrip, tripHistory } from '@app/services/trip-keys';
import { type Staff } from '@models/staff/staff';
import { type TripQuery } from '@models/trip/trip-query';
import { now } from '@shared/dates';
import { mayAct } from '@shared/work';
import { OrganisationService } from '../organisation.service';
import { createPage } from '../pages';
import { PayersService } from '../payers.service';
import { type StoredTrip, type TripDefine, defaultTrip, formatHistoryTrip, isBeforeNow } from '../trip-define';
import { TripDraftService } from '../trip-draft.service';
import { PayerChoice } from './payer-choice';

/** The approved trip that an application replaces. */
export interface Modification {
  query: TripQuery;
  tripPlanId?: string;
  approveId?: string;
}

/** What one application form holds, and how it is filled when the user comes to it. */
@Injectable()
export class TripForm {
  private readonly params = pageParams(createPage) ?? {};
  private readonly drafts = inject(TripDraftService);
  private readonly organisation = inject(OrganisationService);
  private readonly payers = inject(PayersService);

  readonly payer = inject(PayerChoice);
  private tripData = this.params.tripData;
  trip = defaultTrip();
  history: TripDefine[] = [];
  travellersIds: string[] = [];
  /** In the order of `travellersIds`. */
  travellersList: Staff[] = [];
  /** Names those who were to travel and have left the company: they are in the list no more. */
  formerTravellers?: string;
  currentStaff!: Staff;
  modification: Modification | undefined = this.params.query && { ...this.params, query: this.params.query };
  /** The modification as it was when something else came up. It goes with this form, and is never stored. */
  private modified?: StoredTrip;
  /** The earliest arrival that can be chosen. */
  nowDate = now();
  /** The server has the trip, which still stands here until something covers it. */
  isHandedIn = false;
  /** Whether the trip had begun when the form was entered. */
  isBefore = false;

  get isModifiedTripPlan(): boolean {
    return !!this.modification;
  }

  /** Fails where there is no record to show: without the user, or without the trip that is to be modified. */
  async initiate(): Promise<this> {
    this.history = tripHistory.get();
    this.currentStaff = await this.organisation.currentStaff();
    this.nowDate = now().add(1, 'hour');
    this.payer.actAs(this.currentStaff);

    let stored = this.drafts.restore(this.tripData);
    let travellers = [getSession().travellerIds, stored.staffList].find((ids) => ids?.length);
    if (this.modification) {
      stored = this.modified ?? (await this.fromQuery(this.modification.query));
      travellers = stored.staffList;
    }
    const [trip] = await Promise.all([this.resolve(stored), this.setTravellers(travellers)]);
    trip.staffList = this.travellersIds;
    await this.payer.preset(trip);
    this.trip = trip;
    this.isBefore = isBeforeNow(trip.beginDate, trip.destinationList[0]?.destinationPlace);
    return this;
  }

  /** Without ids, the user travels alone. */
  async setTravellers(ids?: readonly string[]): Promise<void> {
    const wanted = (this.travellersIds = ids?.length ? [...ids] : [this.currentStaff.id]);
    const staff = await Promise.all(wanted.map((id) => ModelRegistry.staff.get(id)));
    if (this.travellersIds !== wanted) return;
    const present = staff.filter((each) => !!each && !each.deletedAt) as Staff[];
    const names = staff.flatMap((each) => (each?.deletedAt ? each.name : []));
    this.formerTravellers =
      present.length < staff.length ? `出差人${names.join('、')}已离开公司，已从名单中移除` : undefined;
    this.travellersList = present.length ? present : [this.currentStaff];
    this.travellersIds = this.travellersList.map(({ id }) => id);
  }

  /** Asks anew whether approver and travellers are still there. Whoever is not stands in the form no more. */
  async complaintsOfPeople(trip: TripDefine): Promise<string[]> {
    const ids = this.travellersIds;
    ModelRegistry.staff.forget(({ id }) => id !== this.currentStaff.id && ids.includes(id));
    const [ofApprover] = await Promise.all([
      this.payer.complaintOfApprover(trip),
      // Where that can't be told, the server decides.
      this.setTravellers(ids).catch(console.error),
    ]);
    return [ofApprover, this.formerTravellers].filter((complaint) => complaint !== undefined);
  }

  async useHistory(entry: TripDefine): Promise<void> {
    const former = formatHistoryTrip(entry, 'reuse');
    const [trip, approval] = await Promise.all([this.resolve(former), this.payer.approvalFor(former)]);
    // Whoever was told that no answer comes may have begun another trip.
    if (!mayAct()) return;
    this.payer.settle(trip, approval);
    this.trip = trip;
    await this.setTravellers(trip.staffList);
  }

  resetTrip(): void {
    this.trip = defaultTrip();
    this.tripData = undefined;
    this.isBefore = false;
    this.isHandedIn = false;
    this.travellersIds = [this.currentStaff.id];
    this.travellersList = [this.currentStaff];
  }

  /** Something else comes up, such as the login page: whoever returns goes on with the form as it is. */
  keep(): void {
    const { origin, destinationList } = this.trip;
    if (this.isHandedIn || !(origin || destinationList.length)) return;
    const trip = { ...this.trip, staffList: this.travellersIds };
    if (this.modification) {
      this.modified = trip;
      return;
    }
    this.tripData = undefined;
    storedTrip.set({ ...trip, regenerate: true });
  }

  destoryModfiyTripFlag(): void {
    if (this.modification) storedTrip.remove();
    this.modification = undefined;
  }

  private async fromQuery(query: TripQuery): Promise<StoredTrip> {
    const trip = await this.drafts.queryToTrip(query);
    return { ...trip, goBackPlace: trip.goBackPlace ?? trip.origin };
  }

  /** Looks up what a record names by its id. The cost centre is always read again: it may be gone. */
  private async resolve({ feeCollected, newCostCenterId, ...trip }: StoredTrip): Promise<TripDefine> {
    const isId = typeof feeCollected === 'string';
    const [payer, newCostCenter] = await Promise.all([
      isId ? this.organisation.payer(feeCollected, trip.feeCollectedType) : feeCollected,
      this.payers.getCostCenterById(newCostCenterId ?? trip.newCostCenter?.id),
    ]);
    return { ...trip, feeCollected: payer, newCostCenter };
  }
}
