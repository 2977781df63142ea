/*
 * Lets callers send feedback, read their own staff records and change their login. The login
 * changes first pass `ownAccount`, which checks the staff id and the current password and returns
 * the account id. A new mobile number or e-mail address is then written to the account and copied
 * to the person's staff records by `updateMemberships`.
 */
import { ERR } from '@api/errors';
import { CheckEmail } from '@shared/checks';
import { type Context } from '../../access/context';
import { type Database } from '../../core/database';
import { ownFields } from '../../access/guarded';
import { type Operations } from '../../access/operations';
import { accountOf, isPassword, setPassword } from '../../rules/accounts';
import { useCheckCode } from '../../rules/check-codes';
import { keepFile } from '../../rules/files';
import { accounts } from '../../tables/accounts';
import { type Feedback, feedbacks } from '../../tables/staff-records';
import { type Staff, staffs } from '../../tables/staffs';

export default {
  createFeedback({ db, staff }, values: Feedback) {
    // The uploaded pictures are kept before the feedback that refers to them is stored.
    for (const picture of values.pictures) keepFile(db, picture);
    // `staffId` comes last so that feedback is stored under the caller.
    return db.table(feedbacks).create({ ...ownFields(values), staffId: staff.id });
  },

  /** Includes staff records in companies that forbid login. */
  getStaffsByAccountId: ({ db, login: { accountId } }) => db.table(staffs).find({ where: { accountId } }),

  getCompanyStaff: ({ db, login: { accountId } }, { companyId }: { companyId: string }) =>
    db.table(staffs).first({ accountId, companyId }) ?? null,

  // These operations change the caller's login in all companies. `id` is one of the caller's staff ids.

  modifyMobile(context, params: { id: string; mobile: string; pwd: string; msgCode: string; msgTicket: string }) {
    const { db } = context;
    const { mobile } = params;
    const accountId = ownAccount(context, params);
    // Any account with this number stops the change, the caller's own included. `modifyEmail`
    // differs: it accepts an address that the caller's account already has.
    if (accountOf(db, mobile)) throw ERR.MOBILE_HAS_REGISTRY();
    // `params` holds the new number, so the code is checked against that one, not the old one.
    if (!useCheckCode(db, params)) throw ERR.CODE_ERROR();
    db.table(accounts).update(accountId, { mobile, isValidateMobile: true });
    return updateMemberships(db, accountId, { mobile });
  },

  /** The new address must be activated before the user can sign in with it. */
  modifyEmail(context, params: { id: string; email: string; pwd: string }) {
    const { db } = context;
    const { email } = params;
    const accountId = ownAccount(context, params);
    if (!CheckEmail(email)) throw ERR.EMAIL_FORMAT_INVALID();
    const owner = accountOf(db, email);
    if (owner && owner.id !== accountId) throw ERR.EMAIL_HAS_REGISTRY();
    // The activation mark is reset even when the address stays the same.
    db.table(accounts).update(accountId, { email, isValidateEmail: false });
    return updateMemberships(db, accountId, { email, isValidateEmail: false });
  },

  modifyPwd(context, params: { id: string; newPwd: string; pwd: string }) {
    // `ownAccount` runs as an argument, so a wrong current password throws before `setPassword`
    // starts.
    setPassword(context.db, ownAccount(context, params), params.newPwd);
    return true;
  },
} satisfies Operations;

/**
 * The staff id only has to belong to the caller; the account that is changed comes from the login.
 */
function ownAccount({ db, login: { accountId } }: Context, { id, pwd }: { id: string; pwd: string }): string {
  if (db.table(staffs).need(id).accountId !== accountId) throw ERR.FORBIDDEN();
  if (!isPassword(db, accountId, pwd)) throw ERR.PWD_ERROR();
  return accountId;
}

/**
 * Staff records hold their own copies of these fields, so an account change has to reach each
 * company's record. With no records this does nothing and still returns true.
 */
function updateMemberships(db: Database, accountId: string, changes: Partial<Staff>): true {
  for (const { id } of db.table(staffs).find({ where: { accountId } })) db.table(staffs).update(id, changes);
  return true;
}
