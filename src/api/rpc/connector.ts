/// <reference types="zone.js" />
import { isTemporary } from '@shared/error-text';
import { Work, runDetached } from '@shared/work';
import { type Authenticating, type ClientState, type Connected, type ConnectionState, closed } from './client-state';
import { GreetingWatch } from './greeting-watch';
import { Liveness } from './liveness';
import { isInBackground, onNetworkChange } from './network-events';
import { type Authenticate, type ServerRoot, sendProbe, withLoginRetry, withPromises } from './server-root';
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
 * What the connector remembers about its attempts to connect. Once the app is connected, a new object is created for
 * the next connection.
 */
class Attempts {
  /** Whether the last connection or an attempt has failed. If so, the next greeting may take longer. */
  hasFailed = false;
  /** The number of retries, which decides on the next pause. It starts at 0 again when a user needs the connection. */
  retries = 0;
  /**
   * When the server first answered that it can't check the login. Set back to 0 if a later attempt fails before its
   * login check.
   */
  loginCheckFailedAt = 0;
  /** Resolves `loginCheck`, or rejects it if there is an error. */
  endLoginCheck!: (error?: unknown) => void;
  /**
   * Resolves when the server has accepted or refused the login. Rejects if there was no such check: no login is stored,
   * the server couldn't check it for 50 s, or the address is invalid.
   */
  readonly loginCheck = new Promise<void>((resolve, reject) => {
    this.endLoginCheck = (error) => (error ? reject(error) : resolve());
  });

  constructor() {
    // Without a handler, a rejection would be reported as an uncaught error.
    this.loginCheck.catch(() => {});
  }
}

/**
 * Connects the app to the server, and connects it again after a failure. These are the states of `shared.state`:
 *
 *     closed → opening → authenticating → connected
 *     after a failure: pausing → opening → authenticating → connected
 *
 * From `opening` on, the app has a main socket. If this socket fails, the requests that wait for an answer fail, too.
 * The connector doesn't repeat them: their callers decide that.
 *
 * The main socket may also hang without an error. Each state limits this:
 *
 * - `opening`: If the server sends no greeting, the socket ends after 15 s, or after 30 s if the last attempt failed.
 *   If a user waits, `GreetingWatch` acts earlier.
 * - `authenticating`: The login check may take 15 s.
 * - `connected`: `Liveness` acts if nothing arrives while a request is open.
 *
 * `GreetingWatch` and `Liveness` may open a second, competing socket. If the server answers there first, the competing
 * socket becomes the main socket, and the old one is closed. The state is then `authenticating`, even if the app was
 * connected, because the server checks the login on each socket. If the main socket fails first, both are closed,
 * because the network has probably failed.
 */
export class Connector {
  /**
   * All sockets are opened in this zone. It must be Angular's, so that the screen is updated after events of the server.
   * Some sockets are opened by timers and listeners that run outside of it.
   */
  zone = Zone.current;
  #attempts = new Attempts();
  readonly #greetingWatch: GreetingWatch;

  constructor(
    /** The state that all parts of the client share. Only the connector changes `shared.state`. */
    private readonly shared: ClientState,
    /** Opens the stream that carries the texts of a socket. */
    private readonly openStream: typeof openTextStream,
    private readonly client: Client,
  ) {
    this.#greetingWatch = new GreetingWatch(shared, {
      competeAgain: (state) => {
        state.competing?.end();
        state.competing = this.#openSocket();
      },
      replace: () => this.#retry({ atOnce: true }),
    });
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
    // Read the promise first: if the address is invalid, `open()` rejects this promise and replaces `#attempts`.
    const { loginCheck } = this.#attempts;
    this.open();
    return withStepTimeout(loginCheck);
  }

  /** Opens a socket if there is none, even during the pause before a retry. */
  open(): void {
    if (this.shared.connected) return;
    // `Work.current` is the tap or page that has started the running code. The app's own regular requests have none.
    const isForUser = !!Work.current;
    // All pages share the connection. Without `runDetached`, its timers and the listeners of `beforeConnect` would run as
    // code of this tap or page. Such code can't open anything once the page is closed.
    runDetached(() => {
      if (!this.shared.state.socket) this.#openMainSocket();
      // Any request ends the current pause, but only a user's request makes the next pauses short again. Otherwise, the
      // app's regular requests would keep the pauses short throughout an outage.
      if (isForUser) this.#hurry();
    });
  }

  /** Closes the connection without a retry. Callers of `connect()` wait for the next connection, or their timeout. */
  close(): void {
    this.#leaveMainSocket(closed);
  }

  #networkChanged({ type }: Event): void {
    const { shared } = this;
    // A socket that is being opened is lost with its network. After the event `change`, the code below opens the next
    // socket without the pause of `#retry()`. The event `online` isn't a sign of a lost socket: phones also send it
    // when the app starts.
    const isLost = type === 'offline' || type === 'change';
    if (isLost && !shared.connected) this.#retry();
    // Another event follows when the app is visible or online again.
    if (isInBackground() || type === 'offline') return;
    // The 50 s for the login check begin anew when the user comes back. The event `online` may come often, so it doesn't
    // count.
    if (type === 'visibilitychange' || type === 'resume') this.#attempts.loginCheckFailedAt = 0;
    if (shared.liveness) {
      // The connection may still work, or may have been lost without an error.
      void shared.liveness.probe();
    } else {
      if (shared.state.name === 'pausing') this.#openMainSocket();
      this.#hurry();
    }
  }

  /** Called when a user waits for the connection, or when the network may be back. The next pauses are short again. */
  #hurry(): void {
    this.#attempts.retries = 0;
    this.#greetingWatch.noteNeeded();
  }

  #openMainSocket(): void {
    const { shared } = this;
    // This also ends the pause before a retry. If the address is invalid, the state stays `closed`, because a retry
    // would fail, too.
    shared.state = closed;
    // On this event, the app empties its caches, because their data may be outdated.
    shared.listener.emit('beforeConnect');
    const socket = this.#openSocket();
    if (!socket) return;
    shared.state = { name: 'opening', socket };
    this.#greetingWatch.checkLater();
  }

  /** Opens a main or a competing socket. Returns undefined if the address is invalid. */
  #openSocket(): ServerSocket | undefined {
    const { shared } = this;
    return this.zone.run(() => {
      try {
        const socket: ServerSocket = new ServerSocket(this.openStream, shared.path, {
          // This also runs for a competing socket. `noteSent()` then does nothing, because its timer already runs.
          onSent: () => shared.liveness?.noteSent(),
          onReceived: () => this.#received(socket),
          onEnd: () => this.#ended(socket),
        });
        // After a failure, the server may be slow.
        const timeout = this.#attempts.hasFailed ? slowGreetingTimeout : stepTimeout;
        void withStepTimeout(socket.greeting, timeout).then(
          (root) => this.#greeted(socket, root),
          () => socket.end(),
        );
        return socket;
      } catch (error) {
        this.#endAttempts(error);
        this.client.onInvalidAddress(error);
        return undefined;
      }
    });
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
    if (!this.shared.connected) return this.#useSocket(socket, root);
    // This is a competing socket, and the main socket waits for the answer to a request. The greeting comes without a
    // request, so it doesn't prove that this socket is faster. So the server must also answer a probe here.
    sendProbe(root, () => this.#useSocket(socket, root));
    // If the phone sleeps before the answer comes, the probe may be lost. Then the app needs another competing socket.
    // Without a sleep, `Liveness` replaces both sockets before that.
    setTimeout(() => this.shared.state.competing === socket && socket.end(), stepTimeout);
  }

  /** Called when the server has answered on this socket. If this is a competing socket, it becomes the main socket. */
  #useSocket(socket: ServerSocket, root: ServerRoot): void {
    const { shared } = this;
    const { state } = shared;
    // This method is also called when a probe fails because its socket has ended. `#ended()` has already handled that
    // socket.
    if (state.socket !== socket && state.competing !== socket) return;
    const next: Authenticating = { name: 'authenticating', socket };
    if (state.socket === socket) {
      // `#received()` has already closed the competing socket, so only the state changes.
      shared.state = next;
    } else {
      // The old main socket counts as failed. If the app was connected, its open requests fail now.
      this.#attempts.hasFailed = true;
      this.#leaveMainSocket(next);
      shared.listener.emit('beforeConnect');
    }
    this.#authenticate(next, root);
  }

  /**
   * Has the server check the login. Then the app is connected, with or without a valid login. `withLoginRetry` repeats
   * the check once on the same socket, before the connector tries another one.
   */
  #authenticate(state: Authenticating, root: ServerRoot): void {
    const done = (error?: unknown, signedRoot?: ServerRoot) => {
      // Do nothing if the socket has ended during the check.
      if (this.shared.state !== state) return;
      if (isTemporary(error)) {
        // The server may have just restarted, so try again for 50 s. After that, this login may be the cause. So the
        // app goes on without a login, and the user has to log in again.
        const attempts = this.#attempts;
        attempts.loginCheckFailedAt ||= Date.now();
        const isNew = Date.now() - attempts.loginCheckFailedAt < loginCheckTimeout;
        if (isNew || isInBackground()) return this.#retry();
      }
      this.#startUsing(state, signedRoot ?? root);
      this.#endAttempts(error);
      this.client.onConnected();
    };
    // Without an answer, try again on a new socket. This doesn't start `loginCheckTimeout`, because the network may be
    // the reason.
    setTimeout(() => this.shared.state === state && this.#retry(), stepTimeout);
    // Some pages wait only 10 s for their data. If connecting takes more than 5 s, the data may come too late, so the
    // pages must load again.
    const mustReload = () => this.#attempts.hasFailed || Date.now() - state.socket.openedAt > silenceTimeout;
    try {
      this.client.authenticate(withLoginRetry(root), done, mustReload);
    } catch (error) {
      // If the stored login is damaged, `authenticate` throws an error. The app then goes on without a login.
      done(error);
    }
  }

  /** From now on, the app sends its requests on this connection, and checks that it still works. */
  #startUsing({ socket }: Authenticating, root: ServerRoot): void {
    const liveness = new Liveness({
      hasOpenRequests: () => socket.hasOpenRequests,
      sendProbe: () => sendProbe(root),
      // `Liveness` calls this every second, so keep a competing socket that is still open.
      compete: () => (connected.competing ??= this.#openSocket()),
      replace: () => this.#retry({ atOnce: true }),
    });
    const connected: Connected = { name: 'connected', socket, remote: withPromises(root), liveness };
    this.shared.state = connected;
    this.#greetingWatch.noteConnected(socket.openedAt);
  }

  /** Answers the callers of `connect()`, and starts new `Attempts` for the next connection. */
  #endAttempts(error: unknown): void {
    this.#attempts.endLoginCheck(error);
    this.#attempts = new Attempts();
  }

  /** Called once for each socket, when the server, the network or the app has ended it. */
  #ended(socket: ServerSocket): void {
    const { state } = this.shared;
    if (state.competing === socket) state.competing = undefined;
    // If `#leaveMainSocket()` has closed the socket, the state has already changed, and no retry is needed.
    if (state.socket === socket) this.#retry();
  }

  /** Gives up the main socket after a failure, and opens a new one at once or after a pause. */
  #retry({ atOnce = false } = {}): void {
    const attempts = this.#attempts;
    const { state } = this.shared;
    if (!state.socket) return;
    attempts.hasFailed = true;
    // The server couldn't even be reached, so the 50 s for the login check start anew.
    if (state.name === 'opening') attempts.loginCheckFailedAt = 0;
    this.#greetingWatch.noteFailed(state.socket.openedAt);
    const pausing = { name: 'pausing', socket: null } as const;
    this.#leaveMainSocket(pausing);
    const openNext = () => {
      // A request may have ended this pause.
      if (this.shared.state === pausing) this.#openMainSocket();
    };
    // An immediate retry also makes the next pause longer.
    const pause = pauses[attempts.retries++] ?? 60;
    if (atOnce) return openNext();
    const openIfWanted = () => {
      // In the background, wait until the user comes back, unless a request of theirs still needs the connection.
      if (!isInBackground() || this.#greetingWatch.isNeeded) openNext();
    };
    // The random part keeps all phones from connecting in the same second after a restart of the servers.
    setTimeout(openIfWanted, 1000 * pause * (0.5 + Math.random()));
  }

  /** Gives up the main socket: changes to the state `next`, and closes all sockets that `next` doesn't use. */
  #leaveMainSocket(next: ConnectionState): void {
    const { state, liveness } = this.shared;
    liveness?.stop();
    // Change the state first, so that `#ended()` doesn't take the closed sockets for a failure.
    this.shared.state = next;
    this.client.onClosed();
    for (const socket of [state.socket, state.competing]) {
      if (socket !== next.socket) socket?.end();
    }
  }
}
