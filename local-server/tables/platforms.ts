import { table } from '../core/database';

/** Others who vouch for a person: the messaging clients that the app runs in, and agents. */
export type Platform = 'agent' | 'dingTalk' | 'wangXin' | 'wechat' | 'workWechat';

/** An account that a platform may sign in. */
interface Binding {
  platform: Platform;
  accountId: string;
}

export const platformBindings = table<Binding>('PlatformBinding');

/** What a platform gave the app to show who has opened it there. */
export const platformCodes = table<Binding>('PlatformCode');
