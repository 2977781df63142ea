import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { type Values } from '@api/model';
import { API } from '@api/rpc/client';
import { auditUser } from '@app/services/trip-keys';
import { type ApprovalStep, type Withdrawal } from '@models/approval/approval.api';
import { EApproveResult, EApproveStatus } from '@models/approval/approval.enums';
import { type Approve } from '@models/approval/approve';
import { type TripApprove } from '@models/approval/trip-approve';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { type TripPlan } from '@models/trip/trip-plan';
import { type TripPlanLog } from '@models/trip/trip-plan-log';
import { now } from '@shared/dates';
import { runToEnd } from '@shared/work';
import { approveToTripApprove } from './approve-to-trip-approve';

/** A step in a request's history, taken by `staff`. */
export type ApprovalLog = Partial<Pick<TripPlanLog, 'approveStatus' | 'remark' | 'createdAt'>> & {
  staff?: Staff | null;
};

/** Leaves out requests whose trip has already ended. */
const decidable = ({ id: approveUserId }: Staff) => ({
  ...{ status: EApproveStatus.WAIT_APPROVE, approveUserId },
  backAt: { $gt: now().toDate() },
});

/**
 * Once a request has reached an approver, a step such as a withdrawal takes two server calls and is valid after the
 * first. `sendSecondCall` retries the second.
 */
@Injectable({ providedIn: 'root' })
export class ApprovalService {
  private readonly models = inject(ModelsService);
  private readonly approves = API.module('approve');
  private readonly tripApproves = API.module('tripApprove');
  private readonly approvalSystem = API.module('eventListener');

  /** The approver's record of an approval request. Null or undefined before the request reaches an approver. */
  getTripApprove(id: string): Promise<TripApprove | null | undefined> {
    return this.tripApproves.getTripApprove({ id });
  }

  /** The applicant's record of the request, converted to the type of the approver's record. */
  async getApplication(id: string): Promise<TripApprove | undefined> {
    const approve = await this.approves.getApprove({ id });
    return approve ? approveToTripApprove(approve) : undefined;
  }

  async approverOf({ approveUserId, approveUserSnapshot }: TripApprove): Promise<Partial<Staff> | null | undefined> {
    return (await this.models.staff.get(approveUserId)) ?? approveUserSnapshot;
  }

  /** The server sends the newest entry first. */
  async getLogs(tripPlanId: string): Promise<ApprovalLog[]> {
    const where = { tripPlanId, approveStatus: { $ne: EApproveResult.NULL } };
    const lines = [...(await this.models.tripPlanLog.find({ where }))].filter((line) => !!line);
    return Promise.all(
      lines.map(async ({ approveStatus, remark, createdAt, userId }) => {
        return { approveStatus, remark, createdAt, staff: await this.models.staff.getWithoutReferences(userId) };
      }),
    );
  }

  /** Only for rejected requests. The others need no read mark. */
  markRead(request: TripApprove): Promise<TripApprove> {
    return this.tripApproves.updateTripApprove({ ...request, readNumber: 1 });
  }

  async pass(request: TripApprove): Promise<void> {
    const { id, approveUserId } = request;
    const snapshot = await this.deciderOf(request);
    await this.tripApproves.oaApproveTripPlan({ id, approveResult: 1, isUserApprove: true });
    const data = {
      id,
      isNextApprove: false,
      approveUserId,
      nextApproveUserId: approveUserId,
      budgetId: null,
      currentApproveUserSnapshot: snapshot,
      nextApproveUserSnapshot: snapshot,
    };
    await this.sendSecondCall(request, () => this.report(request, 'approvePass', data));
  }

  async reject(request: TripApprove, approveRemark: string): Promise<void> {
    const { id, approveUserId } = request;
    const currentApproveUserSnapshot = await this.deciderOf(request);
    const data = { id, approveRemark, budgetId: null, approveUserId, currentApproveUserSnapshot };
    if (!(await this.report(request, 'approveReject', data))) throw new Error('驳回失败');
    await this.sendSecondCall(request, () => this.tripApproves.oaApproveTripPlan({ id, approveResult: -1 }));
  }

  async getWaitApproveNumber(): Promise<number> {
    const staff = await Staff.getCurrent();
    return (await staff?.getTripApproveNumber({ where: decidable(staff) })) ?? 0;
  }

  async nextWaiting(): Promise<TripApprove | undefined> {
    const staff = await Staff.getCurrent();
    return (await staff?.getTripApprovesByApproverUser({ where: decidable(staff), limit: 1 }))?.[0];
  }

  /** Only possible before the approver has decided. */
  async withdraw(request: TripApprove, cancelRemark: string): Promise<void> {
    const { id } = request;
    if (!(await this.getTripApprove(id)))
      return void (await this.approves.cancelApprove({ approveId: id, cancelRemark }));
    if (!(await this.report(request, 'cancelTripApprove', { id, cancelRemark }))) throw new Error('撤销失败');
    await this.sendSecondCall(request, () => this.tripApproves.oaCancelTripApprove({ id, cancelRemark }));
  }

  /** The trips of an approved request, always loaded anew. */
  async getTripPlans(approveId: string): Promise<TripPlan[]> {
    this.models.tripPlan.forget((plan) => plan.approveId === approveId);
    const plans = await this.models.tripPlan.find({ where: { approveId }, order: [['createdAt', 'desc']] });
    if (!plans.length) throw new Error('行程单不存在');
    return plans.map((plan) => {
      if (!plan) throw ERR.DATA_NOT_EXIST();
      return plan;
    });
  }

  /** Withdraws a trip's modification. Returns the original request, which is valid again. */
  async rollBack(request: TripApprove): Promise<Approve> {
    const data = { id: request.id, cancelRemark: '' };
    const rollBack = () => this.tripApproves.oaRrollBackTripModification(data);
    const isWithApprover = await this.getTripApprove(request.id);
    const isReported = isWithApprover && (await this.report(request, 'rollBackTripModification', data));
    const answer = await (isReported ? this.sendSecondCall(isWithApprover, rollBack) : rollBack());
    const restored = answer === true ? (await this.tripApproves.getOldApproves(request.id))[0] : answer;
    if (!restored) throw ERR.CHANGE_STATUS();
    return restored;
  }

  /**
   * Sends the second server call of an approval, a withdrawal or the like, even if the user stops waiting. Returns true
   * if the call fails but the server has stored the change.
   */
  sendSecondCall<T>({ id, approveUserId }: TripApprove, send: () => Promise<T>): Promise<T | true> {
    return runToEnd(() =>
      send().catch(async (error) => {
        console.error(error);
        const current = await this.getTripApprove(id);
        const stillWaits = current?.status === EApproveStatus.WAIT_APPROVE && current.approveUserId === approveUserId;
        return stillWaits ? send() : true;
      }),
    );
  }

  /** Sends a step to the company's approval system. Returns whether the system has accepted it. */
  async report(
    { companyId }: { companyId: string },
    methodName: ApprovalStep,
    data: Values | Withdrawal,
  ): Promise<boolean> {
    return !!(await this.approvalSystem.sendRequestToApprove({
      modelName: 'tripApprove',
      methodName,
      data,
      companyId,
    }));
  }

  /** The approver's data, which the server stores with the decision. */
  private async deciderOf({ approveUser, approveUserId }: TripApprove): Promise<Values> {
    if (approveUser) auditUser.set(approveUser);
    const approver = await this.models.staff.get(approveUserId);
    if (!approver) throw ERR.DATA_NOT_EXIST();
    return approver.getStaffSnapshot();
  }
}
