/*
 * Lists what an agency's users have done for its clients, page by page, newest first.
 */
import { type Methods } from '../access/operations';
import { type Agency, agencyOperateLogs } from '../tables/agencies';

export default {
  getOperateLogs: ({ db }, { id: agencyId }) =>
    db.table(agencyOperateLogs).page({ where: { agencyId }, order: ['createdAt', 'desc'] }),
} satisfies Methods<Agency>;
