import { type EInvitedLinkStatus } from '@models/staff/staff.enums';
import { table } from '../core/database';

/** A link through which people join the company. */
export interface InvitedLink {
  /** The staff member who has created the link. */
  staffId: string;
  expiresTime: Date;
  status: EInvitedLinkStatus;
  goInvitedLink: string;
  linkToken: string;
}

export const invitedLinks = table<InvitedLink>('InvitedLink', {
  module: 'staff',
  operations: { create: null, delete: null },
});
