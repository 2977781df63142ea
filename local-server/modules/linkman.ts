/*
 * Creates and updates a company's outside contacts. Both paths run `check` on a complete record
 * before they write, so a refused contact leaves the table unchanged.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { EContactRefusal } from '../../src/booking/core/booking.enums';
import { type Context } from '../access/context';
import { type Operations } from '../access/operations';
import { type Linkman, linkmen } from '../tables/linkmen';
import { staffs } from '../tables/staffs';

export default {
  createLinkman(context, values: Linkman) {
    check(context, values);
    // `operatorId` comes after the spread so that the caller's staff id replaces one sent in the
    // request.
    return context.guarded(linkmen).create({ ...values, operatorId: context.staff.id });
  },

  updateLinkman(context, { id, ...changes }: Partial<Linkman> & { id: string }) {
    const contacts = context.guarded(linkmen);
    // The changes are laid over the stored record, so an update of the name alone still has its
    // stored mobile number checked.
    check(context, { ...contacts.needToChange(id), ...changes });
    return contacts.update(id, changes);
  },
} satisfies Operations;

/** In a company, a mobile number can belong to only one staff member or contact. */
function check({ db, company }: Context, { id, name, mobile }: Linkman & { id?: string }): void {
  if (typeof name !== 'string' || !name.trim()) throw new ERROR_CODE_C(ERR.INVALID_ARGUMENT.code, '姓名不能为空');
  if (!mobile) return;
  // Eleven digits starting with 1; a country prefix or spaces make the number fail.
  if (!/^1\d{10}$/.test(mobile)) throw ERR.MOBILE_NOT_CORRECT();

  const where = { companyId: company.id, mobile };
  const holder = db.table(linkmen).first(where);
  // On an update the contact finds itself by its unchanged number, and the id comparison lets that
  // pass.
  if (holder && holder.id !== id) {
    throw new ERROR_CODE_C(EContactRefusal.MOBILE_OF_CONTACT, '手机号不能重复，请修改手机号');
  }
  if (db.table(staffs).first(where)) {
    throw new ERROR_CODE_C(EContactRefusal.MOBILE_OF_STAFF, '外部联系人手机号已被目标公司的员工使用');
  }
}
