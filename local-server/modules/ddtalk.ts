import { open, type Operations } from '../core/parts';
import { signPage } from '../data/client-signature';

export default {
  /** What a page needs to use the DingTalk client's script interface. */
  getJSAPIConfig: open((_, { url, orgid }: { url: string; orgid: string }) => {
    const { timestamp: timeStamp, ...signature } = signPage(url);
    return { agentId: '1', corpId: orgid, timeStamp, ...signature };
  }),
} satisfies Operations;
