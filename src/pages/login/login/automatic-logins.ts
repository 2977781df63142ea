import { Injectable, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { API } from '@api/rpc/client';
import { isDingTalk } from '@app/platform/clients';
import { requestAuthCode } from '@app/services/messaging/dingtalk';
import { type LoginResponse } from '@models/staff/auth.api';
import { createPage } from '@pages/trip/application/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { settings } from '@settings';
import { loadScript } from '@shared/load-script';
import { urlPath } from '@shared/url-path';
import { type Target } from './login-set-up';

/** What a redirect of a messaging client to the app says about where it comes from. */
export enum ELoginState {
  WECHAT_PUBLIC = 123,
  WORK_WECHAT = 456,
  WORK_WECHAT_NEW = 119,
}

/** Takes what the server answered to a login. */
type Finish = (login: LoginResponse | null, target?: Target) => Promise<void>;

/** The pages that the menu of the WeChat public account leads to, by the fragment of the address. */
const wechatPages: Record<string, Target | undefined> = {
  '/trip/create': { component: createPage },
  '/trip/list': { component: tripListPage, params: { isTripPlanList: 1 } },
};

/**
 * Signs in people who come from a messaging client or an agent, with what it left in the page's address or in a
 * cookie. When that fails they see the login page, and nothing else.
 */
@Injectable({ providedIn: 'root' })
export class AutomaticLogins {
  private readonly host = inject(HostApi).raw;

  /** Tries what the address allows, one after the other; the first failure ends it. */
  async oauthLogin(finish: Finish): Promise<void> {
    const parameters = Object.fromEntries(new URLSearchParams(location.search));
    const { code, state, corpid, usrId } = parameters;
    if (code) {
      document.title = '澄帆商旅';
      this.loginByWorkWechat(parameters, finish).catch((error) => console.error(error));
    }
    if (corpid && isDingTalk()) await this.loginByDingDing({ corpid }, finish);
    if (code && Number(state) === ELoginState.WECHAT_PUBLIC) {
      await this.loginByWechat({ code, page: location.hash.slice(1) }, finish);
    }
    if (usrId) await finish(await API.module('auth').loginForAgent({ mobile: usrId }));
  }

  async loginByWorkWechat(parameters: Record<string, string>, finish: Finish): Promise<void> {
    const options = { api: location.origin };
    const path = urlPath`/workWechat/login`;
    const { data } = await this.host.post<{ data: LoginResponse | null }>(path, parameters, options);
    // The pages that follow may use the client's functions. Without them the user is still welcome.
    await loadScript(settings.wechatLoginSdk).catch((error) => console.error(error));
    await finish(data);
  }

  async loginByDingDing({ corpid }: { corpid: string }, finish: Finish): Promise<void> {
    const code = await requestAuthCode(corpid);
    void finish(await API.module('ddtalk').loginByDdTalkCode({ corpid, code }));
  }

  async loginByWechat({ code, page }: { code: string; page: string }, finish: Finish): Promise<void> {
    const login = await API.module('auth').authWeChatLogin({ code });
    const target = wechatPages[page];
    if (target) await finish(login, target);
  }

  /** The token is the cookie that signs people in to all services of their office. */
  async autoLoginForWangXin(token: string, finish: Finish): Promise<void> {
    const cookies = settings.wangXinCompanyCookies.map((name) => [name, getCookie(name)]);
    const companyId = cookies.filter(([, value]) => value).map((cookie) => cookie.join('='));
    await finish(await API.module('wangXin').loginByWangXin({ token, companyId: companyId.join('; ') }));
  }
}

/** The value of a cookie of the page; empty when there is none. */
export function getCookie(name: string): string {
  const cookie = document.cookie.split('; ').find((each) => each.startsWith(`${name}=`));
  return cookie?.slice(name.length + 1) ?? '';
}
