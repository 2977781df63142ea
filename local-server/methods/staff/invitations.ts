import { type Methods } from '../../core/parts';
import { newInvitation } from '../../data/invitations';
import { type Staff } from '../../data/staffs';

export default {
  createInvitedLinkV2: ({ db }, { id }, address: string) => newInvitation(db, id, address),
} satisfies Methods<Staff>;
