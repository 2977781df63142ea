import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { EApproveResult } from '@models/approval/approval.enums';
import { type ApproveData } from '@models/approval/approve';
import { type TripApprove } from '@models/approval/trip-approve';
import { ModelsService } from '@models/models.service';
import { type TripPlanLog } from '@models/trip/trip-plan-log';
import { approveToTripApprove } from '@pages/approval';
import { asRecord } from '@shared/as-record';

/** An approval request, with the time and reason of the modification that replaced it. */
interface Replaced {
  request: TripApprove;
  modifiedAt?: Date;
  reason?: string;
}

interface ProgressStep extends Pick<TripPlanLog, 'remark' | 'createdAt'> {
  isRejection: boolean;
  /** Undefined for steps that aren't approvals. Empty if the name isn't known. */
  approver?: string;
}

const mostReplaced = 5;
const { WAIT_APPROVE, PASS, REJECT } = EApproveResult;
/** Phrases of log entries that no staff member has written. */
const byOthers = ['票据审核', '节省反积分', '增加员工'];

@Injectable({ providedIn: 'root' })
export class HistoryService {
  private readonly models = inject(ModelsService);
  private readonly tripApproves = API.module('tripApprove');

  /** The earlier approval requests of a modified trip, at most five, the newest first. */
  async replacedBy(approveId: string): Promise<Replaced[]> {
    const latestApprove = await this.models.approve.get(approveId);
    if (!latestApprove) return [];
    const earlier = (await this.tripApproves.getOldApproves(approveId)) ?? [];
    return Promise.all(
      earlier.slice(0, mostReplaced).map(async (approve, at) => {
        const { createdAt, data } = earlier[at - 1] ?? latestApprove;
        const reason = asRecord<Partial<ApproveData>>(data)?.query?.modfiyReason;
        return { request: await approveToTripApprove(approve), modifiedAt: createdAt, reason };
      }),
    );
  }

  // Nothing in the app uses this yet.
  /** The first page of a trip's log, in the server's order. */
  async progressOf(tripPlanId: string): Promise<ProgressStep[]> {
    const logs = [...(await this.models.tripPlanLog.find({ where: { tripPlanId } }))].filter((log) => !!log);
    return Promise.all(
      logs
        .filter(({ remark }) => remark !== '出差审批通过，生成出差记录')
        .map(async (log) => ({
          remark: log.remark,
          createdAt: log.createdAt,
          isRejection: log.approveStatus === REJECT,
          approver: [WAIT_APPROVE, PASS, REJECT].includes(log.approveStatus) ? await this.authorOf(log) : undefined,
        })),
    );
  }

  /** Empty if no staff member is known as the author, for example for users of an agency. */
  private async authorOf({ remark, userId }: TripPlanLog): Promise<string> {
    if (byOthers.some((phrase) => remark?.includes(phrase))) return '';
    return (await this.models.staff.get(userId).catch(() => null))?.name ?? '';
  }
}
