/*
 * Looks up one ride policy by id within the caller's company, so another company's policy is
 * answered with DATA_NOT_EXIST.
 */
import { ERR } from '@api/errors';
import { type Routes } from '../access/operations';
import { ridePolicies } from '../tables/ride-policies';

export default {
  'GET /proj/svr-cloud-corp-mgr/api/v1/ridePolicy/:id': ({ db, company }, { params: { id } }) => {
    const policy = db.table(ridePolicies).first({ id, companyId: company.id });
    if (!policy) throw ERR.DATA_NOT_EXIST();
    return policy;
  },
} satisfies Routes;
