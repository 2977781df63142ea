/*
 * Passes the id, timestamp and signature of an invitation link to `invitationDetails` and replies
 * with its result.
 */
import { open, type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { invitationDetails } from '../rules/invitations';

export default {
  'POST /CheckLink/checkInvitedLink': open(
    ({ db }, { body }: HttpRequest<{ linkId: string; timestamp: string; sign: string }>) => invitationDetails(db, body),
  ),
} satisfies Routes;
