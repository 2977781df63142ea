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

// Scripts outside of this build, such as the phone shell's, use these global variables.
Object.assign(window, { API, getAuthDataStr });

/** Milliseconds without an answer after which a server counts as unreachable. */
const serverTimeout = 10_000;

const askServers = (address = typeof C.api === 'string' ? apiBase(C.api) : API.address): Promise<Response> =>
  fetch(`${address}/API/info`, { signal: AbortSignal.timeout(serverTimeout) });

const isThere = (address: string): Promise<boolean> =>
  askServers(address).then(
    ({ ok }) => ok,
    () => false,
  );

let answered: Promise<Response> | undefined;

/** Sends a request to the servers before Angular has started, so that `registerAPI` gets the answer earlier. */
export function lookForServers(): void {
  answered = C.$ready.then(() => askServers());
  answered.catch(() => {});
}

/** Whether the servers accept the login, but not for the current company. */
export function hasLostCompany(): boolean {
  const { staffId } = getSession();
  return isLoginAccepted() && (!staffId || staffId !== (currentStaffId.get() ?? staffId));
}

/** Selects the servers, connects the app to them, and signs in with the stored login. */
@Injectable({ providedIn: 'root' })
export class ApiInitService {
  private readonly bus = inject(EventBus);
  private readonly login = inject(CurrentLogin);

  /** Whether the servers refuse requests because there is no valid login. */
  needLogin = false;
  /** Whether the servers have accepted a login since the app was opened. */
  hasAccepted = false;
  /** The `tokenId` of the refused login. */
  private refused?: string;
  /** Base address of the main server's REST paths. */
  APIhost?: string;
  /** Base address of the newer services, which handle the login token and the orders. */
  APIHostNew = settings.newerServices.production;

  constructor() {
    const owner = inject(DestroyRef);
    this.bus.subscribe(identityChanged, () => (getSession().travellerIds = []), owner);
    this.bus.subscribe(loginShared, () => storedLogin.get() || API.reload_all_modules(), owner);
  }

  /** Resolves when the app begins to connect, not when it is connected. */
  async initAPI(caches: CacheFactory): Promise<void> {
    if (!deviceId.get()) deviceId.set(`chengfan${Date.now()}Id`);
    await this.registerAPI();
    API.start({
      authenticate: this.apiAuth,
      usual: ['staff', 'company', 'department', 'model', 'tripPlan', 'approve', 'notice', 'place'],
      onlogin: () => {
        console.log('logout ....');
        // End only the login that was refused: the user may already have signed in again.
        if (this.refused && this.refused === storedLogin.get()?.tokenId) this.login.lose();
        this.bus.publish(loginFailed);
        this.needLogin = true;
      },
      oncompanylost: () => this.bus.publish(companyLost),
      beforeReconnect: () => caches.clearAll(),
    });
    console.log('api .........');
  }

  /** Uses the configured servers or, if they answer with an error, the default servers. */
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

  /** Switches to the default servers if only they answer. If no server answers, the phone may just be offline. */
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

  /** Signs in with the stored login on a new connection. */
  readonly apiAuth: Authenticate = (root, done, mustReload) => {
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
        // On `CONNECT_AGAIN`, pages load their data again. The first pages also need this if the servers were
        // unreachable at startup.
        const isAgain = this.hasAccepted || mustReload();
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
