import { type ECertificateType } from '@models/staff/staff.enums';
import { table } from '../core/database';

/** An identity document for booking tickets. A person has one of each type. The app books with the one saved last. */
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

/**
 * Sample people with a login have an identity card. A third of the others has no document; some also have a passport.
 */
export const identityInfos = table<IdentityInfo>('IdentityInfo');
