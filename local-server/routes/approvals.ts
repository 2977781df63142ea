import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { type NoNeedApproveUser, noNeedApproveUsers } from '../tables/company-records';

export default {
  /** Replies with a `number` above 0 if the staff member may book without an approved trip. */
  'POST /company/getNoNeedApproveUsers': (
    { guarded },
    { body }: HttpRequest<Pick<NoNeedApproveUser, 'companyId' | 'staffId'> | undefined>,
  ) => ({
    number: guarded(noNeedApproveUsers).all({ where: { companyId: body?.companyId, staffId: body?.staffId ?? '' } })
      .length,
  }),
} satisfies Routes;
