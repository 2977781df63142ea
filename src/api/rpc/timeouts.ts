import { withTimeout, answerTimeout, retryAfter } from '@shared/timeouts';
import { ERR } from '../errors';

// The timeouts of the connection that depend on each other, in milliseconds. Two of them come from the rest of
// the app: `retryAfter` (5 s), after which a lookup is repeated, and `answerTimeout` (20 s), after which a user gets an
// error.

/** If the server is silent for this long on a new socket, the app opens a competing socket. */
export const silenceTimeout = retryAfter;

/**
 * The timeout for each step before a request can be sent: the greeting, the login check and the module. It must be
 * shorter than `answerTimeout`, so that the user learns that a request could not be sent.
 */
export const stepTimeout = 15_000;

/**
 * The timeout for the greeting of the server after a failure, because the server may be slow then. Otherwise, it is
 * `stepTimeout`. Must be longer than `longHangTimeout`, or else every socket would end before that.
 */
export const slowGreetingTimeout = 2 * stepTimeout;

/**
 * If the network is fast, but the server sends no greeting on the main socket, the app replaces the socket after one of
 * these two timeouts, see `GreetingWatch`. The app checks them only when it opens a competing socket, so a timeout below
 * `silenceTimeout` would have no effect.
 */
export const shortHangTimeout = silenceTimeout;
export const longHangTimeout = answerTimeout;

/**
 * If nothing arrives on a connection while a request is open, the app first sends a probe, then opens a competing
 * socket, and replaces the connection once that socket has had its time for the greeting. See `Liveness`.
 */
export const probeAfter = retryAfter;
export const competeAfter = 2 * retryAfter;
export const replaceAfter = competeAfter + stepTimeout;

/** The pause before each retry, in seconds. All later pauses are a minute long. */
export const pauses = [1, 2, 3, 5, 8, 13, 21, 34, 55];

/**
 * How long the server may fail to check the login. The app gives up at the first retry after that, which is usually
 * after 1+2+3+5+8+13+21 = 53 s.
 */
export const loginCheckTimeout = 50_000;

/** The error of a request whose connection has ended. `wasSent`: the server may have received the request. */
export const disconnectedError = (wasSent: boolean) =>
  Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: wasSent });

/** Fails if a step on the way to a request takes too long. The request itself was not sent then. */
export function withStepTimeout<T>(step: Promise<T>, timeout = stepTimeout): Promise<T> {
  return withTimeout(step, timeout, () => disconnectedError(false));
}
