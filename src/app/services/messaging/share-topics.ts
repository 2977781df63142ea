import { topic } from '@shared/event-bus';

// Nothing in the app uses this yet.
/** How sharing a page inside WeChat ended; each comes with the channel. */
export const shareSucceeded = topic<string>('WechatShare:successed');
export const shareCanceled = topic<string>('WechatShare:canceled');
