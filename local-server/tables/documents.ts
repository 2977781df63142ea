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
 * All people in `sampleLogins` have an identity card. A third of the other people has no document. Some people also
 * have a passport.
 */
export const identityInfos = table<IdentityInfo>('IdentityInfo');
