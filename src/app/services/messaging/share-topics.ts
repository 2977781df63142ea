import { topic } from '@shared/event-bus';

// Nothing in the app uses this yet.
/** For pages shared inside WeChat. The value of both topics is the channel, such as `Timeline`. */
export const shareSucceeded = topic<string>('WechatShare:successed');
export const shareCanceled = topic<string>('WechatShare:canceled');
