import { open, type Operations } from '../access/operations';
import { signPage } from '../rules/client-signature';

export default {
  /** The data that a page needs to use the functions of the WeChat client. */
  getJSDKParams: open((_, { url, ...wishes }: { url: string; jsApiList: string[]; debug?: boolean }) => ({
    ...wishes,
    appId: 'wx-sample',
    ...signPage(url),
  })),
} satisfies Operations;
