import { saysCompanyLost } from '@shared/login-topics';
import { apart, ofThisLogin } from '@shared/work';
import { apiBase, C } from '../config';
import { ERR } from '../errors';
import { type RemoteModules } from './client';
import { Attempt, ClientState, type LoadCallback, type Waiter } from './client-state';
import { Endpoint } from './endpoint';
import './message-types';
import { ModuleLoader, type Modules } from './module-loader';
import { type CallRecord, fixErrorType, type RemoteModule } from './remote-call';
import { type Authenticate, type ServerRoot, withPromises } from './server-root';
import { getSession } from './session';
import { openSocket, type TextStream } from './socket';

/** What happens on every connection of the app. */
interface Hooks {
  authenticate: Authenticate;
  /** Modules that most pages use. They come together once the login is accepted, and not each at its first use. */
  usual?: readonly string[];
  /** The server refuses a module for want of a login. */
  onlogin?: () => void;
  /** It refuses a call because the user may act in their company no more. */
  oncompanylost?: () => void;
  beforeReconnect?: () => void;
}

/** Seconds between reconnects: 1, 2, 3, 5, 8 and so on, up to a minute. Timers take longer pauses for none in the end. */
class Fib {
  first = 0;
  second = 1;

  getNextNumber(): number {
    [this.first, this.second] = [this.second, this.first + this.second];
    return Math.min(this.second, 60);
  }

  init(): void {
    this.first = 0;
    this.second = 1;
  }
}

const pauses = new Fib();

/** How long callers wait, in milliseconds, when a connection failed and no other is started. */
const patience = 10_000;

/**
 * The app's end of the channel to the servers. It connects when something is first asked for, signs each
 * connection, loads the servers' modules and heals by itself after a drop.
 */
export class APIClient {
  private readonly I = new ClientState();
  readonly getSession = getSession;
  authenticate: Authenticate = (root, done) => done(undefined, root);

  #usual: readonly string[] = [];
  #willReconnect = () => console.log('will reconnect');
  /** The server events that are passed on to listeners here, each with whether somebody still waits for it. */
  readonly #serverEvents = new Map<string, () => boolean>();
  readonly #modules: Modules = {};
  readonly #loader = new ModuleLoader(this.I, this.#modules);
  /** An attempt whose connection failed; the next one answers its callers. */
  #carried: Attempt | undefined;
  #reconnectTimer: ReturnType<typeof setTimeout> | undefined;
  #patienceTimer: ReturnType<typeof setTimeout> | undefined;

  /** The connection on which a call was refused for want of a login. */
  #doubted: Endpoint | null = null;

  readonly #openStream: typeof openSocket;

  constructor(openStream = openSocket) {
    this.#openStream = openStream;
    this.on('beforeWsCall', refuseFunctions);
    this.on('afterWsCall', (call: CallRecord) => fixErrorType(!!C.debug, call));
    this.on('afterWsCall', (call: CallRecord) => this.#askAgain(call));
  }

  /** Opens the app's connection. */
  start({ authenticate, usual = [], onlogin, oncompanylost, beforeReconnect }: Hooks): void {
    this.authenticate = authenticate;
    this.#usual = usual;
    if (onlogin) this.onlogin(onlogin);
    if (beforeReconnect) this.beforeReconnect(beforeReconnect);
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
    return this.I.protocol;
  }

  /** Whether the servers have accepted the login on the connection in use. */
  get isLoginAccepted(): boolean {
    return !!this.I.remote?.authenticated;
  }

  /** Settles once the connection is signed. Without a login it fails, and leads there. */
  signedIn(): Promise<void> {
    this.require('staff');
    return this.onload();
  }

  /** Ends the connection. The next request opens another. */
  end(): void {
    this.I.isShowNetError = false;
    this.I.protocol?.end();
  }

  /**
   * The operations of a server's module, to call as `API.module('notice').getNotice({ id })`. Each call loads the
   * module if need be and survives reconnects, so the result can be kept. Without a login the user is led there.
   */
  module<Name extends keyof RemoteModules>(name: Name): RemoteModules[Name] {
    const call =
      (operation: string) =>
      async (...args: unknown[]) => {
        const checkLogin = ofThisLogin();
        const module = this.#modules[name] || (await this.#load(name));
        checkLogin();
        const found = module[operation] as unknown;
        if (typeof found !== 'function') throw new TypeError(`API.${name}.${operation} is ${found}, not a Function.`);
        return found.apply(module, args);
      };
    return new Proxy({} as RemoteModules[Name], {
      // Symbols and `then` are asked for by the language, to find out whether this is a promise.
      get: (_, operation) => (typeof operation === 'string' && operation !== 'then' ? call(operation) : undefined),
    });
  }

  /** Asks for a module. Gives it at once when it is held; else wait for `onload`, or for the callback. */
  require(name: string, callback?: LoadCallback): RemoteModule | undefined {
    const held = this.#modules[name];
    if (held) {
      callback?.(null, held);
      return held;
    }
    this.queueLoad(name, callback);
    if (!this.I.defer_conn) this.connect().catch(() => {});
    return undefined;
  }

  /** Waits until all modules that were asked for are loaded. Fails when that takes a login. */
  onload(): Promise<void>;
  onload(callback: () => void): void;
  onload(callback?: () => void): Promise<void> | void {
    if (callback) return this.#wait(() => callback());
    return new Promise<void>((resolve, reject) => this.#wait(Object.assign(() => resolve(), { fail: reject })));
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

  /** Adds something that happens at the start of every connection, the first one included. */
  beforeConnect(hook: () => void): void {
    this.on('beforeConnect', hook);
  }

  /** Sets what happens before the connection is rebuilt. */
  beforeReconnect(hook: () => void): void {
    this.#willReconnect = hook;
  }

  /** Sets the address of the socket endpoint for the next connection. */
  setpath(path: string): void {
    this.I.path = path;
  }

  /** Settles once the connection is signed or refused. */
  connect(): Promise<unknown> {
    return APIClient.connectshoe(this);
  }

  static connectshoe(client: APIClient): Promise<unknown> {
    const { connected, defer_conn } = client.I;
    if (!connected) return defer_conn?.promise ?? client.#open();
    void client.loadModules();
    return Promise.resolve();
  }

  /** Rebuilds the connection under the login that is stored now. Never fails. */
  async reload_all_modules(): Promise<void> {
    try {
      // However the pending load ends, the new login has to take effect.
      await this.onload().catch((error) => console.error(error));
      this.I.isShowNetError = false;
      await this.force_reconnectshoe();
      this.I.isShowNetError = true;
    } catch (error) {
      console.error(error);
    }
  }

  /** Tears the connection down and builds a new one. Resolves when every module is loaded again. */
  async force_reconnectshoe(): Promise<void> {
    const { I } = this;
    console.log('执行重新连接');
    this.#willReconnect();
    if (I.loading) console.error('loading is not false');
    if (I.defer_conn) console.error('defer_conn is not null');
    if (!I.stream) console.error('stream is null');
    this.#disconnected();
    I.stream?.end();
    I.stream = null;
    const { protocol } = I;
    protocol?.end();
    // Who lost a call just now may have connected again already.
    if (I.protocol === protocol) I.protocol = null;
    await this.connect();
    await this.onload();
  }

  /** Notes a module to load, for a callback or for a page that needs it. */
  queueLoad(name: string, callback?: LoadCallback): void {
    this.#loader.queue(name, callback);
  }

  /** Forgets all modules and notes them to be loaded again. */
  requeueLoadedMod(): void {
    for (const name of Object.keys(this.#modules)) {
      delete this.#modules[name];
      this.queueLoad(name);
    }
  }

  /** Loads what is queued, then wakes those who wait or leads to the login. */
  loadModules(): Promise<void> {
    return this.#loader.load();
  }

  /** Loads a module for a caller who gets the failure, and leads to the login when it is refused. */
  #load(name: string): Promise<RemoteModule> {
    return new Promise((resolve, reject) => {
      this.queueLoad(name);
      this.require(name, (error, module) => (module ? resolve(module) : reject(error)));
    });
  }

  #wait(waiter: Waiter): void {
    if (!this.I.onload) return waiter();
    waiter.onload_stack = new Error().stack;
    this.I.onload.push(waiter);
    this.connect().catch((error) => waiter.fail?.(error));
  }

  /** Starts an attempt to connect. */
  #open(): Promise<ServerRoot> {
    const { I } = this;
    clearTimeout(this.#patienceTimer);
    const attempt = (I.defer_conn = this.#carried ?? new Attempt());
    this.#carried = undefined;
    this.requeueLoadedMod();
    I.listener.emit('beforeConnect');

    const protocol: Endpoint = new Endpoint({
      send: (text) => stream.write(text),
      onRemote: (root) => this.#greet(protocol, root as ServerRoot),
      onEnd: () => this.#ended(),
      onFault: (error) => console.error('API protocol error:', error),
      endedError: cutOff,
    });
    let stream: TextStream;
    try {
      const events = { onData: (text: string) => protocol.receive(text), onEnd: () => protocol.end() };
      // All use it, also when whoever needed it first has left.
      stream = apart(() => this.#openStream(I.path, events));
      I.stream = stream;
      I.protocol = protocol;
      protocol.start();
    } catch (error) {
      // The address can't be used, so waiting for another attempt is no help.
      this.#disconnected();
      this.#giveUp(error);
    }
    return attempt.promise;
  }

  /** The server has announced itself: has the connection signed, then puts it to use. */
  #greet(protocol: Endpoint, root: ServerRoot): void {
    const { I } = this;
    const done = (error?: unknown, signed?: ServerRoot) => {
      const attempt = I.defer_conn;
      if (I.protocol !== protocol || !attempt) return;
      const used = signed ?? root;
      I.remote = withPromises(used);
      I.connected = true;
      I.defer_conn = null;
      // The server knows nothing of the subscriptions of an earlier connection.
      for (const [event, isWanted] of this.#serverEvents) {
        if (isWanted()) this.#subscribe(event);
        else this.#forget(event);
      }
      if (error) attempt.reject(error);
      else attempt.fulfil(used);
      // Nobody waits for these yet, so that a refusal leads nowhere.
      if (used.authenticated) for (const name of this.#usual) this.queueLoad(name, () => {});
      void this.loadModules();
    };
    I.isShowNetError = true;
    try {
      this.authenticate(root, done);
    } catch (error) {
      done(error);
    }
  }

  /** A call was refused for want of the login that was accepted before. A new connection tells whether it still is. */
  #askAgain({ __returns: [error] = [null, null] }: CallRecord): void {
    const isRefused = (error as { code?: number } | null)?.code === ERR.NEED_LOGIN.code;
    const { connected, protocol } = this.I;
    if (!isRefused || !connected || !this.isLoginAccepted || this.#doubted === protocol) return;
    this.#doubted = protocol;
    void this.reload_all_modules();
  }

  #subscribe(event: string): void {
    const listener = (...args: unknown[]) => this.I.listener.emit(event, ...args);
    this.I.remote?.addEventListener?.({ event, listener });
  }

  #forget(event: string): void {
    this.#serverEvents.delete(event);
    this.I.listener.removeAllListeners(event);
  }

  #ended(): void {
    const { I } = this;
    console.error('API channel ended');
    this.#disconnected();
    I.stream?.end();
    I.onload ??= [];
    this.requeueLoadedMod();
    if (I.isShowNetError) this.#reconnectLater();
    clearTimeout(this.#patienceTimer);
    this.#patienceTimer = setTimeout(() => this.#giveUp(cutOff(false)), patience);
  }

  /** Keeps what an attempt or a running load still owes to callers for the next connection. */
  #disconnected(): void {
    const { I } = this;
    I.connected = false;
    this.#carried = I.defer_conn ?? this.#carried;
    I.defer_conn = null;
    this.#loader.interrupt();
  }

  #reconnectLater(): void {
    clearTimeout(this.#reconnectTimer);
    this.#reconnectTimer = setTimeout(this.#reconnect, 1000 * pauses.getNextNumber());
    // After a long outage the pause is long, too.
    globalThis.addEventListener?.('online', this.#reconnect);
  }

  readonly #reconnect = async () => {
    clearTimeout(this.#reconnectTimer);
    globalThis.removeEventListener?.('online', this.#reconnect);
    // A call was quicker.
    if (this.I.connected) return pauses.init();
    try {
      const reconnected = this.force_reconnectshoe();
      const { protocol } = this.I;
      await reconnected;
      // Another connection may have answered in place of this one.
      if (this.I.protocol === protocol) pauses.init();
    } catch (error) {
      console.error('重新连接失败:', error);
    }
  };

  /** No connection is in sight: tells everybody who waits. */
  #giveUp(error: unknown): void {
    this.#carried?.reject(error);
    this.#carried = undefined;
    this.#loader.giveUp(error);
  }
}

const cutOff = (wasSent: boolean) => Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: wasSent });

/** Only the last argument of a call, the reply callback, may be a function. */
function refuseFunctions({ __arguments: args }: CallRecord): void {
  const at = args.slice(0, -1).findIndex((argument) => typeof argument === 'function');
  if (at >= 0) throw new TypeError(`API call with argument of type Function at ${at + 1} of ${args.length}`);
}
