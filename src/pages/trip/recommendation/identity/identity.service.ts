import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type IdentityInfo } from '@models/staff/identity-info';
import { ECertificateType } from '@models/staff/staff.enums';

export type IdentityCard = Pick<IdentityInfo, 'fullName' | 'idNo'> & { mobile?: string | null };

@Injectable({ providedIn: 'root' })
export class IdentityService {
  private readonly staff = API.module('staff');

  cardOf(staffId: string): Promise<IdentityInfo | null> {
    return this.staff.getIdentityInfoBy({ staffId, certificateType: ECertificateType.ID });
  }

  /**
   * Stores changes to an ID card. The number only changes if the user has typed a new one (`isTyped`). Returns the
   * stored number.
   */
  async keep(staffId: string, { fullName, mobile, idNo }: IdentityCard, isTyped: boolean): Promise<string> {
    try {
      const stored = await this.cardOf(staffId);
      if (!stored) {
        await this.staff.createIdentityInfo({ fullName, mobile, idNo, staffId });
        return idNo;
      }
      const hasMoved = !!mobile && mobile !== stored.mobile;
      const changes = { ...(isTyped && idNo !== stored.idNo && { idNo }), ...(hasMoved && { mobile }) };
      if (Object.keys(changes).length) await this.staff.updateIdentityInfo(stored.id, changes);
      return isTyped ? idNo : stored.idNo;
    } catch (error) {
      // Log only the code: the text of the error may contain the ID number.
      console.debug('the identity card was not stored', (error as { code?: unknown } | null)?.code);
      throw new Error('身份证信息保存失败，请重新提交');
    }
  }
}
