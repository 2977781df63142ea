import { type Routes } from '../core/parts';
import { costCenters, costCentersFor } from '../data/cost-centers';

export default {
  'GET /api/v1/costCenter/find': ({ db }, { query }) =>
    db.table(costCenters).find({ where: { companyId: query.get('companyId') } }),

  'GET /api/v1/costCenter/:id': ({ db }, { params }) => db.table(costCenters).need(params['id']),

  /** Those that a department or project can be charged to, each in a list of its own under its id. */
  'GET /api/v1/costCenter/getStaffRelatedNewCostCenter/:id': ({ db }, { params }) =>
    Object.fromEntries(costCentersFor(db, params['id']).map((each) => [each.id, [each]])),
} satisfies Routes;
