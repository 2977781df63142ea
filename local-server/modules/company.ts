import { type Operations } from '../access/operations';
import { type Query } from '../core/query';
import { companies } from '../tables/companies';
import { staffs } from '../tables/staffs';
import { type Supplier, suppliers } from '../tables/suppliers';

export default {
  /** All companies of the person who asks, also those that forbid the login. */
  getSelfCompanies({ db, login: { accountId } }) {
    const memberships = db.table(staffs).find({ where: { accountId } });
    return memberships.map(({ companyId }) => db.table(companies).need(companyId));
  },

  /** Asked by the record store it finds ids; asked with bare conditions, the records themselves. */
  getSuppliers({ guarded }, query: Query | Partial<Supplier>) {
    return 'limit' in query ? guarded(suppliers).found(query) : guarded(suppliers).all({ where: { ...query } });
  },

  getCommonSupplier: ({ db }, { value: name }: { value: string }) =>
    db.table(suppliers).first({ name, companyId: null }) ?? null,
} satisfies Operations;
