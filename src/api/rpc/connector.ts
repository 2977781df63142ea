import { isPassing } from '@shared/error-text';
import { patience } from '@shared/patience';
import { Work, apart } from '@shared/work';
import { type Authenticating, type ClientState, type Connected, type Opening, closed } from './client-state';
import { awaitsReply, Endpoint } from './endpoint';
import { HangingSockets, checkNetworkIsFast } from './hanging-sockets';
import { Liveness } from './liveness';
import { onNetworkChange } from './network-events';
import { type Authenticate, type Remote, type ServerRoot, withLoginRetry, withPromises } from './server-root';
import { type openSocket, type TextStream } from './socket';
import {
  disconnectedError,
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
  /** Called when the server has accepted or refused the login. From then on, it takes requests. */
  onConnected(): void;
  /** Called when the connection has ended, or an attempt has failed. */
  onClosed(): void;
  /** Called when no socket can be opened, because the address is invalid. */
  onInvalidAddress(error: unknown): void;
}

/** The attempts to connect, until one of them succeeds. */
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
 * Opens the connection to the server, and opens a new one after a failure. `I.state` is one of these states, with the
 * data that belongs to it:
 *
 *     closed → opening → authenticating → connected
 *
 * Each failure leads back to `closed`. After a pause, a timer then opens the next socket.
 *
 * The main socket may hang without an error. If the server is silent there, the app opens a second, competing socket.
 * The app then uses the socket on which the server answers first, and closes the other one.
 */
export class Connector {
  #attempts = new Attempts();
  /** When a user last needed the connection, or the network last came back. */
  #neededAt = 0;
  readonly #hangingSockets = new HangingSockets();

  constructor(
    /** The state that all parts of the client share. */
    private readonly I: ClientState,
    private readonly openStream: typeof openSocket,
    private readonly client: Client,
  ) {
    onNetworkChange((event) => this.#networkChanged(event));
  }

  /** Whether earlier requests may have failed: the last connection was lost, or it took long to connect. */
  get isRestored(): boolean {
    const { state } = this.I;
    return this.#attempts.hasFailed || (state.name !== 'closed' && Date.now() - state.startedAt > silenceTimeout);
  }

  /** Opens a connection if there is none. Settles like `Attempts.result`, and fails after a timeout. */
  connect(): Promise<void> {
    if (this.I.connected) return Promise.resolve();
    // Read this promise first: `open()` rejects and replaces it if the address is invalid.
    const { result } = this.#attempts;
    this.open();
    return withStepTimeout(result);
  }

  /** Opens a socket if there is none. This also ends a pause. */
  open(): void {
    // If a user waits for the request, the next pauses are short again. Requests by the app itself don't shorten them:
    // the app repeats these requests, so the pauses would never grow.
    const isForUser = !!Work.current;
    // All pages share the connection, so it must not belong to the `Work` (the tap or page) that opens it.
    apart(() => {
      if (isForUser) this.#speedUp();
      if (this.I.state.name === 'closed') this.#openMainSocket();
    });
  }

  /** Closes the connection without a retry. */
  close(): void {
    const { state, liveness } = this.I;
    if (state.name === 'closed') clearTimeout(state.retry);
    liveness?.stop();
    this.I.state = closed;
    this.client.onClosed();
    state.socket?.end();
    state.competing?.end();
  }

  /** A user needs the connection, or the network may be back: ends the pause, and makes the next pauses short again. */
  #speedUp(): void {
    const { state } = this.I;
    if (state.name === 'connected') return;
    this.#neededAt = Date.now();
    this.#attempts.retries = 0;
    // Without a `retry`, no attempt has failed, so there is no pause.
    if (state.name === 'closed' && state.retry) this.#openMainSocket();
    else this.#openCompetingSocket();
  }

  #openMainSocket(): void {
    const { I } = this;
    if (I.state.name === 'closed') clearTimeout(I.state.retry);
    I.state = closed;
    I.listener.emit('beforeConnect');
    const socket = this.#openSocket();
    const now = Date.now();
    if (socket) I.state = { name: 'opening', socket, startedAt: now, lastOpenedAt: now };
  }

  /** Opens a competing socket if a user waits and the server is silent. The main socket stays: it may only be slow. */
  #openCompetingSocket(): void {
    const { state } = this.I;
    const now = Date.now();
    // After `patience`, the user has got an error and doesn't wait any more.
    const isUserWaiting = now - this.#neededAt <= patience;
    if (state.name !== 'opening' || now - state.lastOpenedAt < silenceTimeout || !isUserWaiting) return;
    state.competing?.end();
    state.competing = this.#openSocket();
    state.lastOpenedAt = now;
    if (this.#hangingSockets.isOverdue(state.startedAt)) this.#replaceHanging(state);
  }

  /**
   * Some browsers open only one socket at a time, so the competing socket waits there until the main socket is closed.
   * Closes the main socket if it hangs. On a slow network it stays, because it may only be slow.
   */
  #replaceHanging(state: Opening): void {
    const { lastOpenedAt } = state;
    const replace = () => {
      // Not if the server has greeted in the meantime, or if the app has opened another socket.
      if (this.I.state !== state || state.lastOpenedAt !== lastOpenedAt) return;
      this.#hangingSockets.noteClosed();
      state.socket.end();
      this.#openMainSocket();
    };
    checkNetworkIsFast(this.I.path).then(replace, () => {});
  }

  /** Opens a main or a competing socket. Closes it if the app doesn't use it in time. */
  #openSocket(): Endpoint | undefined {
    const { I } = this;
    let socket: Endpoint;
    let noteGreeting!: () => void;
    const greeting = new Promise<void>((resolve) => (noteGreeting = resolve));
    try {
      socket = this.#createSocket(noteGreeting);
    } catch (error) {
      this.#settle(error);
      this.client.onInvalidAddress(error);
      return undefined;
    }
    socket.start();
    // The server may be silent on this socket, too. The 100 ms make sure that `silenceTimeout` is over by then.
    if (!I.connected) setTimeout(() => this.#openCompetingSocket(), silenceTimeout + 100);
    withStepTimeout(greeting, this.#attempts.hasFailed ? slowGreetingTimeout : stepTimeout)
      .then(() => withStepTimeout(this.#attempts.result))
      .catch(() => {
        // If nobody is logged in, `result` rejects although the app uses the socket.
        if (!I.connected || I.state.socket !== socket) socket.end();
      });
    return socket;
  }

  /** Connects a new socket with an endpoint, which turns its texts into remote calls. */
  #createSocket(noteGreeting: () => void): Endpoint {
    const { I } = this;
    const socket: Endpoint = new Endpoint({
      send: (text) => {
        stream.write(text);
        I.liveness?.noteSent();
      },
      onRemote: (root) => {
        noteGreeting();
        this.#greeted(socket, withLoginRetry(root as ServerRoot));
      },
      onEnd: () => {
        stream.end();
        this.#ended(socket);
      },
      onFault: (error) => console.error('API protocol error:', error),
      endedError: disconnectedError,
    });
    const onData = (text: string) => {
      // The main socket works, so the app needs no competing socket.
      if (I.state.socket === socket) {
        I.liveness?.noteReceived();
        I.state.competing?.end();
      }
      socket.receive(text);
    };
    const stream: TextStream = this.openStream(I.path, { onData, onEnd: () => socket.end() });
    return socket;
  }

  /** Called with the greeting, the first message on a socket. It contains the functions of the server, the `root`. */
  #greeted(socket: Endpoint, root: ServerRoot): void {
    const { I } = this;
    const { state } = I;
    const takeOver = () => this.#takeOver(socket, root);
    if (state.name === 'connected') {
      // The main socket waits for an answer, which takes a whole round trip. The greeting takes half of one, so the
      // competing socket would always be first. It has to wait for an answer, too.
      root.require('auth', awaitsReply(takeOver));
    } else if (state.competing === socket) {
      takeOver();
    } else if (state.name === 'opening') {
      I.state = { name: 'authenticating', socket, startedAt: state.startedAt };
      this.#authenticate(I.state, root);
    }
  }

  /** Called when the server has answered on the competing socket first. This socket becomes the main socket. */
  #takeOver(socket: Endpoint, root: ServerRoot): void {
    const { I } = this;
    const { state } = I;
    if (state.name === 'closed' || state.competing !== socket) return;
    state.competing = undefined;
    this.close();
    I.state = { name: 'authenticating', socket, startedAt: state.startedAt };
    I.listener.emit('beforeConnect');
    this.#authenticate(I.state, root);
  }

  /** Has the server check the login. Then the app is connected, with or without a valid login. */
  #authenticate(state: Authenticating, root: ServerRoot): void {
    const attempts = this.#attempts;
    const done = (error?: unknown, signedRoot?: ServerRoot) => {
      // The socket has ended during the check.
      if (this.I.state !== state) return;
      if (isPassing(error)) {
        // A server that has just restarted can't check logins yet, so the app tries again. If that doesn't help, the
        // server may fail at this one login, and the user has to log in again.
        attempts.loginCheckFailedAt ||= Date.now();
        if (Date.now() - attempts.loginCheckFailedAt < loginCheckTimeout) return state.socket.end();
      }
      this.#use(state, withPromises(signedRoot ?? root));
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
  #use({ socket, startedAt }: Authenticating, remote: Remote): void {
    const liveness = new Liveness({
      hasOpenRequests: () => socket.hasOpenRequests,
      sendProbe: () => void remote.require('auth').catch(() => {}),
      compete: () => (state.competing ??= this.#openSocket()),
      close: () => {
        socket.end();
        this.connect().catch(() => {});
      },
    });
    const state: Connected = { name: 'connected', socket, startedAt, remote, liveness };
    this.I.state = state;
    this.#hangingSockets.noteConnected(startedAt);
  }

  /** Ends the attempts, and answers the callers of `connect()`. */
  #settle(error: unknown): void {
    this.#attempts.settle(error);
    this.#attempts = new Attempts();
  }

  /** Called when a socket has ended. If it was the main socket, a timer opens the next one. */
  #ended(socket: Endpoint): void {
    const { state } = this.I;
    console.error('API channel ended');
    if (state.competing === socket) state.competing = undefined;
    // After `close()`, the state is `closed` already, and no timer is wanted.
    if (state.name === 'closed' || state.socket !== socket) return;
    this.close();
    const attempts = this.#attempts;
    attempts.hasFailed = true;
    if (state.name !== 'authenticating') attempts.loginCheckFailedAt = 0;
    this.#hangingSockets.noteFailed(state.startedAt);
    const pause = pauses[attempts.retries++] ?? 60;
    const retry = setTimeout(() => this.#openMainSocket(), 1000 * pause);
    this.I.state = { name: 'closed', socket: null, retry };
  }

  #networkChanged({ type }: Event): void {
    const { state, liveness } = this.I;
    // A socket that is being opened is lost with its network. The event `online` doesn't prove that the network has
    // changed: phones also send it when the app starts.
    if (state.name !== 'connected' && (type === 'offline' || type === 'change')) state.socket?.end();
    if (globalThis.document?.hidden || type === 'offline') return;
    void liveness?.probe();
    this.#speedUp();
  }
}
