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
  /** Called when the app is connected, with or without a login. From then on, it can send requests. */
  onConnected(): void;
  /** Called when the connection has ended, or an attempt to connect has failed. */
  onClosed(): void;
  /** Called when no socket can be opened, because the address is invalid. */
  onInvalidAddress(error: unknown): void;
}

/**
 * What the connector remembers about its attempts to connect. Once the app is connected, or the address has turned out
 * to be invalid, a new object is created for the next connection.
 */
class Attempts {
  /** Whether the last connection was lost, or an attempt has failed since. */
  hasFailed = false;
  /** The number of retries, which decides on the next pause. It starts at 0 again when a user needs the connection. */
  retries = 0;
  /** When the server first failed to check the login. 0 if the last attempt failed before the login check. */
  loginCheckFailedAt = 0;
  /** Resolves `result`, or rejects it if there is an error. */
  settle!: (error?: unknown) => void;
  /**
   * Resolves when the server has accepted or refused the login. Rejects if the address is invalid. Also rejects when
   * the app is connected, but no login was checked: none is stored, or the server couldn't check the login for 50 s.
   */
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
 * If the main socket fails, whatever the state, the next state is `pausing`, until a new main socket is opened.
 * Requests that wait for an answer then fail. The connector doesn't repeat them: their callers decide that.
 *
 * A socket may hang without an error. If the server is silent on the main socket, the app opens a second, competing
 * socket. If the server answers there first, the competing socket becomes the main socket, and the old one is closed.
 * If the main socket fails first, the competing one is closed, too, because a new main socket is opened anyway.
 *
 * On each new socket, the server first sends a greeting. The app closes a socket that gets no greeting within 15 s.
 * After a failure, this limit is 30 s, because the server may be slow. If a user waits on a slow network, and no
 * greeting comes:
 *
 *      0 s  The main socket is opened.
 *      5 s  A competing socket is opened.
 *     10 s  A new competing socket replaces the first one.
 *     15 s  The main socket has reached its limit, so both sockets are closed. The user's request fails.
 *     16 s  A new main socket is opened. Its limit is 30 s.
 *
 * On a fast network, a silent main socket probably hangs. So after 5 s, the app also tests the network, which takes up
 * to 2.5 s. If the network is fast, the app closes both sockets, and opens a new main socket at once. If that one is
 * silent, too, the app waits 20 s before it tests the network again, in case the server is slow (see `HangingSockets`).
 *
 * If the app is connected, but nothing arrives while a request is open:
 *
 *      5 s  The app sends a probe, which is a request that the server answers at once.
 *     10 s  A competing socket is opened.
 *     25 s  Both sockets are closed, and a new main socket is opened at once.
 *
 * If the server has just restarted and can't check logins yet, the app closes the socket and tries again after each
 * pause. After 50 s, it goes on without a login, so the user has to log in.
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

  /**
   * Opens a connection if there is none, and waits until the server has checked the login. Rejects after a timeout, or
   * if no login is stored.
   *
   * If the app is already connected without a login, this resolves: there is nothing to wait for. So callers that need
   * a login also request a module, such as `staff`, which the server refuses without a login.
   */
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
    // `Work.current` is the tap or page that has started the running code. The app's own regular requests have none.
    const isForUser = !!Work.current;
    // All pages share the connection. Without `runDetached`, the app would handle all later server events as code of
    // this tap or page. Such code can't open anything once the page is closed.
    runDetached(() => {
      if (!this.shared.state.socket) this.#openMainSocket();
      // Every request ends the current pause, but only a user's request makes the later pauses short again. The app
      // repeats its own requests: if they did this, too, the pauses would never get long during an outage.
      if (isForUser) this.#speedUp();
    });
  }

  /** Closes the connection without a retry. */
  close(): void {
    this.#giveUpMainSocket(closed);
  }

  /**
   * Whether earlier requests may have failed, so that pages have to reload. Only valid while `authenticate` runs:
   * afterwards, `#endAttempts()` resets `hasFailed`.
   */
  get isRestored(): boolean {
    const { state } = this.shared;
    // A request that waits for more than 5 s may have failed. `startedAt` is that long ago in two cases: it took long
    // to connect, or a competing socket replaces the main socket of an existing connection. The new state then keeps
    // the `startedAt` of that connection.
    return this.#attempts.hasFailed || (!!state.socket && Date.now() - state.startedAt > silenceTimeout);
  }

  #networkChanged({ type }: Event): void {
    const { shared } = this;
    // A socket that is being opened is lost with its network. `end()` changes the state to `pausing` at once, so the
    // code below can open the next socket. The event `online` doesn't prove that the network has changed: phones also
    // send it when the app starts.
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
    // After `answerTimeout` (20 s), every request has failed, so the user doesn't wait any more.
    const isNeeded = now - this.#neededAt <= answerTimeout;
    if (!isSilent || !isNeeded) return;
    // An earlier competing socket may hang, too, so replace it.
    state.competing?.end();
    state.competing = this.#openSocket();
    state.lastOpenedAt = now;
    this.#competeLater();
    // The main socket is overdue after 5 s or 20 s, see `HangingSockets`.
    if (this.#hangingSockets.isOverdue(state.startedAt)) void this.#replaceIfNetworkIsFast(state);
  }

  /**
   * Replaces the silent main socket if the network is fast, because the socket probably hangs then. The competing
   * socket doesn't always help: some browsers only connect one socket at a time, so it waits until the main socket is
   * connected or closed.
   */
  async #replaceIfNetworkIsFast(state: Opening): Promise<void> {
    const { lastOpenedAt } = state;
    if (!(await isNetworkFast(this.shared.path))) return;
    // Do nothing if the server has greeted in the meantime, or if a newer competing socket was opened: that one starts
    // a test of its own.
    if (this.shared.state !== state || state.lastOpenedAt !== lastOpenedAt) return;
    this.#hangingSockets.noteReplaced();
    this.#replaceMainSocket();
  }

  /** Closes the main and the competing socket, and opens a new main socket without a pause. */
  #replaceMainSocket(): void {
    // `end()` calls `#ended()`, which closes the competing socket and starts a pause. `open()` ends the pause at once.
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
      this.#endAttempts(error);
      this.client.onInvalidAddress(error);
      return undefined;
    }
  }

  /** Ends a new socket if its greeting takes too long, or if the app isn't connected within 15 s after the greeting. */
  async #endIfUnused(socket: ServerSocket): Promise<void> {
    // If the app is already connected, `#attempts` belongs to the next connection. `result` then settles when the app
    // has switched to this socket. If that takes longer than 15 s, the socket is closed.
    const { hasFailed, result } = this.#attempts;
    try {
      await withStepTimeout(socket.greeting, hasFailed ? slowGreetingTimeout : stepTimeout);
      await withStepTimeout(result);
    } catch {
      // `result` also rejects when the app is connected without a login. The app then uses this socket, so it must stay
      // open.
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

  /** Called with the greeting. `root` has the functions that the server offers. */
  #greeted(socket: ServerSocket, root: ServerRoot): void {
    const answered = () => this.#answeredFirst(socket, root);
    // If the app is connected, this is a competing socket, and the main socket still waits for the answer to a request.
    // A greeting comes without a request, so the competing socket would win unfairly. So the server must first answer a
    // probe there.
    if (this.shared.connected) sendProbe(root, answered);
    else answered();
  }

  /** Called when the server has answered on this socket first. A competing socket then becomes the main socket. */
  #answeredFirst(socket: ServerSocket, root: ServerRoot): void {
    const { shared } = this;
    const { state } = shared;
    // Do nothing if the socket has ended in the meantime.
    if (state.socket !== socket && state.competing !== socket) return;
    const next: Authenticating = { name: 'authenticating', socket, startedAt: state.startedAt };
    if (state.socket === socket) {
      // `#received()` has already closed the competing socket, so only the state changes.
      shared.state = next;
    } else {
      this.#giveUpMainSocket(next);
      shared.listener.emit('beforeConnect');
    }
    this.#authenticate(next, root);
  }

  /** Has the server check the login. Then the app is connected, with or without a valid login. */
  #authenticate(state: Authenticating, root: ServerRoot): void {
    const done = (error?: unknown, signedRoot?: ServerRoot) => {
      // Do nothing if the socket has ended during the check.
      if (this.shared.state !== state) return;
      // The server may have just restarted. Closing the socket makes the app try again after a pause.
      if (isTemporary(error) && this.#mayRetryLogin()) return state.socket.end();
      this.#startUsing(state, signedRoot ?? root);
      // If no login is stored, `error` is set. Waiting calls of `connect()` then reject, although the app is connected.
      this.#endAttempts(error);
      this.client.onConnected();
    };
    try {
      this.client.authenticate(root, done);
    } catch (error) {
      done(error);
    }
  }

  /**
   * Called when the server couldn't check the login. Stores when this first happened, and returns false 50 s after
   * that. Perhaps the server only fails for this login, so the app then goes on without it, and the user has to log in
   * again.
   */
  #mayRetryLogin(): boolean {
    this.#attempts.loginCheckFailedAt ||= Date.now();
    return Date.now() - this.#attempts.loginCheckFailedAt < loginCheckTimeout;
  }

  /** From now on, the app sends its requests on this connection, and checks that it still works. */
  #startUsing({ socket, startedAt }: Authenticating, root: ServerRoot): void {
    const liveness = new Liveness({
      hasOpenRequests: () => socket.hasOpenRequests,
      sendProbe: () => sendProbe(root),
      compete: () => (connected.competing ??= this.#openSocket()),
      close: () => this.#replaceMainSocket(),
    });
    const connected: Connected = { name: 'connected', socket, startedAt, remote: withPromises(root), liveness };
    this.shared.state = connected;
    this.#hangingSockets.noteConnected(startedAt);
  }

  /** Answers the callers of `connect()`, and starts new `Attempts` for the next connection. */
  #endAttempts(error: unknown): void {
    this.#attempts.settle(error);
    this.#attempts = new Attempts();
  }

  /**
   * Called once, when a socket has ended. If the app calls `end()`, this runs before `end()` returns. After the end of
   * the main socket, a timer opens the next one.
   */
  #ended(socket: ServerSocket): void {
    const { state } = this.shared;
    if (state.competing === socket) state.competing = undefined;
    // If `#giveUpMainSocket()` has closed the socket, the state has already changed, and no pause is needed.
    if (state.socket !== socket) return;
    const attempts = this.#attempts;
    attempts.hasFailed = true;
    // Only consecutive failures of the login check count.
    if (state.name !== 'authenticating') attempts.loginCheckFailedAt = 0;
    this.#hangingSockets.noteFailed(state.startedAt);
    const pausing = { name: 'pausing', socket: null } as const;
    const retry = () => {
      // Compares the object, not the name: a request may have ended this pause, and another one may have begun.
      if (this.shared.state === pausing) this.#openMainSocket();
    };
    setTimeout(retry, 1000 * (pauses[attempts.retries++] ?? 60));
    this.#giveUpMainSocket(pausing);
  }

  /**
   * Changes to a state without the present main socket, tells the client, and closes all sockets that the next state
   * doesn't use. To a state that keeps the main socket, change directly.
   */
  #giveUpMainSocket(next: ConnectionState): void {
    const { state, liveness } = this.shared;
    liveness?.stop();
    // Change the state first, so that `#ended()` doesn't start a pause for the sockets that are closed here.
    this.shared.state = next;
    this.client.onClosed();
    for (const socket of [state.socket, state.competing]) if (socket !== next.socket) socket?.end();
  }
}
