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
import { askedTwice } from '@shared/patience';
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

/** A way to sign somebody in who types nothing. */
interface Way {
  ask(): Promise<LoginResponse | null>;
  /** The page to open after the login. Null where the address asks for one that the app doesn't have. */
  target?: Target | null;
  /** The other ways don't wait for it. */
  isAside?: boolean;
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
    return Promise.any(
      this.ways().map(async ({ ask, target }) => {
        const login = await ask();
        if (!isComplete(login)) throw ERR.ACCOUNT_NOT_EXIST();
        return { login, target: target ?? undefined };
      }),
    );
  }

  /** Tries the ways to sign in one after the other; the first failure ends it. */
  async oauthLogin(finish: Finish): Promise<void> {
    for (const { ask, target, isAside } of this.ways()) {
      const signIn = async () => {
        const login = await ask();
        // The pages that follow may use the client's functions. Without them the user is still welcome.
        if (isAside) await loadScript(settings.wechatLoginSdk).catch((error) => console.error(error));
        if (target !== null) await finish(login, target);
      };
      if (isAside) signIn().catch((error) => console.error(error));
      else await signIn();
    }
  }

  /**
   * What the address allows, else the cookie that signs people in to all services of their office. A code is good for
   * one login; what names somebody for longer is asked again when no answer comes.
   */
  private ways(): Way[] {
    const parameters = Object.fromEntries(new URLSearchParams(location.search));
    const { code, state, corpid, usrId } = parameters;
    const officeToken = getCookie('LtpaToken');
    const isInDingTalk = corpid && isDingTalk();
    const ways: Way[] = [];
    if (code) ways.push({ ask: () => this.askWorkWechat(parameters), isAside: true });
    if (isInDingTalk) ways.push({ ask: () => this.askDingTalk(corpid) });
    if (code && Number(state) === ELoginState.WECHAT_PUBLIC) {
      const target = wechatPages[location.hash.slice(1)] ?? null;
      ways.push({ ask: () => API.module('auth').authWeChatLogin({ code }), target });
    }
    // An agent is not tried after DingTalk has refused.
    if (usrId && !isInDingTalk) {
      ways.push({ ask: () => askedTwice(() => API.module('auth').loginForAgent({ mobile: usrId })) });
    }
    if (!ways.length && officeToken) ways.push({ ask: () => askedTwice(() => this.askWangXin(officeToken)) });
    return ways;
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
