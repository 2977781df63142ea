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

/** The requests that submit a trip application. */
@Injectable({ providedIn: 'root' })
export class ApplicationService {
  private readonly host = inject(HostApi);
  private readonly cities = inject(CityService);

  async refreshToken(token = ''): Promise<void> {
    await this.host.raw.get(urlPath`/token/refresh`, { headers: { 'x-auth-token': token } });
  }

  async policyAllows(staff: Staff, { destinationPlacesInfo: stays }: TripQuery): Promise<boolean> {
    const policy = await staff.getTravelPolicy();
    if (!policy || policy.isOpenAbroad) return true;
    const places = await Promise.all(stays.map(({ destinationPlace }) => this.cities.getCity(destinationPlace)));
    return !places.some((place) => place?.isAbroad);
  }

  /**
   * Creates an approval request and returns its id. A server that refuses the login token has created nothing, so a
   * second try is safe.
   */
  async askForBudget(query: TripQuery, token: string | undefined): Promise<string> {
    const application = { ...query, authToken: token ? { token } : null };
    const module = API.module('travelBudget');
    // Nobody sees the request before `submitToApprover`, so the user may try again if no answer comes.
    const ask = async () => (await inPreparation(() => module.getTravelPolicyBudgetNew(application, false))).approveId;
    try {
      return await ask();
    } catch (error) {
      if (!tokenRefusals.includes((error as { code?: number } | null)?.code)) throw error;
      await this.refreshToken(token);
      return ask();
    }
  }

  /** Returns -1 if an item has no budget. */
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
