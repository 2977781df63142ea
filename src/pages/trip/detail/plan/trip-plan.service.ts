import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { EModifyStatus, ModelRegistry, Pager } from '@api/model';
import { API } from '@api/rpc/client';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { TripPlan } from '@models/trip/trip-plan';
import { ApprovalService } from '@pages/approval';
import { isReplaced, takesPart } from '@pages/trip/list';
import { markRead } from './plan-invoices';

export interface ShownPlan {
  tripPlan: TripPlan;
  detailIds: string[];
  /** Includes items that were removed from the plan. */
  details: AnyTripDetail[];
  isNeedBudget: boolean;
  isOwn: boolean;
  takesPart: boolean;
  isCalledOff?: boolean;
}

@Injectable({ providedIn: 'root' })
export class TripPlanService {
  private readonly models = inject(ModelsService);
  private readonly approvals = inject(ApprovalService);
  private readonly plans = API.module('tripPlan');
  private readonly tripApproves = API.module('tripApprove');

  /**
   * Ignores the cache, because bookings change the plan and its items. `arrived` is the data that an earlier, failed
   * call has loaded. This data isn't requested again.
   */
  async load(tripId: string, arrived: Partial<ShownPlan>): Promise<ShownPlan | undefined> {
    if (!arrived.tripPlan && !arrived.detailIds) this.models.forgetTrip(tripId);
    const asked = this.detailsOf(tripId, arrived);
    // Without a plan, nothing awaits `asked`, and its failure would be reported as unhandled.
    asked.catch(() => {});
    if (!arrived.tripPlan) Object.assign(arrived, await this.planOf(tripId));
    return arrived.tripPlan && ({ ...arrived, details: await asked } as ShownPlan);
  }

  /** Other travellers may have booked since the plan was loaded. */
  async reloadPlan({ id }: TripPlan): Promise<TripPlan> {
    this.models.forgetTrip(id);
    const plan = await this.models.tripPlan.get(id);
    if (!plan) throw ERR.DATA_NOT_EXIST();
    return plan;
  }

  private async planOf(tripId: string): Promise<Partial<ShownPlan>> {
    const tripPlan = await this.models.tripPlan.get(tripId);
    if (!tripPlan) return {};
    const [company, staff] = await Promise.all([this.models.company.get(tripPlan.companyId), Staff.getCurrent()]);
    void markRead(tripPlan);
    return {
      tripPlan,
      isNeedBudget: company?.budgetType !== ECompanyBudgetType.CLOSED,
      isOwn: !staff || [tripPlan.accountId, tripPlan.belongTo].includes(staff.id),
      takesPart: takesPart(tripPlan, staff?.id),
    };
  }

  /** After a failure, the next try only requests the missing items, because the others are cached. */
  private async detailsOf(tripId: string, arrived: Partial<ShownPlan>): Promise<AnyTripDetail[]> {
    const ids = (arrived.detailIds ??= await new TripPlan({ id: tripId }).getDetailIds({ all: true }));
    const details = await new Pager(ModelRegistry.tripDetail, {}).hold(ids);
    return details.filter((detail) => !!detail) as AnyTripDetail[];
  }

  /** Submits all invoices for the audit. */
  commit(id: string): Promise<unknown> {
    return this.plans.commitTripPlan({ id });
  }

  complete(id: string): Promise<unknown> {
    return this.plans.completeTrip({ id });
  }

  /** The server sends the report by e-mail. */
  makeSpendReport(tripPlanId: string): Promise<unknown> {
    return this.plans.makeSpendReport({ tripPlanId, version: 2 });
  }

  /** The trip application form reads the reason from the plan's `query`. */
  async saveModifyReason(plan: TripPlan, modifyReason: string): Promise<void> {
    plan.query = { ...plan.query!, modifyReason };
    await plan.save();
  }

  /** Withdraws the modification that waits for approval. False if there is none or the server refuses. */
  async rollBack(plan: TripPlan): Promise<boolean> {
    const targetApproveId = await this.getTargetApproveId(plan);
    if (!targetApproveId) return false;
    const request = await this.approvals.getTripApprove(targetApproveId);
    if (!request) return !!(await this.tripApproves.oaRrollBackTripModification({ id: targetApproveId }));
    const withdrawal = { id: targetApproveId, cancelRemark: '' };
    if (!(await this.approvals.report(plan, 'rollBackTripModification', withdrawal))) return false;
    return !!(await this.approvals.sendSecondCall(request, () =>
      this.tripApproves.oaRrollBackTripModification(withdrawal),
    ));
  }

  async newestApproveId(plan: TripPlan): Promise<string> {
    const isModifying = plan.modifyStatus === EModifyStatus.MODIFYING;
    const targetApproveId = isModifying ? await this.getTargetApproveId(plan) : undefined;
    return targetApproveId ?? plan.approveId ?? '';
  }

  /** The newest plan that has replaced this one. */
  async replacementOf({ id, approveId }: TripPlan): Promise<TripPlan> {
    const [next] = await this.models.tripPlan.find({
      where: { oldId: approveId || id },
      order: [['createdAt', 'desc']],
    });
    if (!next) throw new Error('没有找到新的行程，请到“我的行程”查看');
    return isReplaced(next) ? this.replacementOf(next) : next;
  }

  /** The id of the newest request to modify the plan. */
  private async getTargetApproveId({ approveId, belongTo }: TripPlan): Promise<string | undefined> {
    // If `oldId` were undefined, the server would also return requests that don't modify a plan.
    if (!approveId) return undefined;
    const where = { oldId: approveId, submitter: belongTo };
    return (await this.models.approve.find({ where, order: [['createdAt', 'desc']] }))[0]?.id;
  }
}
