import { ERR } from '@api/errors';
import { EStaffStatus } from '@models/staff/staff.enums';
import { usableStaffs } from '../../access/logins';
import { open, type Operations } from '../../access/operations';
import { accountOf, isPassword, signInTo } from '../../rules/accounts';
import { accountBehind, isBound, unbind } from '../../rules/platforms';
import { staffs } from '../../tables/staffs';

export default {
  /** `account` is a mobile number or an activated e-mail address. */
  login: open(({ db }, { account: name, pwd }: { account: string; pwd: string }) => {
    const account = accountOf(db, name);
    if (!account || !isPassword(db, account.id, pwd)) throw ERR.PASSWORD_NOT_MATCH();
    if (name === account.email && !account.isValidateEmail) throw ERR.NO_VALIDATE_EMAIL();
    return signInTo(db, account);
  }),

  /** This login checks no password, so it only works for accounts that are bound to a travel agent. */
  loginForAgent: open(({ db }, { mobile }: { mobile: string }) => {
    const account = accountOf(db, mobile);
    return account && isBound(db, 'agent', account.id) ? signInTo(db, account) : null;
  }),

  authWeChatLogin: open(({ db }, { code }: { code: string }) => {
    const account = accountBehind(db, 'wechat', code);
    return account ? signInTo(db, account) : null;
  }),

  destroyWechatOpenId({ db, login: { accountId } }) {
    unbind(db, 'wechat', accountId);
    return true;
  },

  /** Returns null if the caller may not use that staff record. A switch to a new company accepts its invitation. */
  setCurrentStaffId(context, { staffId }: { staffId: string }) {
    const { db, login } = context;
    const invited = usableStaffs(db, login.accountId, EStaffStatus.INVITED);
    if (invited.some(({ id }) => id === staffId)) db.table(staffs).update(staffId, { status: EStaffStatus.ACTIVE });
    return context.actAs(staffId) ?? null;
  },
} satisfies Operations;
