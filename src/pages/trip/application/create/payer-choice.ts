import { Injectable, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { lastApproveUser, lastCostCenter, lastFeeCollected, lastFeeCollectedType } from '@app/services/trip-keys';
import { type Staff } from '@models/staff/staff';
import { EFeeCollectedType } from '@models/trip/trip.enums';
import { type PayerResult } from '../pages';
import { PayersService } from '../payers.service';
import { type FeeCollector, type Named, type TripDefine } from '../trip-define';

const { DEPARTMENT, PROJECT } = EFeeCollectedType;

/** Who pays for a trip, and what follows from it: the approver and the cost centre. Choices are kept for the next trip. */
@Injectable()
export class PayerChoice {
  /** The server finds the approvers, so the form asks for none. Once found, it holds for later payers too. */
  companyHasApprovalProcess = false;
  isApproverFixed = false;

  private readonly payers = inject(PayersService);
  private staff!: Staff;
  /** The projects and departments that the user belongs to. */
  private ownPayers!: Promise<FeeCollector[][]>;

  async actAs(staff: Staff): Promise<void> {
    this.staff = staff;
    this.ownPayers = Promise.all([staff.getInUseProjects(), staff.getDepartments()]);
    // `preset` hears of it.
    this.ownPayers.catch(() => {});
    const processes = await this.payers.getApprovalProcessByCompanyId(staff.companyId);
    if (processes.length) this.companyHasApprovalProcess = true;
  }

  /** Fills in what the user would choose anyway. A request that fails leaves the rest to the user. */
  async preset(trip: TripDefine, isModification: boolean): Promise<void> {
    const ownPayerId = trip.feeCollected?.id;
    if (trip.approveUser?.id === this.staff.id) trip.approveUser = undefined;
    try {
      await this.presetLastUsed(trip, isModification);
      await this.getDepartment(trip);
      if (!trip.feeCollected) return;
      const hasCostCenter = trip.feeCollected.id === ownPayerId && !!trip.newCostCenter;
      await Promise.all([this.presetApprover(trip, trip.feeCollected), hasCostCenter || this.getCostCenter(trip)]);
    } catch (error) {
      console.error(error);
    }
  }

  /**
   * Fails, with the record as it was, when the server can't tell who approves. The same when the choice is not wanted
   * any more by the time that this is known.
   */
  async choosePayer(trip: TripDefine, { type, value }: PayerResult, isWanted = () => true): Promise<void> {
    const [departmentId, projectId] = type === DEPARTMENT ? [value.id, null] : [null, value.id];
    const [fixedId, stream] = await Promise.all([
      this.payers.getApproveUser(this.staff, value.id, type),
      this.payers.getApprovalStreamByStaff(this.staff.id, departmentId, projectId),
    ]);
    const needsApprover = !!(fixedId ?? value.managerId) && !this.companyHasApprovalProcess && !stream.length;
    const approver = needsApprover ? await (fixedId ? staffOf(fixedId) : this.headOf(value)) : undefined;
    if (!isWanted()) return;

    if (stream.length) this.companyHasApprovalProcess = true;
    if (trip.feeCollected?.id !== value.id) {
      trip.newCostCenter = undefined;
      lastCostCenter.set('');
    }
    trip.feeCollectedType = type;
    trip.feeCollected = value;

    if (fixedId) this.isApproverFixed = true;
    if (needsApprover) {
      this.isApproverFixed = !!fixedId;
      trip.approveUser = approver;
    }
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
  private async presetLastUsed(trip: TripDefine, isModification: boolean): Promise<void> {
    const lastPayer = lastFeeCollected.get();
    if (!trip.feeCollected) {
      trip.newCostCenter = await this.payers.getCostCenterById((lastCostCenter.get() || undefined)?.id);
      trip.feeCollected = lastPayer;
      trip.feeCollectedType = lastPayer && lastFeeCollectedType.get();
    }
    if (!lastPayer || isModification || trip.approveUser || this.companyHasApprovalProcess) return;
    trip.approveUser = await this.usualApprover(trip.feeCollected);
  }

  /** Somebody with a single department or project has no choice to make. */
  private async getDepartment(trip: TripDefine): Promise<void> {
    const [projects, departments] = await this.ownPayers;
    if (projects.length + departments.length !== 1) return;
    trip.feeCollectedType = projects.length ? PROJECT : DEPARTMENT;
    trip.feeCollected = projects[0] ?? departments[0];
  }

  /** Nor where the company has fixed the approver. */
  private async presetApprover(trip: TripDefine, payer: FeeCollector): Promise<void> {
    const fixedId = await this.payers.getApproveUser(this.staff, payer.id, trip.feeCollectedType);
    if (fixedId) this.isApproverFixed = true;
    if (this.companyHasApprovalProcess) return;
    if (fixedId) trip.approveUser = await staffOf(fixedId);
    else if (!trip.approveUser || (await hasLeft(trip.approveUser))) trip.approveUser = await this.usualApprover(payer);
  }

  /** The last one, and at first the payer's head: nobody has to name the same person for each trip. */
  private async usualApprover(payer: FeeCollector | undefined): Promise<Named | undefined> {
    const last = lastApproveUser.get();
    return last && last.id !== this.staff.id && !(await hasLeft(last)) ? last : this.headOf(payer);
  }

  /** Nobody is offered to decide on their own trip. */
  private async headOf(payer: FeeCollector | undefined): Promise<Staff | undefined> {
    return payer?.managerId === this.staff.id ? undefined : staffOf(payer?.managerId);
  }

  /** Nor has a payer with a single cost centre. When they can't be had, the choice is the user's. */
  private async getCostCenter(trip: TripDefine): Promise<void> {
    const payer = trip.feeCollected;
    if (!payer) return;
    const candidates = await this.payers.getCostCenters(payer.id).catch(console.error);
    if (candidates?.length === 1 && trip.feeCollected === payer) trip.newCostCenter = candidates[0];
  }
}

/** Where that can't be told, the server decides. */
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
