import { table } from '../core/database';

/**
 * Platforms that can sign in a user without a password: the messaging clients in which the app runs, and travel agents.
 */
export type Platform = 'agent' | 'dingTalk' | 'wangXin' | 'wechat' | 'workWechat';

/** An account that a platform can sign in. */
interface Binding {
  platform: Platform;
  accountId: string;
}

export const platformBindings = table<Binding>('PlatformBinding');

/** Codes that platforms give to the app. A code stands for the user who opened the app in the platform. */
export const platformCodes = table<Binding>('PlatformCode');
