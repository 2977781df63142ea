import { Injectable, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { lastApproveUser, lastCostCenter, lastFeeCollected, lastFeeCollectedType } from '@app/services/trip-keys';
import { type Staff } from '@models/staff/staff';
import { EFeeCollectedType } from '@models/trip/trip.enums';
import { withTimeout, answerTimeout, retryAfter } from '@shared/timeouts';
import { type PayerResult } from '../pages';
import { PayersService } from '../payers.service';
import { type FeeCollector, type Named, type TripDefine } from '../trip-define';

const { DEPARTMENT, PROJECT } = EFeeCollectedType;

/**
 * The approver of trips that a department or project pays for. Without `hasProcess` and `isFixed`, the user can choose
 * the approver.
 */
interface Approval {
  hasProcess?: boolean;
  isFixed?: boolean;
  approver?: Named;
}

/** Sets a trip's payer, approver and cost centre. Remembers the user's choices for the next trip. */
@Injectable()
export class PayerChoice {
  /** If true, the server finds the approvers, so the form doesn't ask for one. */
  companyHasApprovalProcess = false;
  isApproverFixed = false;

  /** Whether all trips of the company share one approval process. Never changes back to false. */
  private hasCommonProcess = false;
  private readonly payers = inject(PayersService);
  private staff!: Staff;
  /** The projects and departments that the user can choose today. */
  private ownPayers!: Promise<FeeCollector[][]>;
  private processSought!: Promise<void>;
  private enteredAt = 0;

  /** Starts the requests whose results `preset` needs. */
  startLookups(staff: Staff): void {
    this.staff = staff;
    this.enteredAt = Date.now();
    this.ownPayers = withTimeout(Promise.all([staff.getInUseProjects(), staff.getDepartments()]), answerTimeout / 2);
    // `preset` handles a failure.
    this.ownPayers.then(forgetFormerPayer, () => {});
    this.processSought = this.seekCommonProcess();
  }

  private async seekCommonProcess(): Promise<void> {
    const asked = this.payers.getApprovalProcessByCompanyId(this.staff.companyId);
    const processes = await withTimeout(asked, answerTimeout / 2).catch(console.error);
    this.hasCommonProcess ||= !!processes?.length;
  }

  lastUsed(): Pick<TripDefine, 'feeCollected' | 'feeCollectedType' | 'newCostCenter'> {
    return {
      feeCollected: lastFeeCollected.get(),
      feeCollectedType: lastFeeCollectedType.get(),
      newCostCenter: lastCostCenter.get() || undefined,
    };
  }

  /** The payer's current data. Undefined if the user can no longer choose this payer. */
  async offered(payer: FeeCollector | undefined): Promise<FeeCollector | undefined> {
    // If the lists can't be loaded, the form keeps the known payer.
    const own: (FeeCollector | undefined)[][] = await this.ownPayers.catch(() => [[payer]]);
    return own.flat().find((each) => each?.id === payer?.id);
  }

  /**
   * Fills in the default payer, approver and cost centre. If a request fails, fields may stay empty.
   *
   * A modified trip keeps the payer with which it was approved, unless the user has only one other payer now.
   */
  async preset(trip: TripDefine, approvedPayerId: string | undefined): Promise<void> {
    const { feeCollected: former } = trip;
    const keepsPayer = !!approvedPayerId && former?.id === approvedPayerId;
    if (!keepsPayer) trip.feeCollected = await this.offered(former);
    await this.getDepartment(trip, former).catch(console.error);
    await this.processSought;
    // After slow requests, the next ones get a shorter timeout. Otherwise, the whole page would time out.
    const limit = Date.now() - this.enteredAt < answerTimeout / 2 ? answerTimeout / 2 : retryAfter;
    const [approval] = await Promise.all([
      this.approvalFor(trip, limit),
      (keepsPayer && trip.newCostCenter) || this.getCostCenter(trip, limit),
    ]);
    this.applyApproval(trip, approval);
  }

  /** Prefers the trip's approver if the user may choose one, or if the server doesn't answer. */
  async approvalFor(
    { feeCollected: payer, feeCollectedType, approveUser }: TripDefine,
    limit = answerTimeout / 2,
  ): Promise<Approval> {
    if (!payer) return {};
    const approval = this.approvalOf(payer, feeCollectedType, () => this.usualApprover(payer, approveUser));
    const known = await withTimeout(approval, limit).catch(console.error);
    if (known) return known;
    const isOwn = approveUser?.id === this.staff.id;
    return this.hasCommonProcess ? { hasProcess: true } : { approver: isOwn ? undefined : approveUser };
  }

  /** Applies the result of `approvalFor` to the trip that the form will show. */
  applyApproval(trip: TripDefine, { hasProcess = false, isFixed = false, approver }: Approval): void {
    this.companyHasApprovalProcess = hasProcess;
    this.isApproverFixed = isFixed;
    trip.approveUser = approver;
  }

  /**
   * Changes the payer, the approver and the cost centre. Changes nothing if the request for the approver fails, or if
   * `isWanted` returns false after the answer.
   */
  async choosePayer(trip: TripDefine, { type, value }: PayerResult, isWanted = () => true): Promise<void> {
    const approval = await this.approvalOf(value, type, async () =>
      value.managerId ? this.headOf(value) : trip.approveUser,
    );
    if (!isWanted()) return;

    if (trip.feeCollected?.id !== value.id) {
      trip.newCostCenter = undefined;
      lastCostCenter.set('');
    }
    trip.feeCollectedType = type;
    trip.feeCollected = value;
    this.applyApproval(trip, approval);
    await this.getCostCenter(trip);
    lastFeeCollectedType.set(trip.feeCollectedType);
    lastFeeCollected.set(trip.feeCollected);
    this.chooseApprover(trip, trip.approveUser);
  }

  chooseApprover(trip: TripDefine, approver: Named | undefined): void {
    trip.approveUser = approver;
    if (!this.companyHasApprovalProcess) lastApproveUser.set(approver);
  }

  /** If the approver has left the company, removes them from the form and returns a message for the user. */
  async checkApprover(trip: TripDefine): Promise<string | undefined> {
    const approver = trip.approveUser;
    if (!approver || this.companyHasApprovalProcess) return undefined;
    ModelRegistry.staff.forget(({ id }) => id === approver.id);
    if (!(await hasLeft(approver))) return undefined;
    this.isApproverFixed = false;
    this.chooseApprover(trip, undefined);
    return `审批人${approver.name ?? ''}已离开公司，请重新选择审批人`;
  }

  chooseCostCenter(trip: TripDefine, costCenter: Named): void {
    trip.newCostCenter = costCenter;
    lastCostCenter.set(costCenter);
  }

  /** If the user has only one department or project, makes it the payer. */
  private async getDepartment(trip: TripDefine, former: FeeCollector | undefined): Promise<void> {
    const [projects, departments] = await this.ownPayers;
    const [only, ...others] = [...projects, ...departments];
    if (!only || others.length || only.id === trip.feeCollected?.id) return;
    trip.feeCollectedType = projects.length ? PROJECT : DEPARTMENT;
    trip.feeCollected = only;
    // These belong to the former payer. Without one, the cost centre may be the user's last choice for this payer.
    trip.approveUser = undefined;
    if (former) trip.newCostCenter = undefined;
  }

  /** If the company lets the user choose the approver, `usual` finds the default one. */
  private async approvalOf(
    payer: FeeCollector,
    type: EFeeCollectedType | undefined,
    usual: () => Promise<Named | undefined>,
  ): Promise<Approval> {
    const [departmentId, projectId] = type === DEPARTMENT ? [payer.id, null] : [null, payer.id];
    const [fixedId, stream] = await Promise.all([
      this.payers.getApproveUser(this.staff, payer.id, type),
      this.payers.getApprovalStreamByStaff(this.staff.id, departmentId, projectId),
    ]);
    if (this.hasCommonProcess || stream.length) return { hasProcess: true };
    const fixed = await staffOf(fixedId);
    if (fixed) return { isFixed: true, approver: fixed };
    return { approver: await usual() };
  }

  /** The approver of this trip, else of the last trip, else the head of the department or project. */
  private async usualApprover(payer: FeeCollector, named: Named | undefined): Promise<Named | undefined> {
    for (const each of [named, lastApproveUser.get()]) {
      if (each && each.id !== this.staff.id && !(await hasLeft(each))) return each;
    }
    return this.headOf(payer);
  }

  /** Undefined if the user is the head, because nobody approves their own trip. */
  private async headOf(payer: FeeCollector): Promise<Staff | undefined> {
    return payer.managerId === this.staff.id ? undefined : staffOf(payer.managerId);
  }

  /** Sets the cost centre if there is only one. Otherwise, keeps the trip's own if the user can choose it today. */
  private async getCostCenter(trip: TripDefine, limit = answerTimeout / 2): Promise<void> {
    const payer = trip.feeCollected;
    if (!payer) return;
    const candidates = await withTimeout(this.payers.getCostCenters(payer.id), limit).catch(console.error);
    if (!candidates?.length || trip.feeCollected !== payer) return;
    const [first, ...others] = candidates;
    trip.newCostCenter = others.length ? candidates.find(({ id }) => id === trip.newCostCenter?.id) : first;
  }
}

/** If the user can't choose the last payer any more, its approver and cost centre must not be filled in, either. */
function forgetFormerPayer(ownPayers: FeeCollector[][]): void {
  const last = lastFeeCollected.get();
  if (!last || ownPayers.flat().some(({ id }) => id === last.id)) return;
  for (const key of [lastFeeCollected, lastFeeCollectedType, lastApproveUser, lastCostCenter]) key.remove();
}

/** Whether this person has left the company. False if the request fails, because the server checks this later. */
async function hasLeft({ id }: Named): Promise<boolean> {
  try {
    return !(await staffOf(id));
  } catch {
    return false;
  }
}

/** Undefined if this person has left the company. */
async function staffOf(id: string | null | undefined): Promise<Staff | undefined> {
  const staff = await ModelRegistry.staff.get(id);
  return staff && !staff.deletedAt ? staff : undefined;
}
