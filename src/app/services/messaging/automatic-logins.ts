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
import { withRetry } from '@shared/timeouts';
import { urlPath } from '@shared/url-path';
import { getCookie } from '../opened-for';
import { requestAuthCode } from './dingtalk';

/** The parameter `state` in the URL names the messaging client that has redirected the user to the app. */
export enum ELoginState {
  WECHAT_PUBLIC = 123,
  WORK_WECHAT = 456,
  WORK_WECHAT_NEW = 119,
}

/** The page to open after the login, instead of the one from which the user came. */
export interface Target {
  component: AnyPageHandle;
  params?: unknown;
}

export interface NamedUser {
  login: LoginResponse;
  target?: Target;
}

/** A way to sign in without a password. */
interface LoginMethod {
  ask(): Promise<LoginResponse | null>;
  /** Null if the app doesn't have the page that the URL names. */
  target?: Target | null;
  /** Whether the app tries the next login method without waiting for this one. */
  isAside?: boolean;
}

/** Completes the login with the server's answer. */
type Finish = (login: LoginResponse | null, target?: Target) => Promise<void>;

/** The pages in the menu of the WeChat public account, by the fragment of their URL. */
const wechatPages: Record<string, Target | undefined> = {
  '/trip/create': { component: createPage },
  '/trip/list': { component: tripListPage, params: { isTripPlanList: 1 } },
};

/**
 * Signs in users who come from a messaging client, a travel agent or the office portal, by data in the URL or a cookie.
 * If no server knows the user, the login page stays open without a message.
 */
@Injectable({ providedIn: 'root' })
export class AutomaticLogins {
  private readonly host = inject(HostApi).raw;

  /**
   * The login that `ask()` has found, if it belongs to another user than the stored login. The login page completes it.
   */
  named?: LoginResponse;

  /**
   * Asks the servers who has opened the app, with all login methods at once. The first valid answer counts. Rejects if
   * no server knows the user.
   */
  ask(): Promise<NamedUser> {
    return Promise.any(
      this.ways().map(async ({ ask, target }) => {
        const login = await ask();
        if (!isComplete(login)) throw ERR.ACCOUNT_NOT_EXIST();
        return { login, target: target ?? undefined };
      }),
    );
  }

  /** If a login method without `isAside` fails, rejects and doesn't try the others. */
  async oauthLogin(finish: Finish): Promise<void> {
    for (const { ask, target, isAside } of this.ways()) {
      const signIn = async () => {
        const login = await ask();
        // The next pages may need the messaging client's script. If the script can't be loaded, the user can sign in
        // anyway.
        if (isAside) await loadScript(settings.wechatLoginSdk).catch((error) => console.error(error));
        if (target !== null) await finish(login, target);
      };
      if (isAside) signIn().catch((error) => console.error(error));
      else await signIn();
    }
  }

  /**
   * The login methods for the data in the URL, or else for the office portal's cookie. Requests with a code aren't
   * repeated, because the code works only once.
   */
  private ways(): LoginMethod[] {
    const parameters = Object.fromEntries(new URLSearchParams(location.search));
    const { code, state, corpid, usrId } = parameters;
    const officeToken = getCookie('LtpaToken');
    const isInDingTalk = corpid && isDingTalk();
    const ways: LoginMethod[] = [];
    if (code) ways.push({ ask: () => this.askWorkWechat(parameters), isAside: true });
    if (isInDingTalk) ways.push({ ask: () => this.askDingTalk(corpid) });
    if (code && Number(state) === ELoginState.WECHAT_PUBLIC) {
      const target = wechatPages[location.hash.slice(1)] ?? null;
      ways.push({ ask: () => API.module('auth').authWeChatLogin({ code }), target });
    }
    // Inside DingTalk, ignore the travel agent's link, even if DingTalk refuses the user.
    if (usrId && !isInDingTalk) {
      ways.push({ ask: () => withRetry(() => API.module('auth').loginForAgent({ mobile: usrId })) });
    }
    if (!ways.length && officeToken) ways.push({ ask: () => withRetry(() => this.askWangXin(officeToken)) });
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
