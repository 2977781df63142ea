import { ERR } from '@api/errors';
import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { prolongAccessToken } from '../access/access-tokens';
import { snapshotOf } from '../rules/staffs';
import { approvalStreamOf, fixedApproverOf } from '../rules/trips/approvers';
import { approvalProcesses } from '../tables/approvers';

interface Payer {
  departmentId?: string | null;
  projectId?: string | null;
}

/**
 * The requests of the form for trip applications. All replies are about the caller, whatever staff ids a request
 * contains.
 */
export default {
  'GET /token/refresh': ({ db, login }, { headers }) =>
    prolongAccessToken(db, String(headers['x-auth-token']), login.accountId),

  /** The company's approval processes for departments and projects without a process of their own. */
  'GET /api/v1/approvalProcess/findAps': ({ db, company }) =>
    db.table(approvalProcesses).find({ where: { companyId: company.id, payerId: null } }),

  'POST /api/v1/approvalProcess/getStream': ({ db, staff }, { body }: HttpRequest<Payer | undefined>) =>
    approvalStreamOf(db, staff, body?.departmentId ?? body?.projectId).map(snapshotOf),

  'POST /api/v1/approveuser/get'({ db, staff }, { body }: HttpRequest<{ type?: number; costCenterId?: string }>) {
    const approver = fixedApproverOf(db, staff, body?.type, body?.costCenterId);
    if (!approver) throw ERR.DATA_NOT_EXIST();
    return snapshotOf(approver);
  },
} satisfies Routes;
