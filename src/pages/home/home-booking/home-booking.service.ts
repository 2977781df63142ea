import { Injectable, inject } from '@angular/core';
import { HostApi, type Reply, succeeded } from '@api/http/host-api';
import { type Staff } from '@models/staff/staff';
import { urlPath } from '@shared/url-path';

export interface CostCenter {
  id: string;
  isDefault: boolean;
}

/** If the server refuses a request, the result is false or undefined. */
@Injectable({ providedIn: 'root' })
export class HomeBookingService {
  private readonly host = inject(HostApi).raw;

  /** Whether this staff member may book without an approved trip. */
  async needsNoApproval({ id: staffId, companyId }: Staff): Promise<boolean> {
    const path = urlPath`/company/getNoNeedApproveUsers`;
    const reply = await this.host.query<Reply<{ number: number }>>(path, { companyId, staffId });
    return succeeded(reply) && Number(reply.data?.number) > 0;
  }

  async getDefaultCostCenter(companyId: string): Promise<CostCenter | undefined> {
    const reply = await this.host.get<Reply<CostCenter[]>>(urlPath`/api/v1/costCenter/find`, { params: { companyId } });
    return succeeded(reply) ? reply.data?.filter(({ isDefault }) => isDefault).pop() : undefined;
  }
}
