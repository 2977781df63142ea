import { ERR } from '@api/errors';
import { type Methods } from '../../access/operations';
import { newInvitation } from '../../rules/invitations';
import { type Staff } from '../../tables/staffs';

export default {
  createInvitedLinkV2({ db, manager }, { id }, address: string) {
    if (id !== manager.id) throw ERR.FORBIDDEN();
    return newInvitation(db, id, address);
  },
} satisfies Methods<Staff>;
