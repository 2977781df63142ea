import { DestroyRef, Injectable, inject } from '@angular/core';
import { settings } from '@settings';
import { CurrentLogin } from '@shared/current-login';
import { EventBus } from '@shared/event-bus';
import { currentStaffId, deviceId, storedLogin } from '@shared/login-keys';
import { companyLost, identityChanged, loginFailed, loginShared } from '@shared/login-topics';
import { type CacheFactory } from './model';
import { apiBase, C } from './config';
import { ERR } from './errors';
import { API, type Authenticate, getSession, isLoginAccepted } from './rpc/client';
import { getAuthData, getAuthDataStr, isComplete, signLogin } from './signature';

// Scripts of the phone shell and of pages that are no part of this build reach the connection here.
Object.assign(window, { API, getAuthDataStr });

/** Milliseconds after which a server that doesn't answer counts as out of reach. */
const patience = 10_000;

const askServers = (address = typeof C.api === 'string' ? apiBase(C.api) : API.address): Promise<Response> =>
  fetch(`${address}/API/info`, { signal: AbortSignal.timeout(patience) });

const isThere = (address: string): Promise<boolean> =>
  askServers(address).then(
    ({ ok }) => ok,
    () => false,
  );

/** What the servers said before the app was made. */
let answered: Promise<Response> | undefined;

/** Asks the servers whether they are there while the app is still being made, so that it need not wait for them. */
export function lookForServers(): void {
  answered = C.$ready.then(() => askServers());
  answered.catch(() => {});
}

/** Whether the servers have accepted the login, but not as the staff record that the user acts as. */
export function hasLostCompany(): boolean {
  const { staffId } = getSession();
  return isLoginAccepted() && (!staffId || staffId !== (currentStaffId.get() ?? staffId));
}

/** Starts the connection to the servers, signs it with the stored login and knows the addresses in use. */
@Injectable({ providedIn: 'root' })
export class ApiInitService {
  private readonly bus = inject(EventBus);
  private readonly login = inject(CurrentLogin);

  /** The servers give out nothing for want of a login. Cleared when they accept one. */
  needLogin = false;
  /** Whether the servers have accepted a login since the app was opened. */
  hasAccepted = false;
  /** The login that the servers have said is none, by its `tokenId`. */
  private refused?: string;
  /** Base address of the main server's REST paths. */
  APIhost?: string;
  /** Base address of the newer services: login token, orders. */
  APIHostNew = settings.newerServices.production;

  constructor() {
    const owner = inject(DestroyRef);
    this.bus.subscribe(identityChanged, () => (getSession().travellerIds = []), owner);
    this.bus.subscribe(loginShared, () => storedLogin.get() || API.reload_all_modules(), owner);
  }

  /** Run once, at start-up. Resolves when the connection has been started, not when it stands. */
  async initAPI(caches: CacheFactory): Promise<void> {
    if (!deviceId.get()) deviceId.set(`chengfan${Date.now()}Id`);
    await this.registerAPI();
    API.start({
      authenticate: this.apiAuth,
      usual: ['staff', 'company', 'department', 'model', 'tripPlan', 'approve', 'notice', 'place'],
      onlogin: () => {
        console.log('logout ....');
        // Another one may have begun meanwhile.
        if (this.refused && this.refused === storedLogin.get()?.tokenId) this.login.lose();
        this.bus.publish(loginFailed);
        this.needLogin = true;
      },
      oncompanylost: () => this.bus.publish(companyLost),
      beforeReconnect: () => caches.clearAll(),
    });
    console.log('api .........');
  }

  /** Chooses the servers: the configured ones, or the default when those don't know the configured API. */
  async registerAPI(): Promise<void> {
    await C.$ready;
    if (typeof C.api === 'string') {
      C.api = C.$config.api = apiBase(C.api);
      this.use(C.api);
    }
    const asked = answered ?? askServers();
    answered = undefined;
    try {
      const answer = await asked;
      if (answer.ok) return;
      console.warn('指定的API无法连接,切换到:', `${settings.defaultApi}/API`);
      this.useDefault();
    } catch (error) {
      console.error(error);
      API.beforeConnect(() => void this.lookElsewhere());
    }
  }

  /**
   * Servers that gave no answer may be down, or gone for good, or the phone has no connection. They are left only when
   * the default ones are there and they are not.
   */
  private async lookElsewhere(): Promise<void> {
    if (API.address === settings.defaultApi || this.hasAccepted) return;
    const [isBack, isOtherThere] = await Promise.all([API.address, settings.defaultApi].map(isThere));
    if (isBack || !isOtherThere) return;
    this.useDefault();
    void API.reload_all_modules();
  }

  private useDefault(): void {
    this.use(settings.defaultApi);
    this.APIHostNew = settings.newerServices.production;
  }

  private use(api: string): void {
    const { test, development, production } = settings.newerServices;
    API.setpath(`${api}/API`);
    this.APIhost = api;
    this.APIHostNew = [test, development].find((each) => each.api === api)?.address ?? production;
  }

  /** Signs a new connection with the stored login. */
  readonly apiAuth: Authenticate = (root, done) => {
    const login = getAuthData();
    if (!isComplete(login)) {
      Object.assign(getSession(), { accountId: undefined, tokenId: undefined, staffId: undefined });
      return done(ERR.NEED_LOGIN(), root);
    }

    const { accountId, tokenId } = login;
    const timestamp = new Date();
    const staffId = currentStaffId.get() ?? null;
    root.authenticate({ tokenId, timestamp, sign: signLogin(login, timestamp), staffId }, (error, signed) => {
      if (!error) {
        const accepted = signed?.authenticated || false;
        this.refused = accepted ? undefined : tokenId;
        if (accepted) this.needLogin = false;
        // Also after a start without the servers: the first pages have got nothing then.
        const isAgain = this.hasAccepted || API.isRestored;
        this.hasAccepted ||= !!accepted;
        document.dispatchEvent(new Event(accepted ? 'CONNECT_SUCCESS' : 'CONNECT_FAILED'));
        if (accepted && isAgain) document.dispatchEvent(new Event('CONNECT_AGAIN'));
        Object.assign(getSession(), { accountId, tokenId, staffId: accepted && accepted.staffId });
        document.dispatchEvent(new Event('needJPushId'));
      }
      done(error, signed);
      if (!error && hasLostCompany()) this.bus.publish(companyLost);
    });
  };
}
