import { longHangTimeout, shortHangTimeout, silenceTimeout } from './timeouts';

const isRecent = (time: number) => Date.now() - time < silenceTimeout;

/**
 * Decides when the main socket is replaced if the server sends no greeting although the network is fast. The socket may
 * hang, or the server may be slow. The app can't tell the two apart. So it replaces one main socket after 5 s, gives
 * the next one 20 s, the next one 5 s again, and so on. Once the server proves to be quick, the next socket has 5 s.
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
   * Called when the main socket has failed. A quick failure shows that the server is quick. One exception: right after
   * a replacement, a slow server may refuse the new socket at once, so a failure in these 5 s shows nothing.
   */
  noteFailed(openedAt: number): void {
    if (isRecent(openedAt) && !isRecent(this.#replacedEarlyAt)) this.#replacedEarlyAt = 0;
  }
}

/** Sends two HTTP requests to the server. Resolves to false if they fail, or take longer than 2.5 seconds in all. */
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
