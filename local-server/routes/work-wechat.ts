import { ERR } from '@api/errors';
import { open, type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { signInTo } from '../rules/accounts';
import { accountBehind } from '../rules/platforms';

export default {
  /** The body holds all parameters of the address that WeChat Work opened the app at. */
  'POST /workWechat/login': open(({ db }, { body }: HttpRequest<{ code?: string }>) => {
    const account = accountBehind(db, 'workWechat', String(body?.code));
    if (!account) throw ERR.ACCOUNT_NOT_EXIST();
    return signInTo(db, account);
  }),
} satisfies Routes;
