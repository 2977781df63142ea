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
 * The approver of trips that a department or project pays for. If all fields are empty, the user chooses the approver.
 */
interface Approval {
  hasProcess?: boolean;
  isFixed?: boolean;
  approver?: Named;
}

/** Sets who pays for a trip, its approver and its cost centre. Remembers the user's choices for the next trip. */
@Injectable()
export class PayerChoice {
  /** If true, the server finds the approvers, so the form doesn't ask for one. */
  companyHasApprovalProcess = false;
  isApproverFixed = false;

  /**
   * Whether one approval process applies to all trips of the company. Once true, this stays true until the form closes.
   */
  private hasCommonProcess = false;
  private readonly payers = inject(PayersService);
  private staff!: Staff;
  /** The projects and departments that the user belongs to. */
  private ownPayers!: Promise<FeeCollector[][]>;
  private processSought!: Promise<void>;
  private enteredAt = 0;

  /** Starts the requests whose results `preset` needs. */
  startLookups(staff: Staff): void {
    this.staff = staff;
    this.enteredAt = Date.now();
    this.ownPayers = withTimeout(Promise.all([staff.getInUseProjects(), staff.getDepartments()]), answerTimeout / 2);
    // `preset` handles this failure.
    this.ownPayers.catch(() => {});
    this.processSought = this.seekCommonProcess();
  }

  private async seekCommonProcess(): Promise<void> {
    const asked = this.payers.getApprovalProcessByCompanyId(this.staff.companyId);
    const processes = await withTimeout(asked, answerTimeout / 2).catch(console.error);
    this.hasCommonProcess ||= !!processes?.length;
  }

  /** Fills in payer, approver and cost centre where there is a default. If a request fails, the user has to choose. */
  async preset(trip: TripDefine): Promise<void> {
    const ownPayerId = trip.feeCollected?.id;
    await this.presetLastUsed(trip);
    await this.getDepartment(trip).catch(console.error);
    await this.processSought;
    const hasCostCenter = trip.feeCollected?.id === ownPayerId && !!trip.newCostCenter;
    // If the requests so far were slow, the next ones get a shorter timeout. Otherwise the whole page would time out.
    const limit = Date.now() - this.enteredAt < answerTimeout / 2 ? answerTimeout / 2 : retryAfter;
    const [approval] = await Promise.all([
      this.approvalFor(trip, limit),
      hasCostCenter || this.getCostCenter(trip, limit),
    ]);
    this.applyApproval(trip, approval);
  }

  /**
   * Finds the approver of a trip that already has a payer. The trip keeps its approver if the user may choose, or if
   * the server doesn't answer.
   */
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

  /** Applies the result of `approvalFor` to the trip that the form shows from now on. */
  applyApproval(trip: TripDefine, { hasProcess = false, isFixed = false, approver }: Approval): void {
    this.companyHasApprovalProcess = hasProcess;
    this.isApproverFixed = isFixed;
    trip.approveUser = approver;
  }

  /**
   * Changes who pays for the trip, and with it the approver and the cost centre. The trip stays as it was if the server
   * can't name the approver, or if `isWanted` returns false after the answer.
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

  /**
   * Loads the approver again. If they have left the company, removes them from the form and returns a message for the
   * user.
   */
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

  /** Fills in the payer and the cost centre of the last trip. If the trip already has a payer, nothing changes. */
  private async presetLastUsed(trip: TripDefine): Promise<void> {
    if (trip.feeCollected) return;
    trip.newCostCenter = await this.payers.getCostCenterById((lastCostCenter.get() || undefined)?.id);
    trip.feeCollected = lastFeeCollected.get();
    trip.feeCollectedType = trip.feeCollected && lastFeeCollectedType.get();
  }

  /** If the user belongs to only one department or project, makes it the payer. */
  private async getDepartment(trip: TripDefine): Promise<void> {
    const [projects, departments] = await this.ownPayers;
    if (projects.length + departments.length !== 1) return;
    trip.feeCollectedType = projects.length ? PROJECT : DEPARTMENT;
    trip.feeCollected = projects[0] ?? departments[0];
  }

  /** Asks the server who approves. If the company lets the user choose, `usual` returns the default approver. */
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

  /**
   * The default approver: the approver of this trip, or else of the last trip, or else the head of the department or
   * project.
   */
  private async usualApprover(payer: FeeCollector, named: Named | undefined): Promise<Named | undefined> {
    for (const each of [named, lastApproveUser.get()]) {
      if (each && each.id !== this.staff.id && !(await hasLeft(each))) return each;
    }
    return this.headOf(payer);
  }

  /** The head of the department or project. Undefined if that is the user, because nobody approves their own trip. */
  private async headOf(payer: FeeCollector): Promise<Staff | undefined> {
    return payer.managerId === this.staff.id ? undefined : staffOf(payer.managerId);
  }

  /** Sets the cost centre if there is only one. If the request fails, the user has to choose. */
  private async getCostCenter(trip: TripDefine, limit = answerTimeout / 2): Promise<void> {
    const payer = trip.feeCollected;
    if (!payer) return;
    const candidates = await withTimeout(this.payers.getCostCenters(payer.id), limit).catch(console.error);
    if (candidates?.length === 1 && trip.feeCollected === payer) trip.newCostCenter = candidates[0];
  }
}

/** Whether this person has left the company. If the request fails, the answer is no, and the server checks it later. */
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
