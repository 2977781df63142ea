import { withTimeout, answerTimeout, retryAfter } from '@shared/timeouts';
import { ERR } from '../errors';

// Timeouts of the connection in milliseconds. They depend on each other, and on two timeouts of the whole app:
// `retryAfter` (5 s), after which lookups are repeated, and `answerTimeout` (20 s), after which users get an error.

/**
 * If the server is silent for this long on a new socket, the app opens a competing socket. Connections that take longer
 * count as slow.
 */
export const silenceTimeout = retryAfter;

/**
 * The timeout for each step before a request: the greeting, the login check and the module. Must be shorter than
 * `answerTimeout`, so that the user learns that the request was not sent.
 */
export const stepTimeout = 15_000;

/**
 * The server may be slow after a failure, so the app then waits this long for the greeting, instead of `stepTimeout`.
 * Must be longer than `slowSilenceTimeout`. Otherwise, the socket would end before `GreetingWatch` can replace it.
 */
export const slowGreetingTimeout = 2 * stepTimeout;

/** Replaces `silenceTimeout` in `GreetingWatch` if the server may be slow. */
export const slowSilenceTimeout = answerTimeout;

/**
 * If nothing arrives while a request is open, `Liveness` sends a probe, then opens a competing socket, and replaces the
 * connection if the server doesn't answer on this socket either.
 */
export const probeAfter = retryAfter;
export const competeAfter = 2 * retryAfter;
export const replaceAfter = competeAfter + stepTimeout;

/** The average pause before each retry, in seconds. All later pauses are about a minute long. */
export const pauses = [1, 2, 3, 5, 8, 13, 21, 34, 55];

/**
 * If the login check fails for longer than this, the app goes on without a login. With the `pauses` above, this is
 * usually after about a minute.
 */
export const loginCheckTimeout = 50_000;

/** The error of a request whose connection has ended. `wasSent`: the server may have received the request. */
export const disconnectedError = (wasSent: boolean) =>
  Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: wasSent });

/** Rejects if a step before a request takes too long. The request was not sent then. */
export function withStepTimeout<T>(step: Promise<T>, timeout = stepTimeout): Promise<T> {
  return withTimeout(step, timeout, () => disconnectedError(false));
}
