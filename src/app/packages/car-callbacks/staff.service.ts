import { Injectable } from '@angular/core';
import { BaseService } from './base.service';

@Injectable({ providedIn: 'root' })
export class StaffService extends BaseService {
  /** The first of those whom the auth server finds. */
  async getStaff(ids: string[]): Promise<object> {
    const found = await this.askAuthServer<object[] | null | undefined>('/api/v1/staff/byIds', { ids });
    return found?.[0] ?? this.handleError(404, '员工信息不存在');
  }
}
