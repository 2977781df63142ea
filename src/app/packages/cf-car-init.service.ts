import { Injectable, inject } from '@angular/core';
import { HostApi, type Reply, succeeded } from '@api/http/host-api';
import { Staff } from '@models/staff/staff';
import { urlPath } from '@shared/url-path';

/** What the company lets somebody spend on cars. */
export interface RideRule {
  /** Empty when nothing is set for this person. */
  ruleId: string;
  /** The most that a ride may cost, in yuan; 0 when there is no limit. */
  limitedPrice: number;
  /** 1: in force. */
  status: number;
}

/** The host's side of the car package: what the package asks of the app. */
@Injectable({ providedIn: 'root' })
export class CfCarInitService {
  private readonly host = inject(HostApi);

  /** That of the current staff member. Fails when it can't be had. */
  async getRule(): Promise<RideRule> {
    const staff = await Staff.getCurrent();
    const ruleId = staff?.ridePolicyId ?? '';
    const limitedPrice = Number(staff?.carLimit ?? 0);
    return { ruleId, limitedPrice, status: ruleId ? (await this.getSystemDetail(ruleId)).status : 0 };
  }

  async getSystemDetail(ridePolicyId: string): Promise<{ status: number }> {
    const path = urlPath`/proj/svr-cloud-corp-mgr/api/v1/ridePolicy/${ridePolicyId}`;
    const reply = await this.host.raw.get<Reply<{ status?: number }>>(path);
    return { status: (succeeded(reply) && reply.data?.status) || 0 };
  }
}
