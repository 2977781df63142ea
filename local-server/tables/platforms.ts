import { table } from '../core/database';

/** Platforms that can sign in a user without a password: the messaging clients in which the app runs, and agents. */
export type Platform = 'agent' | 'dingTalk' | 'wangXin' | 'wechat' | 'workWechat';

/** An account that a platform can sign in. */
interface Binding {
  platform: Platform;
  accountId: string;
}

export const platformBindings = table<Binding>('PlatformBinding');

/** The codes that platforms give to the app. Each stands for the user who opened the app there. */
export const platformCodes = table<Binding>('PlatformCode');
