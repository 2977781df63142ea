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
import { type StoredTrip, type TripDefine, defaultTrip, formatHistoryTrip } from '../trip-define';
import { TripDraftService } from '../trip-draft.service';
import { PayerChoice } from './payer-choice';

/** The approved trip that the user is modifying. */
export interface Modification {
  query: TripQuery;
  tripPlanId?: string;
  approveId?: string;
  approved?: TripQuery;
}

/** The data of the trip application form, filled by `initiate`. */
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
  /** A message with the names of travellers who have left the company. */
  formerTravellers?: string;
  currentStaff!: Staff;
  modification: Modification | undefined = this.params.query && { ...this.params, query: this.params.query };
  /** The modified trip while another page covers the form. Not stored on the phone. */
  private modified?: StoredTrip;
  /** The earliest arrival that the user can choose. */
  nowDate = now();
  /** Whether the server has accepted the trip that the form still shows. */
  isSubmitted = false;

  get isModifiedTripPlan(): boolean {
    return !!this.modification;
  }

  /** The application with which the modified trip was approved. */
  get approved(): TripQuery | undefined {
    return this.modification?.approved ?? this.modification?.query;
  }

  /** Runs whenever the form appears, also after another page has covered it. */
  async initiate(): Promise<this> {
    this.history = tripHistory.get();
    this.currentStaff = await this.organisation.currentStaff();
    this.nowDate = now().add(1, 'hour');
    this.payer.startLookups(this.currentStaff);

    let stored: StoredTrip;
    let travellers: string[] | undefined;
    if (this.modification) {
      stored = this.modified ?? (await this.fromQuery(this.modification.query));
      travellers = stored.staffList;
    } else {
      stored = this.drafts.restore(this.tripData);
      travellers = [getSession().travellerIds, stored.staffList].find((ids) => ids?.length);
      if (!stored.feeCollected) stored = { ...stored, ...this.payer.lastUsed() };
    }
    const [trip] = await Promise.all([this.resolve(stored), this.setTravellers(travellers)]);
    trip.staffList = this.travellersIds;
    await this.payer.preset(trip, this.approved?.feeCollected);
    this.trip = trip;
    return this;
  }

  async setTravellers(ids?: readonly string[]): Promise<void> {
    // Colleagues chosen for a modification must not travel on the next application, too.
    if (this.modification) getSession().travellerIds = [];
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

  /** Removes the approver and travellers who have left the company, and returns messages about them. */
  async checkPeople(trip: TripDefine): Promise<string[]> {
    const ids = this.travellersIds;
    ModelRegistry.staff.forget(({ id }) => id !== this.currentStaff.id && ids.includes(id));
    const [ofApprover] = await Promise.all([
      this.payer.checkApprover(trip),
      // If this request fails, the server checks the travellers later.
      this.setTravellers(ids).catch(console.error),
    ]);
    return [ofApprover, this.formerTravellers].filter((complaint) => complaint !== undefined);
  }

  /** Empties the payer's field if the payer no longer exists. On a trip that has begun, the field would stay locked. */
  async checkPayer(trip: TripDefine): Promise<void> {
    const { feeCollected: payer, feeCollectedType } = trip;
    if (payer && !(await this.organisation.payer(payer.id, feeCollectedType))) trip.feeCollected = undefined;
  }

  async useHistory(entry: TripDefine): Promise<void> {
    const former = formatHistoryTrip(entry, 'reuse');
    const payer = await this.payer.offered(former.feeCollected);
    // If the user can no longer choose the payer of the recent trip, the form's payer stays.
    const { feeCollected, feeCollectedType, approveUser, newCostCenter } = this.trip;
    if (payer) former.feeCollected = payer;
    else Object.assign(former, { feeCollected, feeCollectedType, approveUser, newCostCenter });
    const [trip, approval] = await Promise.all([this.resolve(former), this.payer.approvalFor(former)]);
    // After a timeout, the user may have entered another trip, which this result must not replace.
    if (!mayAct()) return;
    this.payer.applyApproval(trip, approval);
    this.trip = trip;
    // Otherwise, travellers chosen before would replace these when the form appears again.
    getSession().travellerIds = [];
    await this.setTravellers(trip.staffList);
  }

  resetTrip(): void {
    this.trip = defaultTrip();
    this.tripData = undefined;
    this.isSubmitted = false;
    this.travellersIds = [this.currentStaff.id];
    this.travellersList = [this.currentStaff];
  }

  /** Keeps the data while another page, such as the login page, covers the form. */
  keep(): void {
    const { origin, destinationList } = this.trip;
    if (this.isSubmitted || !(origin || destinationList.length)) return;
    const trip = { ...this.trip, staffList: this.travellersIds };
    if (this.modification) {
      this.modified = trip;
      return;
    }
    this.tripData = undefined;
    storedTrip.set({ ...trip, regenerate: true });
  }

  destoryModfiyTripFlag(): void {
    this.modification = undefined;
  }

  private async fromQuery(query: TripQuery): Promise<StoredTrip> {
    const trip = await this.drafts.queryToTrip(query);
    return { ...trip, goBackPlace: trip.goBackPlace ?? trip.origin };
  }

  /** Replaces ids with records. The cost centre is always loaded again, because it may have been deleted. */
  private async resolve({ feeCollected, newCostCenterId, ...trip }: StoredTrip): Promise<TripDefine> {
    const isId = typeof feeCollected === 'string';
    const [payer, newCostCenter] = await Promise.all([
      isId ? this.organisation.payer(feeCollected, trip.feeCollectedType) : feeCollected,
      this.payers.getCostCenterById(newCostCenterId ?? trip.newCostCenter?.id),
    ]);
    return { ...trip, feeCollected: payer, newCostCenter };
  }
}
