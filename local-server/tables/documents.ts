import { type ECertificateType } from '@models/staff/staff.enums';
import { table } from '../core/database';

/** A person has one document of each type. The app books with the newest document. */
export interface IdentityInfo {
  /** The id of the staff member or external contact. */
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

export const identityInfos = table<IdentityInfo>('IdentityInfo');
