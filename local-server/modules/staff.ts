import { type Operations } from '../core/parts';
import { staffs } from '../data/staffs';

export default {
  /** People who left stay readable: old trips and the list of former staff name them. */
  getStaff: ({ db }, { id }: { id: string }) => db.table(staffs).getAny(id) ?? null,

  /** All memberships of the person who asks, also those in companies that forbid the login. */
  getStaffsByAccountId: ({ db, login: { accountId } }) => db.table(staffs).find({ where: { accountId } }),

  /** The membership of the person who asks in one company. */
  getCompanyStaff: ({ db, login: { accountId } }, { companyId }: { companyId: string }) =>
    db.table(staffs).find({ where: { accountId, companyId } })[0] ?? null,
} satisfies Operations;
