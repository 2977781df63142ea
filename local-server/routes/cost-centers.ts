import { type Routes } from '../access/operations';
import { costCentersFor } from '../rules/cost-centers';
import { costCenters } from '../tables/cost-centers';

export default {
  'GET /api/v1/costCenter/find': ({ guarded }, { query }) =>
    guarded(costCenters).all({ where: { companyId: query.get('companyId') } }),

  'GET /api/v1/costCenter/:id': ({ guarded }, { params }) => guarded(costCenters).need(params['id']),

  /** The cost centres that can pay for a department or project. The app expects a list for each id. */
  'GET /api/v1/costCenter/getStaffRelatedNewCostCenter/:id': ({ db, company }, { params }) => {
    const ours = costCentersFor(db, params['id']).filter(({ companyId }) => companyId === company.id);
    return Object.fromEntries(ours.map((each) => [each.id, [each]]));
  },
} satisfies Routes;
