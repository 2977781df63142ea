import { longHangTimeout, shortHangTimeout, silenceTimeout } from './timeouts';

const isRecent = (time: number) => Date.now() - time < silenceTimeout;

/**
 * Decides when the main socket is replaced if the server sends no greeting although the network is fast. The socket may
 * hang, or the server may be slow. The app can't tell the two apart. So it replaces one main socket after 5 s, in case
 * the socket hangs, and the next one after 20 s, in case the server is slow. If 20 s were not enough either, the
 * sockets probably hang, so the next one has 5 s again, and so on. Once the server proves to be quick, the next one
 * also has 5 s.
 */
export class HangingSockets {
  /** When a main socket was replaced after 5 s. While this is set, the next one has 20 s. Otherwise 0. */
  #replacedEarlyAt = 0;

  /** Whether the main socket has waited so long for the greeting (5 or 20 s) that the app should replace it. */
  isOverdue(openedAt: number): boolean {
    return Date.now() - openedAt >= (this.#replacedEarlyAt ? longHangTimeout : shortHangTimeout);
  }

  /** Called when the app replaces an overdue main socket. */
  noteReplaced(): void {
    this.#replacedEarlyAt = this.#replacedEarlyAt ? 0 : Date.now();
  }

  /** Called when the app is connected. If that took less than 5 s, the server is quick. */
  noteConnected(openedAt: number): void {
    if (isRecent(openedAt)) this.#replacedEarlyAt = 0;
  }

  /**
   * Called when the main socket has failed. A quick failure usually shows that the server is quick. But soon after a
   * replacement, it shows nothing: an overloaded server may be too slow to greet on one socket, and refuse the next one
   * at once.
   */
  noteFailed(openedAt: number): void {
    if (isRecent(openedAt) && !isRecent(this.#replacedEarlyAt)) this.#replacedEarlyAt = 0;
  }
}

/** Whether the server answers an HTTP request within 2 s, and then a second one within 0.5 s. */
export function isNetworkFast(path: string): Promise<boolean> {
  // The app's other HTTP requests may hang, too. A request without credentials doesn't share a connection with them.
  const ask = (timeout: number) => fetch(`${path}/info`, { credentials: 'omit', signal: AbortSignal.timeout(timeout) });
  // The first request may have to open this connection, so only the second one shows the speed.
  const answers = ask(2000).then(() => ask(500));
  return answers.then(
    () => true,
    () => false,
  );
}
