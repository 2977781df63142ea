/*
 * Serves pages that run inside the DingTalk client: one operation signs a page URL, the other
 * turns a DingTalk code into a login.
 */
import { ERR } from '@api/errors';
import { open, type Operations } from '../access/operations';
import { signInTo } from '../rules/accounts';
import { signPage } from '../rules/client-signature';
import { accountBehind } from '../rules/platforms';

export default {
  /** The data that a page needs to use the functions of the DingTalk client. */
  getJSAPIConfig: open((_, { url, orgid }: { url: string; orgid: string }) => {
    // The reply needs the spelling `timeStamp`, so this field is renamed and the rest of the
    // signature is passed on unchanged.
    const { timestamp: timeStamp, ...signature } = signPage(url);
    return { agentId: '1', corpId: orgid, timeStamp, ...signature };
  }),

  loginByDdTalkCode: open(({ db }, { code }: { corpid: string; code: string }) => {
    const account = accountBehind(db, 'dingTalk', code);
    if (!account) throw ERR.ACCOUNT_NOT_EXIST();
    return signInTo(db, account);
  }),
} satisfies Operations;
