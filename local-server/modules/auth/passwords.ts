import { ERR, ERROR_CODE_C } from '@api/errors';
import { open, type Operations } from '../../access/operations';
import { type Database, type Row } from '../../core/database';
import { accountOf, checkPassword, isPassword, setPassword } from '../../rules/accounts';
import { useCheckCode } from '../../rules/check-codes';
import { isPermitted, type Permission, permit } from '../../rules/permissions';
import { type Account, accounts } from '../../tables/accounts';
import { staffs } from '../../tables/staffs';

const resetWithin = 10 * 60 * 1000;

interface TypedCode {
  msgCode: string;
  msgTicket: string;
}

/** Other people know the initial password, so the new password must be different. */
function checkReplacement(db: Database, { id, isNeedChangePwd }: Row<Account>, password: string): void {
  checkPassword(password);
  if (isNeedChangePwd && isPassword(db, id, password)) throw new ERROR_CODE_C(-105, '新密码不能与初始密码相同');
}

export default {
  /** The returned permission lets the user set a new password. Null if the SMS code is wrong. */
  validateMsgCheckCode: open(({ db }, request: TypedCode & { mobile: string }) => {
    const account = accountOf(db, request.mobile);
    if (!account) throw ERR.ACCOUNT_NOT_EXIST();
    if (!useCheckCode(db, request)) return null;
    const { accountId, sign, timestamp: expireAt } = permit(db, 'resetPassword', account.id, resetWithin);
    return { accountId, sign, expireAt };
  }),

  resetPwdByMobile: open(({ db }, { pwd, ...permission }: Permission & { pwd: string }) => {
    if (!isPermitted(db, 'resetPassword', permission)) throw ERR.TIME_EXPIRE();
    checkReplacement(db, db.table(accounts).need(permission.accountId), pwd);
    setPassword(db, permission.accountId, pwd);
    db.table(accounts).update(permission.accountId, { isNeedChangePwd: false });
    return true;
  }),

  /** Replaces the first password. `accountId` is a staff id here. */
  activeByModifyPwd({ db, login }, request: TypedCode & { accountId: string; pwd: string }) {
    const account = db.table(accounts).need(db.table(staffs).need(request.accountId).accountId);
    const { id, mobile } = account;
    if (id !== login.accountId) throw ERR.FORBIDDEN();
    checkReplacement(db, account, request.pwd);
    if (!useCheckCode(db, { ...request, mobile: mobile ?? '' })) throw ERR.CODE_ERROR();
    setPassword(db, id, request.pwd);
    db.table(accounts).update(id, { isNeedChangePwd: false });
    return true;
  },
} satisfies Operations;
