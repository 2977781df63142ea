import { longHangTimeout, shortHangTimeout, silenceTimeout } from './timeouts';

const isRecent = (time: number) => Date.now() - time < silenceTimeout;

/**
 * Decides when the main socket is closed if the server does not greet on a fast network. The socket may hang, or the
 * server may be slow to accept sockets. The app can't tell the two apart, so the sockets get the short and the long
 * timeout in turn.
 */
export class HangingSockets {
  /** When a socket was closed after the short timeout. While this is set, the next socket gets the long one. Else 0. */
  #closedEarlyAt = 0;

  /** Whether the timeout of a socket is over. */
  isOverdue(openedAt: number): boolean {
    return Date.now() - openedAt >= (this.#closedEarlyAt ? longHangTimeout : shortHangTimeout);
  }

  /** The app has closed a socket after its timeout. */
  noteClosed(): void {
    this.#closedEarlyAt = this.#closedEarlyAt ? 0 : Date.now();
  }

  /** The app is connected. If that was quick, the server isn't slow, so the next socket gets the short timeout. */
  noteConnected(openedAt: number): void {
    if (isRecent(openedAt)) this.#closedEarlyAt = 0;
  }

  /**
   * A socket has failed. If that was quick, the server isn't slow either. In the first seconds after `noteClosed()`,
   * this doesn't count, because a slow server may also refuse one socket.
   */
  noteFailed(openedAt: number): void {
    if (isRecent(openedAt) && !isRecent(this.#closedEarlyAt)) this.#closedEarlyAt = 0;
  }
}

/** Sends two HTTP requests to the server. Rejects if the network is slow, after 2.5 seconds at the latest. */
export function checkNetworkIsFast(path: string): Promise<unknown> {
  // The other requests may hang, too. Without credentials, browsers use a separate connection.
  const ask = (timeout: number) => fetch(`${path}/info`, { credentials: 'omit', signal: AbortSignal.timeout(timeout) });
  // The first request may have to open this connection, so only the second one shows the speed.
  return ask(2000).then(() => ask(500));
}
