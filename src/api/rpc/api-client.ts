import { saysCompanyLost } from '@shared/login-topics';
import { isPassing } from '@shared/error-text';
import { patience, secondTry } from '@shared/patience';
import { Work, apart } from '@shared/work';
import { apiBase, C } from '../config';
import { ERR } from '../errors';
import { type RemoteModules } from './client';
import { ClientState, type LoadCallback, type Waiter } from './client-state';
import { awaitsReply, Endpoint } from './endpoint';
import './message-types';
import { ModuleLoader } from './module-loader';
import { Pulse } from './pulse';
import { type CallRecord, fixErrorType, operationsOf, type RemoteModule } from './remote-call';
import { type Authenticate, type ServerRoot, withPatience, withPromises } from './server-root';
import { getSession } from './session';
import { openSocket, type TextStream } from './socket';
import { cutOff, soon } from './soon';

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

/** Calls back when the network may have changed, or the user comes back to an app that slept. */
function followTurns(look: (turn: Event) => void): void {
  const { document, navigator } = globalThis as {
    document?: EventTarget;
    navigator?: { connection?: EventTarget & { type?: string } };
  };
  for (const turn of ['offline', 'online']) globalThis.addEventListener?.(turn, look);
  // Phones tell it here.
  for (const turn of ['visibilitychange', 'resume', 'offline', 'online']) document?.addEventListener(turn, look);
  const connection = navigator?.connection;
  let type = connection?.type;
  connection?.addEventListener?.('change', (turn) => {
    // A new estimate of its speed comes here, too, and says nothing against a line.
    if (type !== (type = connection.type)) look(turn);
  });
}

/** Waits for a connection that is signed or refused, through as many attempts as that takes. */
class Attempt {
  fulfil!: (root: ServerRoot) => void;
  reject!: (error: unknown) => void;
  readonly promise = new Promise<ServerRoot>((fulfil, reject) => {
    this.fulfil = fulfil;
    this.reject = reject;
  });

  constructor() {
    // Nobody may be waiting.
    this.promise.catch(() => {});
  }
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
  readonly #pauses = new Fib();
  /** Whether the connection before this one ended unforeseen, or could not be had. */
  #hasFailed = false;
  #openedAt = 0;
  /** When the last line was opened for an attempt that has no answer yet. */
  #silentSince = Infinity;
  /** Milliseconds that the attempt may go without an answer where the servers give others quickly. */
  #enough = secondTry;
  /** When somebody last asked for a connection, and there was none. */
  #awaitedAt = 0;
  /** Settles with the next connection. */
  #attempt = new Attempt();
  /** The pulse of the connection in use. */
  #pulse: Pulse | undefined;
  /** Opened beside a connection or an attempt that is silent: the one that is answered first is used. */
  #rival: Endpoint | undefined;
  /** Until then the servers' word for the login counts more than that of a single operation. */
  #trustedUntil = 0;
  /** Set from the unforeseen end of a connection until the next one is opened. */
  #reconnectTimer: ReturnType<typeof setTimeout> | undefined;

  readonly #openStream: typeof openSocket;

  constructor(openStream = openSocket) {
    this.#openStream = openStream;
    this.on('beforeWsCall', refuseFunctions);
    this.on('afterWsCall', (call: CallRecord) => fixErrorType(!!C.debug, call));
    this.on('afterWsCall', (call: CallRecord) => this.#askAgain(call));
    followTurns(this.#lookAfterTurn);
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
    return this.I.protocol;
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
    return this.#hasFailed || Date.now() - this.#openedAt > secondTry;
  }

  /** Settles once the connection is signed. Without a login it fails, and leads there. */
  async signedIn(): Promise<void> {
    const load = this.#needed('staff').catch((error) => {
      throw isPassing(error) ? error : ERR.NEED_LOGIN();
    });
    await Promise.all([load, this.connect()]);
  }

  /** Ends the connection. The next request opens another. */
  end(): void {
    const { I } = this;
    const { protocol } = I;
    clearTimeout(this.#reconnectTimer);
    this.#reconnectTimer = undefined;
    this.#pulse?.stop();
    this.#pulse = undefined;
    this.#silentSince = Infinity;
    I.protocol = null;
    I.remote = null;
    this.#loader.interrupt();
    protocol?.end();
    this.#rival?.end();
  }

  /**
   * The operations of a server's module, to call as `API.module('notice').getNotice({ id })`. Each call loads the
   * module if need be and survives reconnects, so the result can be kept. Without a login the user is led there.
   */
  module<Name extends keyof RemoteModules>(name: Name): RemoteModules[Name] {
    const load = async () => {
      // On a line that may be dead a call would be lost, and nobody would know.
      if (this.#pulse?.isInDoubt) await this.#pulse.check();
      return this.#loader.held.get(name) ?? this.#needed(name);
    };
    return operationsOf(name, load) as RemoteModules[Name];
  }

  /** Asks for a module. Gives it at once when it is held; else wait for `onload`, or for the callback. */
  require(name: string, callback?: LoadCallback): RemoteModule | undefined {
    const held = this.#loader.held.get(name);
    if (held) {
      callback?.(null, held);
      return held;
    }
    this.#loader.want(name, callback);
    this.#openIfNone();
    return undefined;
  }

  /** A module, for who minds no refusal. */
  loaded(name: string): Promise<RemoteModule> {
    const load = new Promise<RemoteModule>((resolve, reject) => {
      this.require(name, (error, module) => (module ? resolve(module) : reject(error)));
    });
    return soon(load);
  }

  /** Waits until all modules that were asked for are loaded. Fails when that takes a login. */
  onload(): Promise<void>;
  onload(callback: () => void): void;
  onload(callback?: () => void): Promise<void> | void {
    if (callback) return this.#wait(() => callback());
    return soon(new Promise<void>((resolve, reject) => this.#wait(Object.assign(() => resolve(), { fail: reject }))));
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

  /** Sets the address of the socket endpoint for the next connection. */
  setpath(path: string): void {
    this.I.path = path;
  }

  /** Settles once the connection is signed or refused. */
  connect(): Promise<unknown> {
    if (this.I.connected) return Promise.resolve();
    const { promise } = this.#attempt;
    this.#openIfNone();
    return soon(promise);
  }

  /** Rebuilds the connection under the login that is stored now. Never fails. */
  async reload_all_modules(): Promise<void> {
    this.end();
    await this.connect().catch((error) => console.error(error));
  }

  /** Loads a module that the caller can't do without: when it is refused, that leads to the login. */
  #needed(name: string): Promise<RemoteModule> {
    this.require(name);
    return this.loaded(name);
  }

  #wait(waiter: Waiter): void {
    waiter.onload_stack = new Error().stack;
    this.#loader.wait(waiter);
    if (!this.I.connected) this.connect().catch((error) => waiter.fail?.(error));
  }

  #openIfNone(): void {
    // What the app asks by itself, again and again, can wait.
    if (Work.current) this.#hurry();
    if (!this.I.protocol) this.#open();
  }

  /** Somebody waits for a connection, or there may be a line again: the pauses begin anew. */
  #hurry(): void {
    if (this.I.connected) return;
    this.#awaitedAt = Date.now();
    this.#pauses.init();
    if (this.#reconnectTimer) this.#open();
    this.#challenge();
  }

  /** While somebody waits, an attempt without an answer gets rivals, one after the other. A slow one still comes first. */
  readonly #challenge = () => {
    const now = Date.now();
    if (now - this.#silentSince < secondTry || now - this.#awaitedAt > patience) return;
    this.#rival?.end();
    this.#open();
    apart(() => this.#replaceHanging());
  };

  /**
   * Some browsers open one socket at a time: there a rival waits for the attempt, also for one that hangs. On a slow line
   * other answers take long, too. Where they don't, the attempt is replaced.
   */
  #replaceHanging(): void {
    if (Date.now() - this.#openedAt < this.#enough) return;
    const since = this.#silentSince;
    const replace = () => {
      if (this.#silentSince !== since) return;
      // It may be the servers that are slow to connect: every other attempt gets as long as anybody waits.
      this.#enough = this.#enough === secondTry ? patience : secondTry;
      this.I.protocol?.end();
      this.#open();
    };
    // Without credentials, browsers ask over a connection apart from the others, which may hang, too.
    const ask = (milliseconds: number) =>
      fetch(`${this.I.path}/info`, { credentials: 'omit', signal: AbortSignal.timeout(milliseconds) });
    // That one may have to be opened first. The second answer tells how quick the line is.
    ask(2000)
      .then(() => ask(500))
      .then(replace, () => {});
  }

  /** Opens a connection, or a rival to the present one. All use it, also when whoever needed it first has left. */
  readonly #open = () => apart(() => this.#openLine());

  #openLine(): void {
    const { I } = this;
    clearTimeout(this.#reconnectTimer);
    this.#reconnectTimer = undefined;
    if (!I.protocol) {
      this.#openedAt = Date.now();
      I.listener.emit('beforeConnect');
    }

    let stream: TextStream | undefined;
    let noteGreeting = () => {};
    const greeted = new Promise<void>((resolve) => (noteGreeting = resolve));
    const protocol: Endpoint = new Endpoint({
      send: (text) => {
        stream!.write(text);
        this.#pulse?.follow();
      },
      onRemote: (remote) => {
        noteGreeting();
        const root = withPatience(remote as ServerRoot);
        const takeOver = () => {
          if (this.#rival !== protocol) return;
          this.#rival = undefined;
          this.end();
          I.protocol = protocol;
          I.listener.emit('beforeConnect');
          this.#greet(protocol, root);
        };
        if (I.protocol === protocol) this.#greet(protocol, root);
        else if (!I.connected) takeOver();
        // The greeting is no answer: it comes unasked, and so in half the time.
        else root.require('auth', awaitsReply(takeOver));
      },
      onEnd: () => {
        stream!.end();
        this.#ended(protocol);
      },
      onFault: (error) => console.error('API protocol error:', error),
      endedError: cutOff,
    });
    const onData = (text: string) => {
      if (I.protocol === protocol) {
        this.#pulse?.heard();
        this.#rival?.end();
      }
      protocol.receive(text);
    };
    try {
      stream = this.#openStream(I.path, { onData, onEnd: () => protocol.end() });
    } catch (error) {
      // The address can't be used, so waiting for another attempt is no help.
      this.#attempt.reject(error);
      this.#attempt = new Attempt();
      return this.#loader.giveUp(error);
    }
    if (I.protocol) this.#rival = protocol;
    else I.protocol = protocol;
    protocol.start();
    if (!I.connected) {
      this.#silentSince = Date.now();
      setTimeout(this.#challenge, secondTry + 100);
    }
    // On a slow line each step takes its time. The first ones come together, and get twice as much after a failure.
    soon(greeted, this.#hasFailed ? 2 : 1)
      .then(() => soon(this.#attempt.promise))
      .catch(() => (I.connected && I.protocol === protocol) || protocol.end());
  }

  /** The server has announced itself: has the connection signed, then puts it to use. */
  #greet(protocol: Endpoint, root: ServerRoot): void {
    const { I } = this;
    this.#silentSince = Infinity;
    const done = (error?: unknown, signed?: ServerRoot) => {
      if (I.protocol !== protocol || I.connected) return;
      const used = signed ?? root;
      const remote = (I.remote = withPromises(used));
      this.#pulse = new Pulse({
        isAwaited: () => protocol.isAwaited,
        ask: () => void remote.require('auth').catch(() => {}),
        challenge: () => this.#rival ?? this.#open(),
        end: () => {
          protocol.end();
          this.connect().catch(() => {});
        },
      });
      this.#pauses.init();
      this.#hasFailed = false;
      if (Date.now() - this.#openedAt < secondTry) this.#enough = secondTry;
      if (!used.authenticated) this.#trustedUntil = 0;
      // The server knows nothing of the subscriptions of an earlier connection.
      for (const [event, isWanted] of this.#serverEvents) {
        if (isWanted()) this.#subscribe(event);
        else this.#forget(event);
      }
      const attempt = this.#attempt;
      this.#attempt = new Attempt();
      if (error) attempt.reject(error);
      else attempt.fulfil(used);
      this.#loader.loadAll();
      // Nobody waits for these yet, so that a refusal leads nowhere.
      if (used.authenticated) for (const name of this.#usual) this.require(name, () => {});
    };
    try {
      this.authenticate(root, done);
    } catch (error) {
      done(error);
    }
  }

  /**
   * A call was refused for want of the login that was accepted before. A new connection tells whether it still is. Pages
   * ask anew on that one, and what is refused again is a matter of that operation: for a minute no other one is opened.
   */
  #askAgain({ __returns: [error] = [null, null] }: CallRecord): void {
    const { protocol } = this.I;
    if ((error as { code?: number } | null)?.code !== ERR.NEED_LOGIN.code || !this.isLoginAccepted) return;
    // Others that are refused with it come first.
    setTimeout(() => {
      if (this.I.protocol !== protocol || performance.now() < this.#trustedUntil) return;
      this.#trustedUntil = performance.now() + 60_000;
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

  /** The connection has ended. Unless we have ended it ourselves, another is opened after a while. */
  #ended(protocol: Endpoint): void {
    if (this.#rival === protocol) this.#rival = undefined;
    console.error('API channel ended');
    if (this.I.protocol !== protocol) return;
    this.end();
    this.#hasFailed = true;
    this.#reconnectTimer = setTimeout(this.#open, 1000 * this.#pauses.getNextNumber());
  }

  /** The line may have died unheard, or be there again, however long the pause before the next try still is. */
  readonly #lookAfterTurn = ({ type }: Event) => {
    // What was begun on a network that has gone is lost. Some browsers have a rival wait for it: they open one socket at
    // a time. That there is a line, phones say also as they start.
    if (!this.I.connected && (type === 'offline' || type === 'change')) this.I.protocol?.end();
    if (globalThis.document?.hidden || type === 'offline') return;
    void this.#pulse?.check();
    this.#hurry();
  };
}

/** Only the last argument of a call, the reply callback, may be a function. */
function refuseFunctions({ __arguments: args }: CallRecord): void {
  const at = args.slice(0, -1).findIndex((argument) => typeof argument === 'function');
  if (at >= 0) throw new TypeError(`API call with argument of type Function at ${at + 1} of ${args.length}`);
}
