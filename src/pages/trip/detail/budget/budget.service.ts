import { Injectable, inject } from '@angular/core';
import { HostApi, type Reply } from '@api/http/host-api';
import { API } from '@api/rpc/client';
import { type BudgetLine } from '@models/approval/trip-approve';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { type BudgetAnalysis, ERouteType } from '@models/trip/budget-analysis.enums';
import { ETripType, isJourney } from '@models/trip/trip.enums';
import { asList } from '@shared/as-record';
import { urlPath } from '@shared/url-path';
import { type ExplainedBudget, budgetOfDetail, budgetOfLine } from './explained-budget';

export interface TripBudget {
  total: number;
  /** All budgets except allowances, which need no explanation. */
  budgets: ExplainedBudget[];
  hasSubsidy: boolean;
}

/** Loads and explains a trip's budgets, and sends the user's ratings. */
@Injectable({ providedIn: 'root' })
export class BudgetService {
  private readonly host = inject(HostApi);
  private readonly models = inject(ModelsService);

  async ofPlan(id: string): Promise<TripBudget | undefined> {
    const plan = await this.models.tripPlan.get(id);
    if (!plan) return undefined;
    const details = (await (await plan.getTripDetails()).rest()).filter((detail) => !!detail);
    return tripBudget(plan.budget, details.map(budgetOfDetail));
  }

  async ofRequest(id: string): Promise<TripBudget | undefined> {
    const request = await API.module('tripApprove').getTripApprove({ id });
    if (!request) return undefined;
    const budgets = asList<BudgetLine>(request.budgetInfo).map((line) => budgetOfLine(line, id));
    return tripBudget(request.budget, budgets);
  }

  /** Undefined if the budget service refuses. */
  async analyse({ budgetId, type }: ExplainedBudget): Promise<BudgetAnalysis | undefined> {
    const params = { budgetId, routeType: isJourney(type) ? ERouteType.TRAFFIC : ERouteType.HOTEL };
    const reply = await this.host.raw.get<Reply<BudgetAnalysis> | null>(urlPath`/api/v1/BudgetAnalysis`, { params });
    return (reply?.code === 0 && reply.data) || undefined;
  }

  /** Returns whether the service has accepted the rating. */
  async feedback(
    { budgetId, outId, outIdType }: ExplainedBudget,
    satisfaction: number,
    remark: string,
  ): Promise<boolean> {
    const submitter = (await Staff.getCurrent())?.id;
    const body = { budgetId, outId, outIdType, satisfaction, remark, submitter };
    return (await this.host.raw.post<Reply | null>(urlPath`/api/v1/BudgetFeedback`, body))?.code === 0;
  }
}

function tripBudget(total: number, all: ExplainedBudget[]): TripBudget {
  const budgets = all.filter(({ type }) => type !== ETripType.SUBSIDY);
  return { total, budgets, hasSubsidy: budgets.length < all.length };
}
