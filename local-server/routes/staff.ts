/*
 * Returns the staff records with the requested ids, leaving out those that belong to a company
 * other than the caller's.
 */
import { type Routes } from '../core/parts';
import { type HttpRequest } from '../core/router';
import { staffs } from '../data/staffs';

export default {
  /** Colleagues of the person who asks. */
  'POST /api/v1/staff/byIds': ({ db, company }, { body: { ids } }: HttpRequest<{ ids: string[] }>) =>
    db.table(staffs).find({ where: { id: ids, companyId: company.id } }),
} satisfies Routes;
