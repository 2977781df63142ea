import { type Methods } from '../access/operations';
import { agencyOperateLogs, type Agency } from '../data/agencies';

export default {
  getOperateLogs: ({ db }, { id: agencyId }) =>
    db.table(agencyOperateLogs).page({ where: { agencyId }, order: ['createdAt', 'desc'] }),
} satisfies Methods<Agency>;
