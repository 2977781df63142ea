import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { HostApi } from '@api/http/host-api';
import { API } from '@api/rpc/client';
import { isComplete } from '@api/signature';
import { type AnyPageHandle } from '@app/navigation';
import { isDingTalk } from '@app/platform/clients';
import { type LoginResponse } from '@models/staff/auth.api';
import { createPage } from '@pages/trip/application/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { settings } from '@settings';
import { loadScript } from '@shared/load-script';
import { urlPath } from '@shared/url-path';
import { getCookie } from '../opened-for';
import { requestAuthCode } from './dingtalk';

/** What a redirect of a messaging client to the app says about where it comes from. */
export enum ELoginState {
  WECHAT_PUBLIC = 123,
  WORK_WECHAT = 456,
  WORK_WECHAT_NEW = 119,
}

/** A page to open after the login, in place of the one that the user came from. */
export interface Target {
  component: AnyPageHandle;
  params?: unknown;
}

export interface NamedUser {
  login: LoginResponse;
  target?: Target;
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

  /** The login of whom the app was opened for, where that was asked for already. It is the next one to be finished. */
  named?: LoginResponse;

  /** Whom the app was opened for; the first answer counts. Fails when no server knows them. */
  ask(): Promise<NamedUser> {
    const parameters = inAddress();
    const { code, state, corpid, usrId } = parameters;
    const officeToken = getCookie('LtpaToken');
    const asked: [Promise<LoginResponse | null>, Target?][] = [];
    if (code) asked.push([this.askWorkWechat(parameters)]);
    if (code && isFromPublicAccount(state)) {
      asked.push([API.module('auth').authWeChatLogin({ code }), wechatPages[location.hash.slice(1)]]);
    }
    // An agent is not tried after DingTalk has refused.
    if (corpid && isDingTalk()) asked.push([this.askDingTalk(corpid)]);
    else if (usrId) asked.push([API.module('auth').loginForAgent({ mobile: usrId })]);
    if (!asked.length && officeToken) asked.push([this.askWangXin(officeToken)]);
    return Promise.any(
      asked.map(async ([answer, target]) => {
        const login = await answer;
        if (!isComplete(login)) throw ERR.ACCOUNT_NOT_EXIST();
        return { login, target };
      }),
    );
  }

  /** Tries what the address allows, one after the other; the first failure ends it. */
  async oauthLogin(finish: Finish): Promise<void> {
    const parameters = inAddress();
    const { code, state, corpid, usrId } = parameters;
    if (code) {
      document.title = '澄帆商旅';
      this.loginByWorkWechat(parameters, finish).catch((error) => console.error(error));
    }
    if (corpid && isDingTalk()) await this.loginByDingDing({ corpid }, finish);
    if (code && isFromPublicAccount(state)) {
      await this.loginByWechat({ code, page: location.hash.slice(1) }, finish);
    }
    if (usrId) await finish(await API.module('auth').loginForAgent({ mobile: usrId }));
  }

  async loginByWorkWechat(parameters: Record<string, string>, finish: Finish): Promise<void> {
    const login = await this.askWorkWechat(parameters);
    // The pages that follow may use the client's functions. Without them the user is still welcome.
    await loadScript(settings.wechatLoginSdk).catch((error) => console.error(error));
    await finish(login);
  }

  async loginByDingDing({ corpid }: { corpid: string }, finish: Finish): Promise<void> {
    void finish(await this.askDingTalk(corpid));
  }

  async loginByWechat({ code, page }: { code: string; page: string }, finish: Finish): Promise<void> {
    const login = await API.module('auth').authWeChatLogin({ code });
    const target = wechatPages[page];
    if (target) await finish(login, target);
  }

  /** The token is the cookie that signs people in to all services of their office. */
  async autoLoginForWangXin(token: string, finish: Finish): Promise<void> {
    await finish(await this.askWangXin(token));
  }

  private async askWorkWechat(parameters: Record<string, string>): Promise<LoginResponse | null> {
    const options = { api: location.origin };
    const path = urlPath`/workWechat/login`;
    return (await this.host.post<{ data: LoginResponse | null }>(path, parameters, options)).data;
  }

  private async askDingTalk(corpid: string): Promise<LoginResponse> {
    const code = await requestAuthCode(corpid);
    return API.module('ddtalk').loginByDdTalkCode({ corpid, code });
  }

  private askWangXin(token: string): Promise<LoginResponse> {
    const cookies = settings.wangXinCompanyCookies.map((name) => [name, getCookie(name)]);
    const companyId = cookies.filter(([, value]) => value).map((cookie) => cookie.join('='));
    return API.module('wangXin').loginByWangXin({ token, companyId: companyId.join('; ') });
  }
}

const inAddress = (): Record<string, string> => Object.fromEntries(new URLSearchParams(location.search));
const isFromPublicAccount = (state: string) => Number(state) === ELoginState.WECHAT_PUBLIC;
