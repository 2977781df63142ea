import { open, type Routes } from '../core/parts';
import { type HttpRequest } from '../core/router';
import { companies } from '../data/companies';
import { invitationOf } from '../data/invitations';
import { staffs } from '../data/staffs';

export default {
  /** Who invites, by their account, and to which company; nothing for a link that does not hold. */
  'POST /CheckLink/checkInvitedLink': open(
    ({ db }, { body }: HttpRequest<{ linkId: string; timestamp: string; sign: string }>) => {
      const inviter = db.table(staffs).get(invitationOf(db, body)?.staffId);
      if (!inviter) return null;
      const { id, name } = db.table(companies).need(inviter.companyId);
      return { inviter: { id: inviter.accountId, name: inviter.name }, company: { id, name } };
    },
  ),
} satisfies Routes;
