import { ERR, ERROR_CODE_C } from '@api/errors';
import { EAccountOwnerType } from '@api/model/enums';
import { EAccountStatus, EStaffStatus } from '@models/staff/staff.enums';
import { CheckMobile, CheckPassword } from '@shared/checks';
import { randomBytes, scryptSync } from 'node:crypto';
import { isSame, startLogin } from '../access/logins';
import { type Database, type Row } from '../core/database';
import { type Account, accounts, type Password, passwords } from '../tables/accounts';
import { type Staff, staffs } from '../tables/staffs';

/** The state of an account that somebody else has created, until its owner signs in. */
export const invitedState = {
  isFirstLogin: true,
  isValidateMobile: false,
  isValidateEmail: false,
  isNeedChangePwd: true,
};

/** The password of all sample people, and the first password of people who are invited. */
export const samplePassword = digested('abc123');

export function accountOf(db: Database, name: string): Row<Account> | undefined {
  return name ? db.table(accounts).first({ $or: [{ mobile: name }, { email: name }] }) : undefined;
}

/** Call this after the person has proved their identity. Also accepts their invitations. */
export function signInTo(db: Database, { id, status, isNeedChangePwd }: Row<Account>) {
  if (status !== EAccountStatus.ACTIVE) throw ERR.ACCOUNT_FORBIDDEN();
  db.table(accounts).update(id, { lastLoginAt: new Date(), isFirstLogin: false });
  for (const staff of db.table(staffs).find({ where: { accountId: id, status: EStaffStatus.INVITED } })) {
    db.table(staffs).update(staff.id, { status: EStaffStatus.ACTIVE });
  }
  return { ...startLogin(db, id), ...(isNeedChangePwd && { is_need_change_pwd: true }) };
}

export function createAccount(db: Database, mobile: string, password: string): Row<Account> {
  if (accountOf(db, mobile)) throw ERR.MOBILE_HAS_REGISTRY();
  checkPassword(password);
  const account = db.table(accounts).create({
    mobile,
    status: EAccountStatus.ACTIVE,
    type: EAccountOwnerType.STAFF,
    isFirstLogin: true,
    isValidateMobile: true,
  });
  setPassword(db, account.id, password);
  return account;
}

/** The new user gets no message with a password, because the account has the same password as the sample people. */
export function inviteAccount(db: Database, mobile: string, email?: string): Row<Account> {
  if (!CheckMobile(mobile)) throw ERR.MOBILE_NOT_CORRECT();
  if (email && accountOf(db, email)) throw ERR.EMAIL_HAS_REGISTRY();
  const account = db.table(accounts).create({
    mobile,
    email: email || undefined,
    status: EAccountStatus.ACTIVE,
    type: EAccountOwnerType.STAFF,
    ...invitedState,
  });
  db.table(passwords).create({ id: account.id, ...samplePassword });
  return account;
}

/**
 * Deletes the account of an invited person who has never signed in and is in no company now. If the mobile number was
 * mistyped, its owner can then register.
 */
export function forgetUnused(db: Database, id?: string): void {
  if (id && db.table(accounts).count({ id, ...invitedState }) && !db.table(staffs).count({ accountId: id })) {
    db.table(accounts).delete(id);
  }
}

/** After a mistyped number was corrected, invites the owner of the new number instead of the owner of the old one. */
export function moveInvitation(db: Database, { id, accountId }: Row<Staff>, mobile: string): Row<Staff> {
  const account = accountOf(db, mobile) ?? inviteAccount(db, mobile);
  const moved = db.table(staffs).update(id, { accountId: account.id });
  forgetUnused(db, accountId);
  return moved;
}

/** Call this before checking the SMS code, because each code works only once. */
export function checkPassword(password: string): void {
  if (!CheckPassword(password)) throw new ERROR_CODE_C(-105, '密码格式应为6-20位字母或数字');
}

export function setPassword(db: Database, accountId: string, password: string): void {
  checkPassword(password);
  const store = db.table(passwords);
  if (store.get(accountId)) store.update(accountId, digested(password));
  else store.create({ id: accountId, ...digested(password) });
}

export function isPassword(db: Database, accountId: string, typed: unknown): boolean {
  const known = db.table(passwords).get(accountId);
  return !!known && isSame(known.digest, digested(String(typed), known.salt).digest);
}

function digested(password: string, salt = randomBytes(16).toString('hex')): Password {
  return { salt, digest: scryptSync(password, salt, 32, { N: 2 ** 12 }).toString('hex') };
}
