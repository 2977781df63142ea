import { ERR } from '@api/errors';
import { open, type Operations } from '../access/operations';
import { signInTo } from '../rules/accounts';
import { accountBehind } from '../rules/platforms';

export default {
  /** Despite its name, `companyId` holds several cookies. This server ignores them: `token` identifies the user. */
  loginByWangXin: open(({ db }, { token }: { token: string; companyId: string }) => {
    const account = accountBehind(db, 'wangXin', token);
    if (!account) throw ERR.NEED_LOGIN();
    return signInTo(db, account);
  }),
} satisfies Operations;
