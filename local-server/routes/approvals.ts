import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { type NoNeedApproveUser, noNeedApproveUsers } from '../tables/company-records';

export default {
  /** How many entries allow somebody to book without an approved trip. */
  'POST /company/getNoNeedApproveUsers': (
    { db },
    { body: { companyId, staffId } }: HttpRequest<Pick<NoNeedApproveUser, 'companyId' | 'staffId'>>,
  ) => ({ number: db.table(noNeedApproveUsers).count({ companyId, staffId }) }),
} satisfies Routes;
