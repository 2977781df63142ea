/*
 * Asks the auth server for staff by a list of ids, but returns only the first record. An empty or
 * absent list goes to `handleError` as a 404.
 */
import { Injectable } from '@angular/core';
import { BaseService, type NodeReply } from './base.service';

@Injectable({ providedIn: 'root' })
export class StaffService extends BaseService {
  async getStaff(ids: string[]): Promise<object> {
    const address = `${this.getAuthServerHost()}/api/v1/staff/byIds`;
    const found = this.handleNodeResponse(
      await this.http.query<NodeReply<object[] | null | undefined>>(address, { ids }),
    );
    return found?.[0] ?? this.handleError(404, '员工信息不存在');
  }
}
