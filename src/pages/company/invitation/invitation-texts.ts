import { type Share } from '@app/platform/wechat-plugin';

/** How the user shares the invitation link: with a panel of options, a hyperlink or a button that copies the link. */
export function offerOn({
  appVersion,
  userAgent,
}: Pick<Navigator, 'appVersion' | 'userAgent'>): 'panel' | 'hyperlink' | 'copy' {
  if (/AppleWebKit.*Mobile/.test(appVersion)) return 'panel';
  return isIos(userAgent) || isAndroid(userAgent) ? 'hyperlink' : 'copy';
}

const isIos = (userAgent: string) => /iPhone|iPad|iPod|iOS/i.test(userAgent);
const isAndroid = (userAgent: string) => /android/i.test(userAgent);

/** Opens the phone's SMS app with the invitation as text. Undefined on other devices. */
export function smsLink(userAgent: string, inviter: string, link: string): string | undefined {
  const body = encodeURIComponent(`${inviter}邀请您注册澄帆商旅,详情${link}`);
  if (isIos(userAgent)) return `sms:?&body=${body}`;
  return isAndroid(userAgent) ? `sms:?body=${body}` : undefined;
}

/** Formats seconds as "23:59:59" or "0:00:59". */
export function countdown(seconds: number): string {
  const left = Math.max(0, Math.trunc(seconds));
  const twoDigits = (count: number) => String(Math.floor(count) % 60).padStart(2, '0');
  return `${Math.floor(left / 3600)}:${twoDigits(left / 60)}:${twoDigits(left)}`;
}

type Addresses = Pick<Share, 'link' | 'imgUrl'>;

/** The message that the user can share from WeChat's own menu. */
export const shortShare = (addresses: Addresses): Share => ({
  title: '邀请您注册澄帆商旅',
  desc: '共同开启',
  ...addresses,
});

/** The message that the installed app shares in WeChat. */
export const fullShare = (inviter: string, company: string, addresses: Addresses): Share => ({
  title: `${inviter}邀请您注册澄帆商旅`,
  desc: `加入${company},共同开启智能商旅!`,
  ...addresses,
  mediaTagName: 'TEST-TAG-001',
  messageExt: '这是第三方带的测试字段',
  messageAction: '<action>dotalist</action>',
});
