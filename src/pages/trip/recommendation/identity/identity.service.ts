import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type IdentityInfo } from '@models/staff/identity-info';
import { ECertificateType } from '@models/staff/staff.enums';

/** Somebody's identity card; without an id until it is stored. */
export type IdentityCard = Pick<IdentityInfo, 'fullName' | 'idNo'> & { id?: string; mobile?: string | null };

/** The resident identity cards of the staff. */
@Injectable({ providedIn: 'root' })
export class IdentityService {
  private readonly staff = API.module('staff');

  cardOf(staffId: string): Promise<IdentityCard | null> {
    return this.staff.getIdentityInfoBy({ staffId, certificateType: ECertificateType.ID });
  }

  /** Keeps the number for the next time. It never fails, as nothing depends on it. */
  async keep(staffId: string, { id, fullName, mobile, idNo: former }: IdentityCard, idNo: string): Promise<void> {
    try {
      if (!id) await this.staff.createIdentityInfo({ fullName, mobile, idNo, staffId });
      else if (idNo !== former) await this.staff.updateIdentityInfo(id, { idNo });
    } catch (error) {
      // The code alone: a refusal's text may quote the number.
      console.debug('the identity card was not stored', (error as { code?: unknown } | null)?.code);
    }
  }
}
