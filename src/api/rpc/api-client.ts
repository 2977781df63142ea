import { saysCompanyLost } from '@shared/login-topics';
import { isPassing } from '@shared/error-text';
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
import { openSocket } from './socket';
import { withStepTimeout } from './timeouts';

/** What happens on every connection of the app. */
interface Hooks {
  authenticate: Authenticate;
  /** Modules that most pages use. They come together once the login is accepted, and not each at its first use. */
  usual?: readonly string[];
  /** The server refuses a module for want of a login. */
  onlogin?: () => void;
  /** The server refuses a call because the user may act in their company no more. */
  oncompanylost?: () => void;
  beforeReconnect?: () => void;
}

/**
 * The app's end of the channel to the servers. It connects when something is first asked for, signs each
 * connection, loads the servers' modules and heals by itself after a drop.
 */
export class APIClient {
  private readonly I = new ClientState();
  readonly getSession = getSession;
  authenticate: Authenticate = (root, done) => done(undefined, root);

  #usual: readonly string[] = [];
  /** The server events that are passed on to listeners here, each with whether somebody still waits for it. */
  readonly #serverEvents = new Map<string, () => boolean>();
  readonly #loader = new ModuleLoader(this.I);
  /** Until then the servers' word for the login counts more than that of a single operation. */
  #nextLoginCheckAt = 0;
  readonly #connector: Connector;

  constructor(openStream = openSocket) {
    this.on('beforeWsCall', refuseFunctions);
    this.on('afterWsCall', (call: CallRecord) => fixErrorType(!!C.debug, call));
    this.on('afterWsCall', (call: CallRecord) => this.#checkLoginAgain(call));
    this.#connector = new Connector(this.I, openStream, {
      // `start` sets another one.
      authenticate: (root, done) => this.authenticate(root, done),
      onConnected: () => this.#useConnection(),
      onClosed: () => this.#loader.reset(),
      onInvalidAddress: (error) => this.#loader.failPending(error),
    });
  }

  /** Opens the app's connection. */
  start({ authenticate, usual = [], onlogin, oncompanylost, beforeReconnect }: Hooks): void {
    this.authenticate = authenticate;
    this.#usual = usual;
    if (onlogin) this.onlogin(onlogin);
    if (beforeReconnect) this.beforeConnect(beforeReconnect);
    this.on('afterWsCall', ({ __returns }: CallRecord) => {
      if (saysCompanyLost(__returns?.[0])) oncompanylost?.();
    });
    this.require('auth');
  }

  /** Base address of the server: below it stand the remote calls, at "/API", and REST paths. */
  get address(): string {
    return apiBase(this.I.path);
  }

  /** Stands for the connection in use: after a reconnect it is another one. */
  get connection(): object | null {
    return this.I.state.socket;
  }

  /** Whether the servers have accepted the login on the connection in use. */
  get isLoginAccepted(): boolean {
    return !!this.I.remote?.authenticated;
  }

  /**
   * Whether what was asked before the present connection may have been given up: it is the first after one that ended,
   * or could not be had, or it took long itself. For `authenticate`.
   */
  get isRestored(): boolean {
    return this.#connector.isRestored;
  }

  /** Settles once the connection is signed. Without a login it fails, and leads there. */
  async signedIn(): Promise<void> {
    const load = this.#loadRequired('staff').catch((error) => {
      throw isPassing(error) ? error : ERR.NEED_LOGIN();
    });
    await Promise.all([load, this.connect()]);
  }

  /** Ends the connection. The next request opens another. */
  end(): void {
    this.#connector.close();
  }

  /**
   * The operations of a server's module, to call as `API.module('notice').getNotice({ id })`. Each call loads the
   * module if need be and survives reconnects, so the result can be kept. Without a login the user is led there.
   */
  module<Name extends keyof RemoteModules>(name: Name): RemoteModules[Name] {
    const load = async () => {
      // On a connection that may be dead a call would be lost, and nobody would know.
      const { liveness } = this.I;
      if (liveness?.isInDoubt) await liveness.probe();
      return this.#loader.loaded.get(name) ?? this.#loadRequired(name);
    };
    return operationsOf(name, load) as RemoteModules[Name];
  }

  /** Asks for a module. Gives it at once when it is held; else wait for `onload`, or for the callback. */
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

  /** A module, for who minds no refusal. */
  loaded(name: string): Promise<RemoteModule> {
    const load = new Promise<RemoteModule>((resolve, reject) => {
      this.require(name, (error, module) => (module ? resolve(module) : reject(error)));
    });
    return withStepTimeout(load);
  }

  /** Waits until all modules that were asked for are loaded. Fails when that takes a login. */
  onload(): Promise<void>;
  onload(callback: () => void): void;
  onload(callback?: () => void): Promise<void> | void {
    if (callback) return this.#wait(() => callback());
    return withStepTimeout(
      new Promise<void>((resolve, reject) => this.#wait(Object.assign(() => resolve(), { fail: reject }))),
    );
  }

  /**
   * Subscribes to a server event. The servers know no way back, but a new connection asks only for what is still
   * wanted. An event has one listener, and later ones are ignored: let a service subscribe and hand on what it hears.
   */
  // Each event has arguments of its own.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  addEventListener(event: string, listener: (...args: any[]) => void, isWanted = () => true): void {
    if (this.#serverEvents.has(event)) return;
    this.on(event, listener);
    this.#serverEvents.set(event, isWanted);
    if (this.I.connected) this.#subscribe(event);
  }

  /** Listens to an event of the client itself. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  on(event: string, listener: (...args: any[]) => void): void {
    this.I.listener.on(event, listener);
  }

  /** Sets what happens when the server refuses a module for want of a login. */
  onlogin(hook: () => void): void {
    this.I.goto_login = hook;
  }

  /** Adds something that happens at the start of every connection, the first one included. It can't use that yet. */
  beforeConnect(hook: () => void): void {
    this.on('beforeConnect', hook);
  }

  /** Sets the address of the socket endpoint for the next connection. */
  setpath(path: string): void {
    this.I.path = path;
  }

  /** Settles once the connection is signed or refused. */
  connect(): Promise<void> {
    return this.#connector.connect();
  }

  /** Rebuilds the connection under the login that is stored now. Never fails. */
  async reload_all_modules(): Promise<void> {
    this.end();
    await this.connect().catch((error) => console.error(error));
  }

  /** Loads a module that the caller can't do without: when it is refused, that leads to the login. */
  #loadRequired(name: string): Promise<RemoteModule> {
    this.require(name);
    return this.loaded(name);
  }

  #wait(waiter: Waiter): void {
    waiter.onload_stack = new Error().stack;
    this.#loader.wait(waiter);
    if (!this.I.connected) this.connect().catch((error) => waiter.fail?.(error));
  }

  /** There is a connection, with or without a login: asks it for all that is wanted. */
  #useConnection(): void {
    const { isLoginAccepted } = this;
    if (!isLoginAccepted) this.#nextLoginCheckAt = 0;
    // The server knows nothing of the subscriptions of an earlier connection.
    for (const [event, isWanted] of this.#serverEvents) {
      if (isWanted()) this.#subscribe(event);
      else this.#forget(event);
    }
    this.#loader.loadPending();
    // Nobody waits for these yet, so that a refusal leads nowhere.
    if (isLoginAccepted) for (const name of this.#usual) this.require(name, () => {});
  }

  /**
   * A call was refused for want of the login that was accepted before. A new connection tells whether it still is. Pages
   * ask anew on that one, and what is refused again is a matter of that operation: for a minute no other one is opened.
   */
  #checkLoginAgain({ __returns: [error] = [null, null] }: CallRecord): void {
    const { connection } = this;
    if ((error as { code?: number } | null)?.code !== ERR.NEED_LOGIN.code || !this.isLoginAccepted) return;
    // Others that are refused with it come first.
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

/** Only the last argument of a call, the reply callback, may be a function. */
function refuseFunctions({ __arguments: args }: CallRecord): void {
  const at = args.slice(0, -1).findIndex((argument) => typeof argument === 'function');
  if (at >= 0) throw new TypeError(`API call with argument of type Function at ${at + 1} of ${args.length}`);
}
