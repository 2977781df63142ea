import { answerTimeout } from '@shared/timeouts';
import { type ClientState, type Opening } from './client-state';
import { silenceTimeout, slowSilenceTimeout } from './timeouts';

/** What the connector can do if the server sends no greeting. */
interface Remedies {
  /** Opens a competing socket, and closes the previous one, which may hang, too. */
  competeAgain(state: Opening): void;
  /** Closes the main and the competing socket, and opens a new main socket. */
  replace(): void;
}

const isRecent = (time: number) => Date.now() - time < silenceTimeout;

/**
 * Watches the main socket until the server sends its greeting. Without a greeting, the socket may hang, or the network
 * or the server may be slow. The app can't tell which. So every 5 s, as long as a user waits, it does two things:
 *
 * - It opens a new competing socket.
 * - It tests the network. If the network is fast, the main socket probably hangs, so the app replaces it. Some browsers
 *   connect only one socket at a time, so a competing socket doesn't help there.
 *
 * The server may also be slow on a fast network. So after a replacement, the next main socket has 20 s instead of 5 s
 * for the greeting. If that isn't enough either, it is replaced, too, and the one after it has 5 s again.
 */
export class GreetingWatch {
  /** When a user last needed the connection, or the network last came back. */
  #neededAt = 0;
  /** When the app last opened a main or a competing socket. */
  #lastOpenedAt = 0;
  /** Whether a silent main socket has 20 s instead of 5 s, because the server may be slow. */
  #mayBeSlow = false;
  /** When the app last replaced a main socket. */
  #replacedAt = 0;

  constructor(
    private readonly shared: ClientState,
    private readonly remedies: Remedies,
  ) {}

  /** Whether a user may still be waiting for the connection. After `answerTimeout`, their request has failed. */
  get isNeeded(): boolean {
    return Date.now() - this.#neededAt <= answerTimeout;
  }

  /** Called when a user waits for the connection, or when the network may be back. */
  noteNeeded(): void {
    this.#neededAt = Date.now();
    this.#check();
  }

  /** Called when a main or a competing socket has been opened. Does nothing if the greeting comes within 5 s. */
  checkLater(): void {
    this.#lastOpenedAt = Date.now();
    // The 100 ms make sure that `silenceTimeout` is over by then.
    setTimeout(() => this.#check(), silenceTimeout + 100);
  }

  /** Called when the app is connected. If that took less than 5 s, the server isn't slow. */
  noteConnected(openedAt: number): void {
    if (isRecent(openedAt)) this.#mayBeSlow = false;
  }

  /** Called when the main socket has failed. */
  noteFailed(openedAt: number): void {
    // A quick failure usually shows that the server isn't slow. But soon after a replacement, it proves nothing: an
    // overloaded server may be silent on one socket, and refuse the next.
    if (isRecent(openedAt) && !isRecent(this.#replacedAt)) this.#mayBeSlow = false;
  }

  #check(): void {
    const { state } = this.shared;
    if (state.name !== 'opening' || isRecent(this.#lastOpenedAt) || !this.isNeeded) return;
    this.remedies.competeAgain(state);
    this.checkLater();
    const timeout = this.#mayBeSlow ? slowSilenceTimeout : silenceTimeout;
    if (Date.now() - state.socket.openedAt >= timeout) void this.#replaceIfNetworkIsFast(state);
  }

  async #replaceIfNetworkIsFast(state: Opening): Promise<void> {
    if (!(await isNetworkFast(this.shared.path))) return;
    // Do nothing if the greeting has come in the meantime.
    if (this.shared.state !== state) return;
    // 5 s may have been too short for a slow server. But if 20 s weren't enough either, the socket hangs.
    this.#mayBeSlow = !this.#mayBeSlow;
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
