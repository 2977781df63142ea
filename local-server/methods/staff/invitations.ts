import { ERR } from '@api/errors';
import { type Methods } from '../../access/operations';
import { newInvitation } from '../../data/invitations';
import { type Staff } from '../../data/staffs';

export default {
  createInvitedLinkV2({ db, manager }, { id }, address: string) {
    if (id !== manager.id) throw ERR.FORBIDDEN();
    return newInvitation(db, id, address);
  },
} satisfies Methods<Staff>;
