import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { HostApi } from '@api/http/host-api';
import { ModelRegistry } from '@api/model';
import { API } from '@api/rpc/client';
import { CityService } from '@app/services/city.service';
import { type ApproveData } from '@models/approval/approve';
import { type Staff } from '@models/staff/staff';
import { type TripQuery } from '@models/trip/trip-query';
import { asRecord } from '@shared/as-record';
import { urlPath } from '@shared/url-path';
import { inPreparation } from '@shared/work';
import { type Named } from '../trip-define';
import { totalOf } from './trip-checks';

const tokenRefusals: unknown[] = [ERR.TOKEN_EXPIRE.code, ERR.UNAUTHORIZED.code];

/** Gets the budget for a trip application and submits the application to the approver. */
@Injectable({ providedIn: 'root' })
export class ApplicationService {
  private readonly host = inject(HostApi);
  private readonly cities = inject(CityService);

  async refreshToken(token = ''): Promise<void> {
    await this.host.raw.get(urlPath`/token/refresh`, { headers: { 'x-auth-token': token } });
  }

  /** Whether the user's travel policy allows the destinations. Without a policy, all are allowed. */
  async policyAllows(staff: Staff, { destinationPlacesInfo: stays }: TripQuery): Promise<boolean> {
    const policy = await staff.getTravelPolicy();
    if (!policy || policy.isOpenAbroad) return true;
    const places = await Promise.all(stays.map(({ destinationPlace }) => this.cities.getCity(destinationPlace)));
    return !places.some((place) => place?.isAbroad);
  }

  /**
   * Creates an approval request on the server and returns its id. If the server refuses the login token, it hasn't
   * created a request, so this method refreshes the token and tries again.
   */
  async askForBudget(query: TripQuery, token: string | undefined): Promise<string> {
    const application = { ...query, authToken: token ? { token } : null };
    const module = API.module('travelBudget');
    // Nobody sees the approval request before `submitToApprover`. So if no answer comes, the user can simply try again.
    const ask = async () => (await inPreparation(() => module.getTravelPolicyBudgetNew(application, false))).approveId;
    try {
      return await ask();
    } catch (error) {
      if (!tokenRefusals.includes((error as { code?: number } | null)?.code)) throw error;
      await this.refreshToken(token);
      return ask();
    }
  }

  /** The total budget of an approval request. It is -1 if one of the items has no budget. */
  async budgetOf(approveId: string): Promise<number> {
    const budgets = asRecord<ApproveData>((await ModelRegistry.approve.get(approveId))?.data)?.budgets;
    const total = Array.isArray(budgets) ? totalOf(budgets) : NaN;
    if (Number.isNaN(total)) throw ERR.TRAVEL_BUDGET_NOT_FOUND();
    return total;
  }

  async submitToApprover(approveId: string, approveUser: Named | undefined): Promise<void> {
    await API.module('approve').submitApproveNew({ approveId, approveUser, project: '', version: 2 });
  }
}
