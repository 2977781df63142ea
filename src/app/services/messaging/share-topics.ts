import { topic } from '@shared/event-bus';

// Nothing in the app uses this yet.
/** A page was shared inside WeChat. This topic and `shareCanceled` come with the channel. */
export const shareSucceeded = topic<string>('WechatShare:successed');
export const shareCanceled = topic<string>('WechatShare:canceled');
