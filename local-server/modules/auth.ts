import { ERR } from '@api/errors';
import { EAccountStatus } from '@models/staff/staff.enums';
import { type Database } from '../core/database';
import { open, type Operations } from '../core/parts';
import { accountOf, accounts, isPassword, setPassword } from '../data/accounts';
import { useCheckCode } from '../data/check-codes';
import { startLogin } from '../data/logins';
import { pushDevices, type PushDevice } from '../data/push-devices';
import { staffs } from '../data/staffs';

export default {
  /** `account` is a mobile number or an e-mail address; the latter only after it was activated. */
  login: open(({ db }, { account: name, pwd }: { account: string; pwd: string }) => {
    const account = accountOf(db, name);
    if (!account || !isPassword(db, account.id, String(pwd))) throw ERR.PASSWORD_NOT_MATCH();
    if (name === account.email && !account.isValidateEmail) throw ERR.NO_VALIDATE_EMAIL();
    if (account.status !== EAccountStatus.ACTIVE) throw ERR.ACCOUNT_FORBIDDEN();
    db.table(accounts).update(account.id, { lastLoginAt: new Date(), isFirstLogin: false });
    return { ...startLogin(db, account.id), ...(account.isNeedChangePwd && { is_need_change_pwd: true }) };
  }),

  /** Gives nothing when the person may not act as that staff record. */
  setCurrentStaffId: (context, { staffId }: { staffId: string }) => context.actAs(staffId) ?? null,

  /** Sets the first password of a person who has proved the mobile number. `accountId` is a staff id here. */
  activeByModifyPwd(
    { db, login },
    { accountId: staffId, pwd, ...code }: { accountId: string; pwd: string; msgCode: string; msgTicket: string },
  ) {
    const { id, mobile } = db.table(accounts).need(db.table(staffs).need(staffId).accountId);
    if (id !== login.accountId) throw ERR.FORBIDDEN();
    if (!useCheckCode(db, { mobile: mobile ?? '', ...code })) throw ERR.CODE_ERROR();
    setPassword(db, id, pwd);
    db.table(accounts).update(id, { isNeedChangePwd: false });
    return true;
  },

  /** Push messages for a device go to the person who signed in on it last. */
  saveOrUpdateJpushId({ db, login: { accountId } }, { jpushId }: { jpushId: string }) {
    forget(db, { jpushId });
    db.table(pushDevices).create({ jpushId, accountId });
    return true;
  },

  destroyJpushId({ db, login: { accountId } }, { jpushId }: { jpushId: string }) {
    forget(db, { jpushId, accountId });
    return true;
  },
} satisfies Operations;

function forget(db: Database, device: Partial<PushDevice>): void {
  for (const { id } of db.table(pushDevices).find({ where: { ...device } })) db.table(pushDevices).delete(id);
}
