import { Injectable, Injector, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { HostApi, type Reply, dataOf } from '@api/http/host-api';
import { Staff } from '@models/staff/staff';
import { storedRecord } from '@shared/stored-key';
import { urlPath } from '@shared/url-path';
import type { CarUser, RideRule } from '../../car/core/host-config';
import { HostConnection } from '../../car/core/host-connection';

/** The user for whom cars are ordered. */
export const storedCarUser = storedRecord<CarUser>('CURRENT_USER_INFO', 'company', 'session');

/** Connects the car package to this app. Most of the code for this is loaded when the package is first used. */
@Injectable({ providedIn: 'root' })
export class CfCarInitService {
  private readonly host = inject(HostApi);
  private readonly connection = inject(HostConnection);
  private readonly injector = inject(Injector);

  async registerConfig(): Promise<void> {
    this.connection.onFirstUse(async () => {
      const { CarCallbacks } = await import('./car-callbacks/car-callbacks');
      await this.injector.get(CarCallbacks).handOver();
    });
  }

  /** The car policy and the price limit of the current user. */
  async getRule(): Promise<RideRule> {
    const rule = await this.getStaffRule();
    return rule.ruleId ? { ...rule, ...(await this.getSystemDetail(rule.ruleId)) } : rule;
  }

  /** Like `getRule`, but from the staff record alone, which doesn't say whether the policy is in force. */
  async getStaffRule(): Promise<RideRule> {
    const staff = await Staff.getCurrent();
    // A user without a staff record would have no price limit.
    if (!staff) throw ERR.NEED_LOGIN();
    return { ruleId: staff.ridePolicyId ?? '', limitedPrice: Number(staff.carLimit ?? 0), status: 0 };
  }

  async getSystemDetail(ridePolicyId: string): Promise<{ status: number }> {
    const path = urlPath`/proj/svr-cloud-corp-mgr/api/v1/ridePolicy/${ridePolicyId}`;
    const rule = dataOf(await this.host.raw.get<Reply<{ status?: number } | null>>(path));
    return { status: rule?.status || 0 };
  }
}
