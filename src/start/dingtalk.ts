import { storedLogin, storedStaff } from '@shared/login-keys';
import { storedText } from '@shared/stored-key';

const company = storedText('ddtalk_corp_id', 'device');
const told = storedText('is_show_ddtalk_alert', 'device');

/**
 * Stores the company for which DingTalk opened the app, and removes the login of another company. On a computer,
 * DingTalk can't sign users in, so the app says this once.
 */
export function recordDingTalkCompany(): void {
  const { userAgent } = navigator;
  if (!/dingtalk/i.test(userAgent)) return;
  if (!/iphone|android|ipad/i.test(userAgent)) {
    if (told.get()) return;
    alert('目前仅支持钉钉手机客户端自动登录,电脑登录需先通过手机客户端绑定手机号后进行');
    told.set('true');
    return;
  }

  const opened = /corpid=(\w+)/.exec(location.href)?.[1];
  if (opened) {
    if (opened !== company.get()) {
      storedLogin.remove();
      storedStaff.remove();
    }
    company.set(opened);
  }
  window.ddtalk = { getCorpid: () => company.get() ?? null };
}
