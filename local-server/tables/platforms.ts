import { table } from '../core/database';

/** These messaging clients and travel agents can sign in users without a password. */
export type Platform = 'agent' | 'dingTalk' | 'wangXin' | 'wechat' | 'workWechat';

/** An account whose owner can sign in through a platform. */
interface Binding {
  platform: Platform;
  accountId: string;
}

export const platformBindings = table<Binding>('PlatformBinding');

/** Platforms give the app these codes. A code stands for the user who has opened the app. */
export const platformCodes = table<Binding>('PlatformCode');
