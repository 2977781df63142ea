import { answerTimeout } from '@shared/timeouts';
import { type ClientState, type Opening } from './client-state';
import { longHangTimeout, shortHangTimeout, silenceTimeout } from './timeouts';

/** What the connector can do if the server sends no greeting. */
interface Remedies {
  /** Opens a competing socket, and closes the previous one, which may hang, too. */
  compete(state: Opening): void;
  /** Closes the main and the competing socket, and opens a new main socket. */
  replace(): void;
}

const isRecent = (time: number) => Date.now() - time < silenceTimeout;

/**
 * Watches the main socket until the server sends its greeting. Without a greeting, either the socket hangs or the
 * server is slow. The app can't tell which. So every 5 s, as long as a user waits, it does two things:
 *
 * - It opens a new competing socket.
 * - If the main socket has waited for `#hangTimeout`, and the network is fast, it replaces the main socket. Some
 *   browsers connect only one socket at a time, so a competing socket doesn't help there. On a slow network, the
 *   greeting may still be on its way.
 *
 * `#hangTimeout` is 5 s, in case the socket hangs. After a replacement, it is 20 s, in case the server is slow. This
 * only takes effect if the user asks again, because the app gives up 20 s after a request. If 20 s aren't enough, the
 * server isn't just slow, so the next timeout is 5 s again. It is also 5 s again once the server has proved to be quick.
 */
export class GreetingWatch {
  /** When a user last needed the connection, or the network last came back. */
  #neededAt = 0;
  /** When the app last opened a main or a competing socket. */
  #openedAt = 0;
  /** How long the main socket may wait for the greeting if the network is fast. */
  #hangTimeout = shortHangTimeout;
  /** When the app last replaced a main socket. */
  #replacedAt = 0;

  constructor(
    private readonly shared: ClientState,
    private readonly remedies: Remedies,
  ) {}

  /** Called when a user waits for the connection, or when the network may be back. */
  noteNeeded(): void {
    this.#neededAt = Date.now();
    this.#check();
  }

  /** Called when a main or a competing socket has been opened. Does nothing if the greeting comes within 5 s. */
  checkLater(): void {
    this.#openedAt = Date.now();
    // The 100 ms make sure that `silenceTimeout` is over by then.
    setTimeout(() => this.#check(), silenceTimeout + 100);
  }

  /** Called when the app is connected. If that took less than 5 s, the server is quick. */
  noteConnected(startedAt: number): void {
    if (isRecent(startedAt)) this.#hangTimeout = shortHangTimeout;
  }

  /**
   * Called when the main socket has failed. A quick failure usually shows that the server is quick. But soon after a
   * replacement, it shows nothing: an overloaded server may send no greeting on one socket, and refuse the next one at
   * once.
   */
  noteFailed(startedAt: number): void {
    if (isRecent(startedAt) && !isRecent(this.#replacedAt)) this.#hangTimeout = shortHangTimeout;
  }

  #check(): void {
    const { state } = this.shared;
    if (state.name !== 'opening' || isRecent(this.#openedAt)) return;
    const now = Date.now();
    // After `answerTimeout`, the user's request has failed, so nobody waits until `noteNeeded()` is called again.
    if (now - this.#neededAt > answerTimeout) return;
    this.remedies.compete(state);
    this.checkLater();
    if (now - state.startedAt >= this.#hangTimeout) void this.#replaceIfNetworkIsFast(state);
  }

  async #replaceIfNetworkIsFast(state: Opening): Promise<void> {
    if (!(await isNetworkFast(this.shared.path))) return;
    // Do nothing if the greeting has come in the meantime.
    if (this.shared.state !== state) return;
    this.#hangTimeout = this.#hangTimeout === shortHangTimeout ? longHangTimeout : shortHangTimeout;
    this.#replacedAt = Date.now();
    this.remedies.replace();
  }
}

/** Whether the server answers an HTTP request within 2 s, and then a second one within 0.5 s. */
function isNetworkFast(path: string): Promise<boolean> {
  // The app's other HTTP requests may hang, too. A request without credentials doesn't share a connection with them.
  const ask = (timeout: number) => fetch(`${path}/info`, { credentials: 'omit', signal: AbortSignal.timeout(timeout) });
  // The first request may have to open this connection, so only the second one shows the speed.
  const answers = ask(2000).then(() => ask(500));
  return answers.then(
    () => true,
    () => false,
  );
}
