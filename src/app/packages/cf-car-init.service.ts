import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { Staff } from '@models/staff/staff';
import { firstValueFrom } from 'rxjs';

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
  private readonly http = inject(HttpClient);
  private readonly servers = inject(ApiInitService);

  /** That of the current staff member. Fails when it can't be had. */
  async getRule(): Promise<RideRule> {
    const staff = await Staff.getCurrent();
    const ruleId = staff?.ridePolicyId ?? '';
    const limitedPrice = Number(staff?.carLimit ?? 0);
    return { ruleId, limitedPrice, status: ruleId ? (await this.getSystemDetail(ruleId)).status : 0 };
  }

  async getSystemDetail(ridePolicyId: string): Promise<{ status: number }> {
    const path = `${this.servers.APIhost}/proj/svr-cloud-corp-mgr/api/v1/ridePolicy/${ridePolicyId}`;
    const { code, data } = await firstValueFrom(
      this.http.get<{ code: number; data?: { status?: number } | null }>(path),
    );
    return { status: (code === 0 && data?.status) || 0 };
  }
}
