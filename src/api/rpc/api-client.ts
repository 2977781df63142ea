/// <reference types="zone.js" />
import { saysCompanyLost } from '@shared/login-topics';
import { isTemporary } from '@shared/error-text';
import { runDetached } from '@shared/work';
import { apiBase, C } from '../config';
import { ERR } from '../errors';
import { type RemoteModules } from './client';
import { ClientState, type LoadCallback, type Waiter } from './client-state';
import { Connector } from './connector';
import './message-types';
import { ModuleLoader } from './module-loader';
import { type CallRecord, fixErrorType, operationsOf, type RemoteModule } from './remote-call';
import { type Authenticate } from './server-root';
import { getSession } from './session';
import { openTextStream } from './socket';
import { withStepTimeout } from './timeouts';

interface Hooks {
  authenticate: Authenticate;
  /** Modules that most pages use. Requested together once the login is accepted. */
  usual?: readonly string[];
  /** Called when there is no valid login, and the server therefore refuses a module that a page needs. */
  onlogin?: () => void;
  /** Called when the user may no longer act in the current company. */
  oncompanylost?: () => void;
  beforeReconnect?: () => void;
}

/** The app's client for remote calls. It connects at the first request, and reconnects by itself after a failure. */
export class APIClient {
  private readonly I = new ClientState();
  readonly getSession = getSession;
  authenticate: Authenticate = (root, done) => done(undefined, root);

  #usual: readonly string[] = [];
  /** For each subscribed server event, whether the app still needs the event. */
  readonly #serverEvents = new Map<string, () => boolean>();
  readonly #loader = new ModuleLoader(this.I);
  /** Until this time, a refused call starts no further login check. */
  #nextLoginCheckAt = 0;
  readonly #connector: Connector;

  constructor(openStream = openTextStream) {
    this.on('beforeWsCall', refuseFunctions);
    this.on('afterWsCall', (call: CallRecord) => fixErrorType(!!C.debug, call));
    this.on('afterWsCall', (call: CallRecord) => this.#checkLoginAgain(call));
    this.#connector = new Connector(this.I, openStream, {
      // Read `authenticate` at each call, because `start()` replaces it.
      authenticate: (...check) => this.authenticate(...check),
      onConnected: () => this.#useConnection(),
      onClosed: () => this.#loader.reset(),
      onInvalidAddress: (error) => this.#loader.failPending(error),
    });
  }

  start({ authenticate, usual = [], onlogin, oncompanylost, beforeReconnect }: Hooks): void {
    this.authenticate = authenticate;
    runDetached(() => (this.#connector.zone = Zone.current));
    this.#usual = usual;
    if (onlogin) this.onlogin(onlogin);
    if (beforeReconnect) this.beforeConnect(beforeReconnect);
    this.on('afterWsCall', ({ __returns }: CallRecord) => {
      if (saysCompanyLost(__returns?.[0])) oncompanylost?.();
    });
    this.require('auth');
  }

  /** The base address of the server, without "/API" at its end. */
  get address(): string {
    return apiBase(this.I.path);
  }

  /** Callers compare this object to notice a reconnect. */
  get connection(): object | null {
    return this.I.state.socket;
  }

  get isLoginAccepted(): boolean {
    return !!this.I.remote?.authenticated;
  }

  /** Resolves when the app is connected with a valid login. Opens the login page and rejects if there is none. */
  async signedIn(): Promise<void> {
    const load = this.#loadRequired('staff').catch((error) => {
      throw isTemporary(error) ? error : ERR.NEED_LOGIN();
    });
    await Promise.all([load, this.connect()]);
  }

  /** Closes the connection. The next request opens a new one. */
  end(): void {
    this.#connector.close();
  }

  /**
   * The operations of a server's module: `API.module('company').getSelfCompanies()`. The returned object also works
   * after a reconnect. If the server refuses the module, a call opens the login page.
   */
  module<Name extends keyof RemoteModules>(name: Name): RemoteModules[Name] {
    const load = async () => {
      // On a broken connection, a request would be lost without an error, so wait for the result of the probe.
      const { liveness } = this.I;
      if (liveness?.isInDoubt) await liveness.probe();
      return this.#loader.loaded.get(name) ?? this.#loadRequired(name);
    };
    return operationsOf(name, load) as RemoteModules[Name];
  }

  /** Returns the module if it is loaded already. Otherwise, wait for `onload` or the callback. */
  require(name: string, callback?: LoadCallback): RemoteModule | undefined {
    const held = this.#loader.loaded.get(name);
    if (held) {
      callback?.(null, held);
      return held;
    }
    this.#loader.request(name, callback);
    this.#connector.open();
    return undefined;
  }

  /** Unlike `module()`, this doesn't open the login page if the server refuses the module. */
  loaded(name: string): Promise<RemoteModule> {
    const load = new Promise<RemoteModule>((resolve, reject) => {
      this.require(name, (error, module) => (module ? resolve(module) : reject(error)));
    });
    return withStepTimeout(load);
  }

  /** Waits until no requested module is loading any more. Fails if the server has refused one that a page needs. */
  onload(): Promise<void>;
  onload(callback: () => void): void;
  onload(callback?: () => void): Promise<void> | void {
    if (callback) return this.#wait(() => callback());
    return withStepTimeout(
      new Promise<void>((resolve, reject) => this.#wait(Object.assign(() => resolve(), { fail: reject }))),
    );
  }

  /**
   * A subscription ends with the connection. After a reconnect, the client only renews it if `isWanted` returns true.
   * The client ignores a second listener for the same event, so use `ServerEvents`, which takes any number of
   * listeners.
   */
  // Each event has its own arguments.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  addEventListener(event: string, listener: (...args: any[]) => void, isWanted = () => true): void {
    if (this.#serverEvents.has(event)) return;
    this.on(event, listener);
    this.#serverEvents.set(event, isWanted);
    if (this.I.connected) this.#subscribe(event);
  }

  /** Listens to an event of the client itself, such as `beforeConnect`. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  on(event: string, listener: (...args: any[]) => void): void {
    this.I.listener.on(event, listener);
  }

  /** Sets the function that opens the login page. */
  onlogin(hook: () => void): void {
    this.I.goto_login = hook;
  }

  /** The hook runs before each connection, including the first, and can't send requests yet. */
  beforeConnect(hook: () => void): void {
    this.on('beforeConnect', hook);
  }

  /** Sets the address for the next connection. */
  setpath(path: string): void {
    this.I.path = path;
  }

  /**
   * Resolves when the server has accepted or refused the login. Rejects if no login is stored, unless the app is
   * already connected.
   */
  connect(): Promise<void> {
    return this.#connector.connect();
  }

  /** Replaces the connection, so that the server checks the stored login again. Never fails. */
  async reload_all_modules(): Promise<void> {
    this.end();
    await this.connect().catch((error) => console.error(error));
  }

  /** If the server refuses the module, the login page opens. */
  #loadRequired(name: string): Promise<RemoteModule> {
    this.require(name);
    return this.loaded(name);
  }

  #wait(waiter: Waiter): void {
    waiter.onload_stack = new Error().stack;
    this.#loader.wait(waiter);
    if (!this.I.connected) this.connect().catch((error) => waiter.fail?.(error));
  }

  #useConnection(): void {
    const { isLoginAccepted } = this;
    if (!isLoginAccepted) this.#nextLoginCheckAt = 0;
    // The subscriptions have ended with the last connection.
    for (const [event, isWanted] of this.#serverEvents) {
      if (isWanted()) this.#subscribe(event);
      else this.#forget(event);
    }
    this.#loader.loadPending();
    // No page needs these modules yet. Because of the callback, the login page doesn't open if the server refuses them.
    if (isLoginAccepted) for (const name of this.#usual) this.require(name, () => {});
  }

  /**
   * If the server reports a missing login although it has accepted one, the app reconnects, and the server checks the
   * login again. This happens at most once a minute, because the server refuses some operations even with a valid
   * login, and pages repeat their calls after each reconnect.
   */
  #checkLoginAgain({ __returns: [error] = [null, null] }: CallRecord): void {
    const { connection } = this;
    if ((error as { code?: number } | null)?.code !== ERR.NEED_LOGIN.code || !this.isLoginAccepted) return;
    // Reconnecting ends all open calls, so first let other refused calls get their answers.
    setTimeout(() => {
      if (this.connection !== connection || performance.now() < this.#nextLoginCheckAt) return;
      this.#nextLoginCheckAt = performance.now() + 60_000;
      void this.reload_all_modules();
    });
  }

  #subscribe(event: string): void {
    const listener = (...args: unknown[]) => this.I.listener.emit(event, ...args);
    this.I.remote?.addEventListener?.({ event, listener });
  }

  #forget(event: string): void {
    this.#serverEvents.delete(event);
    this.I.listener.removeAllListeners(event);
  }
}

/** Only the last argument, the reply callback, may be a function. */
function refuseFunctions({ __arguments: args }: CallRecord): void {
  const at = args.slice(0, -1).findIndex((argument) => typeof argument === 'function');
  if (at >= 0) throw new TypeError(`API call with argument of type Function at ${at + 1} of ${args.length}`);
}
