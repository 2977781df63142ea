import { isPassing } from '@shared/error-text';
import { patience, secondTry } from '@shared/patience';
import { Work, apart } from '@shared/work';
import { type ClientState } from './client-state';
import { awaitsReply, Endpoint } from './endpoint';
import { Pulse } from './pulse';
import { type Authenticate, type ServerRoot, withPatience, withPromises } from './server-root';
import { type openSocket, type TextStream } from './socket';
import { cutOff, soon } from './soon';

/** What a connector needs of its client, and tells it. */
interface Client {
  authenticate: Authenticate;
  /** There is a connection, with or without a login. */
  onConnected(): void;
  /** There is none, or none any more. */
  onEnd(): void;
  /** No socket can be opened at the address. */
  onUnusable(error: unknown): void;
}

/** Milliseconds for which the servers may fail to check a login. After that, this login itself may be the cause. */
const loginTroubleLimit = 50_000;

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

/** Settles once a connection is signed or refused, through as many sockets as that takes. */
class NextConnection {
  fulfil!: () => void;
  reject!: (error: unknown) => void;
  readonly promise = new Promise<void>((fulfil, reject) => {
    this.fulfil = fulfil;
    this.reject = reject;
  });

  constructor() {
    // Nobody may be waiting.
    this.promise.catch(() => {});
  }
}

/**
 * Opens the client's connection, replaces it and gives it up. A socket is one try, the connection is the socket in use,
 * and the line is the network below them. The states, of which a failure leads back to the first:
 *
 * - None (no `I.protocol`): the next request opens a socket. After a failure a timer does, too, or the user's return.
 * - Opening, until the server greets. While somebody waits, a silent socket gets rivals.
 * - Signing, until the login is accepted or refused. Nothing else is opened.
 * - Connected (`I.connected`): when nothing arrives any more, the `pulse` has a rival opened.
 */
export class Connector {
  /** None, after a failure: opens the next socket. */
  #timer: ReturnType<typeof setTimeout> | undefined;
  /** Until connected: how long that timer takes, longer from failure to failure unless somebody waits. */
  readonly #pauses = new Fib();
  /** Until connected: whether the connection before ended unforeseen, or could not be had. */
  #hasFailed = false;
  /** Until connected: since when the servers have failed to check the login. 0 after any other failure. */
  #loginTroubleSince = 0;
  /** Until connected: what those who ask for a connection wait for. */
  #next = new NextConnection();
  /** Until connected: when somebody last asked, or came back, or the line did. */
  #awaitedAt = 0;
  /** From opening on: when that began. A rival that takes over leaves it, as whoever asked has waited since then. */
  #openedAt = 0;
  /** Opening: when the last socket was opened, rivals included. Else `Infinity`. */
  #silentSince = Infinity;
  /**
   * Opening: when a socket was given up after seconds, as it seemed to hang. It may be the servers that are slow to
   * connect, so the next one gets as long as anybody waits. 0 after that one, or once the servers were quick.
   */
  #hastyAt = 0;
  /** Opening or connected: a socket beside the silent one. The one that is answered first is used. */
  #rival: Endpoint | undefined;
  /** Connected: knows whether anything still arrives. */
  pulse: Pulse | undefined;

  constructor(
    private readonly I: ClientState,
    private readonly openStream: typeof openSocket,
    private readonly client: Client,
  ) {
    followTurns(this.#lookAfterTurn);
  }

  /** Signing: whether this connection is the first after one that failed, or took long itself. */
  get isRestored(): boolean {
    return this.#hasFailed || Date.now() - this.#openedAt > secondTry;
  }

  /** Settles once there is a connection. Fails when that has no login. */
  connect(): Promise<void> {
    if (this.I.connected) return Promise.resolve();
    // Taken first: where the address can't be used, it fails while we open, and there is another one afterwards.
    const { promise } = this.#next;
    this.openIfNone();
    return soon(promise);
  }

  openIfNone(): void {
    // What the app asks by itself, again and again, shortens no pause.
    if (Work.current) this.#hurry();
    if (!this.I.protocol) this.#open();
  }

  end(): void {
    const { I } = this;
    const { protocol } = I;
    clearTimeout(this.#timer);
    this.#timer = undefined;
    this.pulse?.stop();
    this.pulse = undefined;
    this.#silentSince = Infinity;
    this.#loginTroubleSince = 0;
    I.protocol = null;
    I.remote = null;
    this.client.onEnd();
    protocol?.end();
    this.#rival?.end();
  }

  /** Somebody waits for a connection, or there may be a line again: the pauses begin anew. */
  #hurry(): void {
    if (this.I.connected) return;
    this.#awaitedAt = Date.now();
    this.#pauses.init();
    if (this.#timer) this.#open();
    this.#challenge();
  }

  /** While somebody waits, a silent socket gets rivals, one after the other. A slow one still comes first. */
  readonly #challenge = () => {
    const now = Date.now();
    if (now - this.#silentSince < secondTry || now - this.#awaitedAt > patience) return;
    this.#rival?.end();
    this.#open();
    apart(() => this.#replaceHanging());
  };

  /**
   * Some browsers open one socket at a time: there a rival waits for the one before it, also for one that hangs. On a
   * slow line other answers take long, too. Where they don't, that one is given up.
   */
  #replaceHanging(): void {
    if (Date.now() - this.#openedAt < (this.#hastyAt ? patience : secondTry)) return;
    const since = this.#silentSince;
    const replace = () => {
      if (this.#silentSince !== since) return;
      this.#hastyAt = this.#hastyAt ? 0 : Date.now();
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

  /** Opens a socket, as a rival where there is one already. All use it, also when whoever needed it first has left. */
  readonly #open = () => apart(() => this.#openSocket());

  #openSocket(): void {
    const { I } = this;
    clearTimeout(this.#timer);
    this.#timer = undefined;
    if (!I.protocol) {
      this.#openedAt = Date.now();
      I.listener.emit('beforeConnect');
    }

    let stream: TextStream | undefined;
    let noteGreeting = () => {};
    const greeted = new Promise<void>((resolve) => (noteGreeting = resolve));
    const socket: Endpoint = new Endpoint({
      send: (text) => {
        stream!.write(text);
        this.pulse?.follow();
      },
      onRemote: (root) => {
        noteGreeting();
        this.#greet(socket, withPatience(root as ServerRoot));
      },
      onEnd: () => {
        stream!.end();
        this.#ended(socket);
      },
      onFault: (error) => console.error('API protocol error:', error),
      endedError: cutOff,
    });
    const onData = (text: string) => {
      if (I.protocol === socket) {
        this.pulse?.heard();
        this.#rival?.end();
      }
      socket.receive(text);
    };
    try {
      stream = this.openStream(I.path, { onData, onEnd: () => socket.end() });
    } catch (error) {
      // Waiting for another socket is no help.
      this.#settle(error);
      return this.client.onUnusable(error);
    }
    if (I.protocol) this.#rival = socket;
    else I.protocol = socket;
    socket.start();
    if (!I.connected) {
      this.#silentSince = Date.now();
      setTimeout(this.#challenge, secondTry + 100);
    }
    // On a slow line greeting and login take their time, the greeting up to twice as long after a failure. A socket that
    // is not in use by then is given up.
    soon(greeted, this.#hasFailed ? 2 : 1)
      .then(() => soon(this.#next.promise))
      .catch(() => (I.connected && I.protocol === socket) || socket.end());
  }

  /** The server has announced itself on a socket. A rival takes over, unless the other one was answered first. */
  #greet(socket: Endpoint, root: ServerRoot): void {
    const { I } = this;
    const takeOver = () => {
      if (this.#rival !== socket) return;
      this.#rival = undefined;
      this.end();
      I.protocol = socket;
      I.listener.emit('beforeConnect');
      this.#sign(socket, root);
    };
    if (I.protocol === socket) this.#sign(socket, root);
    else if (!I.connected) takeOver();
    // The greeting is no answer: it comes unasked, and so in half the time.
    else root.require('auth', awaitsReply(takeOver));
  }

  /** Has the connection signed, then puts it to use. */
  #sign(socket: Endpoint, root: ServerRoot): void {
    const { I, client } = this;
    this.#silentSince = Infinity;
    const done = (error?: unknown, signed?: ServerRoot) => {
      if (I.protocol !== socket || I.connected) return;
      const troubleSince = this.#loginTroubleSince || Date.now();
      if (isPassing(error) && Date.now() - troubleSince < loginTroubleLimit) {
        // Servers that have just restarted can't check a login yet. It is no refusal: the app tries again.
        socket.end();
        this.#loginTroubleSince = troubleSince;
        return;
      }
      const remote = (I.remote = withPromises(signed ?? root));
      this.pulse = new Pulse({
        isAwaited: () => socket.isAwaited,
        ask: () => void remote.require('auth').catch(() => {}),
        challenge: () => this.#rival ?? this.#open(),
        end: () => {
          socket.end();
          this.connect().catch(() => {});
        },
      });
      this.#pauses.init();
      this.#hasFailed = false;
      if (Date.now() - this.#openedAt < secondTry) this.#hastyAt = 0;
      this.#settle(error);
      client.onConnected();
    };
    try {
      client.authenticate(root, done);
    } catch (error) {
      done(error);
    }
  }

  /** Answers those who wait for a connection. */
  #settle(error: unknown): void {
    const next = this.#next;
    this.#next = new NextConnection();
    if (error) next.reject(error);
    else next.fulfil();
  }

  /** A socket has ended. If it was the one in use, which `end()` forgets beforehand, another is opened after a while. */
  #ended(socket: Endpoint): void {
    if (this.#rival === socket) this.#rival = undefined;
    console.error('API channel ended');
    if (this.I.protocol !== socket) return;
    this.end();
    this.#hasFailed = true;
    // Servers that go on refusing quickly are not slow to connect. Slow ones may refuse one socket, too.
    const now = Date.now();
    if (now - this.#openedAt < secondTry && now - this.#hastyAt > secondTry) this.#hastyAt = 0;
    this.#timer = setTimeout(this.#open, 1000 * this.#pauses.getNextNumber());
  }

  /** The line may have died unheard, or be there again, however long the pause before the next try still is. */
  readonly #lookAfterTurn = ({ type }: Event) => {
    // What was begun on a network that has gone is lost. Some browsers have a rival wait for it: they open one socket at
    // a time. That there is a line, phones say also as they start.
    if (!this.I.connected && (type === 'offline' || type === 'change')) this.I.protocol?.end();
    if (globalThis.document?.hidden || type === 'offline') return;
    void this.pulse?.check();
    this.#hurry();
  };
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
