import { ERR } from '@api/errors';
import { open, type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { signInTo } from '../rules/accounts';
import { accountBehind } from '../rules/platforms';

export default {
  /** The body contains all parameters of the address at which WeChat Work opened the app. */
  'POST /workWechat/login': open(({ db }, { body }: HttpRequest<{ code?: string }>) => {
    const account = accountBehind(db, 'workWechat', String(body?.code));
    if (!account) throw ERR.ACCOUNT_NOT_EXIST();
    return signInTo(db, account);
  }),
} satisfies Routes;
