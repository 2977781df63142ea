import { isTemporary } from '@shared/error-text';
import { answerTimeout } from '@shared/timeouts';
import { Work, runDetached } from '@shared/work';
import {
  type Authenticating,
  type ClientState,
  type Connected,
  type ConnectionState,
  type Opening,
  closed,
} from './client-state';
import { HangingSockets, isNetworkFast } from './hanging-sockets';
import { Liveness } from './liveness';
import { onNetworkChange } from './network-events';
import { type Authenticate, type ServerRoot, sendProbe, withPromises } from './server-root';
import { ServerSocket } from './server-socket';
import { type openTextStream } from './socket';
import {
  loginCheckTimeout,
  pauses,
  silenceTimeout,
  slowGreetingTimeout,
  stepTimeout,
  withStepTimeout,
} from './timeouts';

/** The callbacks to the `APIClient` that owns the connector. */
interface Client {
  /** Sends the stored login to the server. */
  authenticate: Authenticate;
  /** Called when the server has accepted or refused the login. From then on, the app can send requests. */
  onConnected(): void;
  /** Called when the connection has ended, or an attempt to connect has failed. */
  onClosed(): void;
  /** Called when no socket can be opened, because the address is invalid. */
  onInvalidAddress(error: unknown): void;
}

/** The attempts to connect, until one of them succeeds. Then a new object is created for the next connection. */
class Attempts {
  /** Whether the last connection was lost, or an attempt has failed since. */
  hasFailed = false;
  /** The number of retries, which decides on the next pause. It starts at 0 again when a user needs the connection. */
  retries = 0;
  /** When the server first failed to check the login. 0 if the last attempt failed before the login check. */
  loginCheckFailedAt = 0;
  /** Resolves `result`, or rejects it if there is an error. */
  settle!: (error?: unknown) => void;
  /** Resolves when the app is connected. Rejects if `authenticate` fails, for example because nobody is logged in. */
  readonly result = new Promise<void>((resolve, reject) => {
    this.settle = (error) => (error ? reject(error) : resolve());
  });

  constructor() {
    // Without a handler, a rejection would be reported as an uncaught error.
    this.result.catch(() => {});
  }
}

/**
 * Connects the app to the server, and connects it again after a failure. `shared.state` is one of these states:
 *
 *     closed → opening → authenticating → connected
 *
 * If the main socket ends in one of them, the state is `pausing` until the next main socket is opened.
 *
 * A socket may hang without an error. If the server is silent on the main socket, the app opens a second, competing
 * socket. If the server answers there first, the competing socket becomes the main socket, and the old one is closed.
 * If the main socket ends before that, the competing one is closed, too, and a new main socket is opened.
 *
 * On each new socket, the server first sends a greeting. If no greeting comes while a user waits:
 *
 *      0 s  The main socket is opened.
 *      5 s  A competing socket is opened.
 *     10 s  A new competing socket replaces the first one.
 *     15 s  Both sockets are closed, and the user's request fails.
 *     16 s  A new main socket is opened. The server now has 30 s for the greeting.
 *
 * On a fast network, a silent main socket probably hangs. So both sockets are already closed after 5 to 8 s, and a new
 * main socket is opened at once. That one stays for at least 20 s, in case the server is slow (see `HangingSockets`).
 *
 * If the app is connected, but a request gets no answer:
 *
 *      5 s  The app sends a probe, which is a request that the server answers at once.
 *     10 s  A competing socket is opened.
 *     25 s  Both sockets are closed, and a new main socket is opened at once.
 *
 * The timers of `#competeLater()` and `#ended()` are never cancelled. They check the state when they fire.
 */
export class Connector {
  #attempts = new Attempts();
  /** When a user last needed the connection, or the network last came back. */
  #neededAt = 0;
  readonly #hangingSockets = new HangingSockets();

  constructor(
    /** The state that all parts of the client share. Only the connector changes `shared.state`. */
    private readonly shared: ClientState,
    /** Opens the stream that carries the texts of a socket. */
    private readonly openStream: typeof openTextStream,
    private readonly client: Client,
  ) {
    onNetworkChange((event) => this.#networkChanged(event));
  }

  /** Opens a connection if there is none. Settles like `Attempts.result`, and fails after a timeout. */
  connect(): Promise<void> {
    if (this.shared.connected) return Promise.resolve();
    // Read `result` first: if the address is invalid, `open()` rejects this promise and starts new `Attempts`.
    const { result } = this.#attempts;
    this.open();
    return withStepTimeout(result);
  }

  /** Opens a socket if there is none. This also ends a pause. */
  open(): void {
    if (this.shared.connected) return;
    const isForUser = !!Work.current;
    // All pages share the connection, so it must not belong to the `Work` (the tap or page) that opens it.
    runDetached(() => {
      if (!this.shared.state.socket) this.#openMainSocket();
      // While a user waits, the pauses between retries are short. The app's own requests don't shorten the pauses: the
      // app repeats them, so it would open a socket every few seconds during a long outage.
      if (isForUser) this.#speedUp();
    });
  }

  /** Closes the connection without a retry. */
  close(): void {
    this.#endConnection(closed);
  }

  /**
   * Whether earlier requests may have failed: the last connection was lost, or it took long to connect. Only valid
   * during the login check, when `authenticate` reads it.
   */
  get isRestored(): boolean {
    const { state } = this.shared;
    return this.#attempts.hasFailed || (!!state.socket && Date.now() - state.startedAt > silenceTimeout);
  }

  #networkChanged({ type }: Event): void {
    const { shared } = this;
    // A socket that is being opened is lost with its network. The event `online` doesn't prove that the network has
    // changed: phones also send it when the app starts.
    if (!shared.connected && (type === 'offline' || type === 'change')) shared.state.socket?.end();
    if (globalThis.document?.hidden || type === 'offline') return;
    if (shared.liveness) {
      // The app is connected, but the connection may have been lost without an error.
      void shared.liveness.probe();
    } else {
      if (shared.state.name === 'pausing') this.#openMainSocket();
      this.#speedUp();
    }
  }

  /** Called when a user waits for the connection, or the network may be back. */
  #speedUp(): void {
    this.#neededAt = Date.now();
    this.#attempts.retries = 0;
    this.#competeIfSilent();
  }

  #openMainSocket(): void {
    const { shared } = this;
    // This ends a pause. If the address is invalid, the state stays `closed`, because a retry would fail, too.
    shared.state = closed;
    // On this event, the app empties its caches, because their data may be outdated.
    shared.listener.emit('beforeConnect');
    const socket = this.#openSocket();
    if (!socket) return;
    const now = Date.now();
    shared.state = { name: 'opening', socket, startedAt: now, lastOpenedAt: now };
    this.#competeLater();
  }

  #competeLater(): void {
    // The 100 ms make sure that `silenceTimeout` is over by then.
    setTimeout(() => this.#competeIfSilent(), silenceTimeout + 100);
  }

  /** Opens a competing socket if the server sends no greeting while a user waits. */
  #competeIfSilent(): void {
    const { state } = this.shared;
    if (state.name !== 'opening') return;
    const now = Date.now();
    const isSilent = now - state.lastOpenedAt >= silenceTimeout;
    // After `answerTimeout`, the user has got an error and doesn't wait any more.
    const isNeeded = now - this.#neededAt <= answerTimeout;
    if (!isSilent || !isNeeded) return;
    // An earlier competing socket may hang, too, so replace it.
    state.competing?.end();
    state.competing = this.#openSocket();
    state.lastOpenedAt = now;
    this.#competeLater();
    if (this.#hangingSockets.isOverdue(state.startedAt)) void this.#replaceIfNetworkIsFast(state);
  }

  /**
   * Replaces the silent main socket if the network is fast, because the socket probably hangs then. The competing
   * socket doesn't always help: some browsers open only one socket at a time, so it waits until the main socket is
   * closed.
   */
  async #replaceIfNetworkIsFast(state: Opening): Promise<void> {
    const { lastOpenedAt } = state;
    if (!(await isNetworkFast(this.shared.path))) return;
    // The server has greeted in the meantime, or the app has opened another socket.
    if (this.shared.state !== state || state.lastOpenedAt !== lastOpenedAt) return;
    this.#hangingSockets.noteReplaced();
    this.#replaceMainSocket();
  }

  /** Closes the main and the competing socket, and opens a new main socket without a pause. */
  #replaceMainSocket(): void {
    // `#ended()` closes the competing socket and starts a pause, which `open()` ends at once.
    this.shared.state.socket?.end();
    this.open();
  }

  /** Opens a main or a competing socket. Returns undefined if the address is invalid. */
  #openSocket(): ServerSocket | undefined {
    const { shared } = this;
    try {
      const socket: ServerSocket = new ServerSocket(this.openStream, shared.path, {
        onSent: () => shared.liveness?.noteSent(),
        onReceived: () => this.#received(socket),
        onEnd: () => this.#ended(socket),
      });
      void socket.greeting.then((root) => this.#greeted(socket, root));
      void this.#endIfUnused(socket);
      return socket;
    } catch (error) {
      this.#settle(error);
      this.client.onInvalidAddress(error);
      return undefined;
    }
  }

  /** Ends a new socket if the greeting takes too long, or if the app isn't connected in time after the greeting. */
  async #endIfUnused(socket: ServerSocket): Promise<void> {
    const { hasFailed, result } = this.#attempts;
    try {
      await withStepTimeout(socket.greeting, hasFailed ? slowGreetingTimeout : stepTimeout);
      await withStepTimeout(result);
    } catch {
      // `result` also rejects if nobody is logged in, but then the app uses the socket.
      const isUsed = this.shared.connected && this.shared.state.socket === socket;
      if (!isUsed) socket.end();
    }
  }

  #received(socket: ServerSocket): void {
    const { state, liveness } = this.shared;
    if (state.socket !== socket) return;
    liveness?.noteReceived();
    // The main socket works, so the app needs no competing socket.
    state.competing?.end();
  }

  /** Called with the greeting, which contains the functions of the server, the `root`. */
  #greeted(socket: ServerSocket, root: ServerRoot): void {
    const answered = () => this.#answeredFirst(socket, root);
    // While connected, the main socket waits for an answer, which takes a whole round trip. A greeting takes only half
    // of one, so the competing socket must get an answer, too.
    if (this.shared.connected) sendProbe(root, answered);
    else answered();
  }

  /** Called when the server has answered on this socket first. A competing socket then becomes the main socket. */
  #answeredFirst(socket: ServerSocket, root: ServerRoot): void {
    const { shared } = this;
    const { state } = shared;
    // The socket has ended in the meantime.
    if (state.socket !== socket && state.competing !== socket) return;
    const next: Authenticating = { name: 'authenticating', socket, startedAt: state.startedAt };
    if (state.socket === socket) {
      shared.state = next;
    } else {
      this.#endConnection(next);
      shared.listener.emit('beforeConnect');
    }
    this.#authenticate(next, root);
  }

  /** Has the server check the login. Then the app is connected, with or without a valid login. */
  #authenticate(state: Authenticating, root: ServerRoot): void {
    const done = (error?: unknown, signedRoot?: ServerRoot) => {
      // The socket has ended during the check.
      if (this.shared.state !== state) return;
      if (isTemporary(error)) {
        // A server that has just restarted can't check logins yet, so the app tries again. If that doesn't help, the
        // server may fail at this one login, and the user has to log in again.
        this.#attempts.loginCheckFailedAt ||= Date.now();
        if (Date.now() - this.#attempts.loginCheckFailedAt < loginCheckTimeout) return state.socket.end();
      }
      this.#startUsing(state, signedRoot ?? root);
      this.#settle(error);
      this.client.onConnected();
    };
    try {
      this.client.authenticate(root, done);
    } catch (error) {
      done(error);
    }
  }

  /** From now on, the app sends its requests on this connection, and checks that it still works. */
  #startUsing({ socket, startedAt }: Authenticating, root: ServerRoot): void {
    const liveness = new Liveness({
      hasOpenRequests: () => socket.hasOpenRequests,
      sendProbe: () => sendProbe(root),
      compete: () => (state.competing ??= this.#openSocket()),
      close: () => this.#replaceMainSocket(),
    });
    const state: Connected = { name: 'connected', socket, startedAt, remote: withPromises(root), liveness };
    this.shared.state = state;
    this.#hangingSockets.noteConnected(startedAt);
  }

  /** Ends the attempts, and answers the callers of `connect()`. */
  #settle(error: unknown): void {
    this.#attempts.settle(error);
    this.#attempts = new Attempts();
  }

  /** Called when a socket has ended. If it was the main socket, a timer opens the next one after a pause. */
  #ended(socket: ServerSocket): void {
    const { state } = this.shared;
    if (state.competing === socket) state.competing = undefined;
    // If `#endConnection()` has closed the socket, the state has already changed, and no pause is needed.
    if (state.socket !== socket) return;
    const attempts = this.#attempts;
    attempts.hasFailed = true;
    if (state.name !== 'authenticating') attempts.loginCheckFailedAt = 0;
    this.#hangingSockets.noteFailed(state.startedAt);
    const pausing = { name: 'pausing', socket: null } as const;
    const retry = () => {
      if (this.shared.state === pausing) this.#openMainSocket();
    };
    setTimeout(retry, 1000 * (pauses[attempts.retries++] ?? 60));
    this.#endConnection(pausing);
  }

  /** Ends the connection or the attempt to connect. Closes the sockets, except the one that the next state uses. */
  #endConnection(next: ConnectionState): void {
    const { state, liveness } = this.shared;
    liveness?.stop();
    // Change the state first, so that `#ended()` doesn't start a pause for the sockets that are closed here.
    this.shared.state = next;
    this.client.onClosed();
    for (const socket of [state.socket, state.competing]) if (socket !== next.socket) socket?.end();
  }
}
