import { Injectable, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { lastApproveUser, lastCostCenter, lastFeeCollected, lastFeeCollectedType } from '@app/services/trip-keys';
import { type Staff } from '@models/staff/staff';
import { EFeeCollectedType } from '@models/trip/trip.enums';
import { inTime, patience, secondTry } from '@shared/patience';
import { type PayerResult } from '../pages';
import { PayersService } from '../payers.service';
import { type FeeCollector, type Named, type TripDefine } from '../trip-define';

const { DEPARTMENT, PROJECT } = EFeeCollectedType;

/** Who decides on the trips of a payer. Where nothing is known of it, the user is asked. */
interface Approval {
  hasProcess?: boolean;
  isFixed?: boolean;
  approver?: Named;
}

/** Who pays for a trip, and what follows from it: the approver and the cost centre. Choices are kept for the next trip. */
@Injectable()
export class PayerChoice {
  /** The server finds the approvers of what this payer pays, so the form asks for none. */
  companyHasApprovalProcess = false;
  isApproverFixed = false;

  /** Whether the server finds the approvers of all trips of the company. Once found, that holds as long as the form. */
  private hasCommonProcess = false;
  private readonly payers = inject(PayersService);
  private staff!: Staff;
  /** The projects and departments that the user belongs to. */
  private ownPayers!: Promise<FeeCollector[][]>;
  private processSought!: Promise<void>;
  private enteredAt = 0;

  /** Begins to ask what `preset` waits for. */
  actAs(staff: Staff): void {
    this.staff = staff;
    this.enteredAt = Date.now();
    this.ownPayers = inTime(Promise.all([staff.getInUseProjects(), staff.getDepartments()]), patience / 2);
    // `preset` hears of it.
    this.ownPayers.catch(() => {});
    this.processSought = this.seekCommonProcess();
  }

  private async seekCommonProcess(): Promise<void> {
    const asked = this.payers.getApprovalProcessByCompanyId(this.staff.companyId);
    const processes = await inTime(asked, patience / 2).catch(console.error);
    this.hasCommonProcess ||= !!processes?.length;
  }

  /** Fills in what the user would choose anyway. A request that fails leaves the rest to the user. */
  async preset(trip: TripDefine): Promise<void> {
    const ownPayerId = trip.feeCollected?.id;
    await this.presetLastUsed(trip);
    await this.getDepartment(trip).catch(console.error);
    await this.processSought;
    const hasCostCenter = trip.feeCollected?.id === ownPayerId && !!trip.newCostCenter;
    // Who has waited in vain once doesn't wait as long again: the page would be given up.
    const limit = Date.now() - this.enteredAt < patience / 2 ? patience / 2 : secondTry;
    const [approval] = await Promise.all([
      this.approvalFor(trip, limit),
      hasCostCenter || this.getCostCenter(trip, limit),
    ]);
    this.settle(trip, approval);
  }

  /**
   * For a trip that comes with its payer. The approver that it names stays where the traveller has a choice, and where
   * the server can't tell.
   */
  async approvalFor(
    { feeCollected: payer, feeCollectedType, approveUser }: TripDefine,
    limit = patience / 2,
  ): Promise<Approval> {
    if (!payer) return {};
    const approval = this.approvalOf(payer, feeCollectedType, () => this.usualApprover(payer, approveUser));
    const known = await inTime(approval, limit).catch(console.error);
    if (known) return known;
    const isOwn = approveUser?.id === this.staff.id;
    return this.hasCommonProcess ? { hasProcess: true } : { approver: isOwn ? undefined : approveUser };
  }

  /** For the trip that stands in the form from now on. */
  settle(trip: TripDefine, { hasProcess = false, isFixed = false, approver }: Approval): void {
    this.companyHasApprovalProcess = hasProcess;
    this.isApproverFixed = isFixed;
    trip.approveUser = approver;
  }

  /**
   * Fails, with the record as it was, when the server can't tell whether an approver is fixed. The record stays as it
   * was, too, when the choice is not wanted any more by the time that this is known.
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
    this.settle(trip, approval);
    await this.getCostCenter(trip);
    lastFeeCollectedType.set(trip.feeCollectedType);
    lastFeeCollected.set(trip.feeCollected);
    this.chooseApprover(trip, trip.approveUser);
  }

  chooseApprover(trip: TripDefine, approver: Named | undefined): void {
    trip.approveUser = approver;
    if (!this.companyHasApprovalProcess) lastApproveUser.set(approver);
  }

  /** Asks anew whether the approver is still there. If not, the form has none any more, and this says why. */
  async complaintOfApprover(trip: TripDefine): Promise<string | undefined> {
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

  /** A record that has a payer keeps it, and its cost centre with it. */
  private async presetLastUsed(trip: TripDefine): Promise<void> {
    if (trip.feeCollected) return;
    trip.newCostCenter = await this.payers.getCostCenterById((lastCostCenter.get() || undefined)?.id);
    trip.feeCollected = lastFeeCollected.get();
    trip.feeCollectedType = trip.feeCollected && lastFeeCollectedType.get();
  }

  /** Somebody with a single department or project has no choice to make. */
  private async getDepartment(trip: TripDefine): Promise<void> {
    const [projects, departments] = await this.ownPayers;
    if (projects.length + departments.length !== 1) return;
    trip.feeCollectedType = projects.length ? PROJECT : DEPARTMENT;
    trip.feeCollected = projects[0] ?? departments[0];
  }

  /** `usual` gives the approver where the company leaves that to the traveller. */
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
    if (fixedId) return { isFixed: true, approver: await staffOf(fixedId) };
    return { approver: await usual() };
  }

  /** The one that the trip names, else the last one, and at first the head: nobody has to name them for each trip. */
  private async usualApprover(payer: FeeCollector, named: Named | undefined): Promise<Named | undefined> {
    for (const each of [named, lastApproveUser.get()]) {
      if (each && each.id !== this.staff.id && !(await hasLeft(each))) return each;
    }
    return this.headOf(payer);
  }

  /** Nobody is offered to decide on their own trip. */
  private async headOf(payer: FeeCollector): Promise<Staff | undefined> {
    return payer.managerId === this.staff.id ? undefined : staffOf(payer.managerId);
  }

  /** A payer with a single cost centre leaves no choice. When the cost centres can't be had, the choice is the user's. */
  private async getCostCenter(trip: TripDefine, limit = patience / 2): Promise<void> {
    const payer = trip.feeCollected;
    if (!payer) return;
    const candidates = await inTime(this.payers.getCostCenters(payer.id), limit).catch(console.error);
    if (candidates?.length === 1 && trip.feeCollected === payer) trip.newCostCenter = candidates[0];
  }
}

/** Whether somebody has left the company. Where that can't be told, the server decides. */
async function hasLeft({ id }: Named): Promise<boolean> {
  try {
    const staff = await ModelRegistry.staff.get(id);
    return !staff || !!staff.deletedAt;
  } catch {
    return false;
  }
}

async function staffOf(id: string | null | undefined): Promise<Staff | undefined> {
  return (await ModelRegistry.staff.get(id)) ?? undefined;
}
