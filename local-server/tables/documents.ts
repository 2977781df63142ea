import { type ECertificateType } from '@models/staff/staff.enums';
import { table } from '../core/database';

/** What tickets are booked with. A person has one of each type; the one that was saved last is used. */
export interface IdentityInfo {
  /** A member of staff or an external contact. */
  staffId: string;
  certificateType: ECertificateType;
  fullName: string;
  firstName?: string;
  lastName?: string;
  idNo: string;
  mobile?: string;
  birthday?: Date | null;
  expiryDate?: Date;
}

/** The sample logins have an identity card. Of their colleagues every third has nothing, and some a passport too. */
export const identityInfos = table<IdentityInfo>('IdentityInfo');
