import { type Operations } from '../access/operations';
import { type Query } from '../core/query';
import { companies } from '../tables/companies';
import { staffs } from '../tables/staffs';
import { type Supplier, suppliers } from '../tables/suppliers';

export default {
  /** Includes companies that forbid login. */
  getSelfCompanies({ db, login: { accountId } }) {
    const memberships = db.table(staffs).find({ where: { accountId } });
    return memberships.map(({ companyId }) => db.table(companies).need(companyId));
  },

  /** The app's record store sends a query and gets ids. Other callers send only conditions and get the records. */
  getSuppliers({ guarded }, query: Query | Partial<Supplier>) {
    return 'limit' in query ? guarded(suppliers).found(query) : guarded(suppliers).all({ where: { ...query } });
  },

  getCommonSupplier: ({ db }, { value: name }: { value: string }) =>
    db.table(suppliers).first({ name, companyId: null }) ?? null,
} satisfies Operations;
