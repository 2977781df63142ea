import { open, type Operations } from '../access/operations';
import { signPage } from '../rules/client-signature';

export default {
  /** What a page needs to use the WeChat client's script interface. */
  getJSDKParams: open((_, { url, ...wishes }: { url: string; jsApiList: string[]; debug?: boolean }) => ({
    ...wishes,
    appId: 'wx-sample',
    ...signPage(url),
  })),
} satisfies Operations;
