/// <reference types="zone.js" />
import { isTemporary } from './error-text';
import { isOffline, noConnection } from './offline';
import { Work, newLoginCheck, runToEnd } from './work';

/** Milliseconds after which the app tells the user about a failure. The request isn't aborted yet. */
export const answerTimeout = 20_000;

/**
 * Milliseconds after which an unanswered request is aborted. A browser has only six connections to a server, so
 * unanswered requests would block all later ones.
 */
export const requestTimeout = 3 * answerTimeout;

export const timeoutError = () => new Error(isOffline() ? noConnection : '连接超时，请重试');

/** Rejects after the timeout. The request itself isn't aborted. */
export function withTimeout<T>(
  answer: Promise<T>,
  milliseconds = answerTimeout,
  failure: () => Error = timeoutError,
): Promise<T> {
  let end = () => {};
  const late = new Promise<never>((_, fail) => (end = wait(() => fail(failure()), milliseconds)));
  return Promise.race([answer, late]).finally(() => end());
}

/**
 * Like `Promise.allSettled`, but with a timeout that every answer restarts. Answers that come too late count as
 * failures.
 */
export function allSettledWithTimeout<T>(
  answers: Promise<T>[],
  milliseconds = answerTimeout / 2,
): Promise<PromiseSettledResult<T>[]> {
  let end = () => {};
  const silence = new Promise<never>((_, fail) => {
    const restart = () => {
      end();
      end = wait(() => fail(timeoutError()), milliseconds);
    };
    restart();
    for (const answer of answers) answer.then(restart, restart);
  });
  return Promise.allSettled(answers.map((answer) => Promise.race([answer, silence]))).finally(() => end());
}

/** Caches the result of `ask` for all callers. After a failure or a timeout, the next call asks again. */
export function cachedAnswer<T>(ask: () => Promise<T>): () => Promise<T> {
  let answer: Promise<T> | undefined;
  const forget = () => (answer = undefined);
  return () => {
    if (!answer) (answer = withTimeout(runToEnd(ask))).catch(forget);
    return answer;
  };
}

/** Milliseconds after which an unanswered read request is sent a second time. */
export const retryAfter = 5000;

/**
 * Repeats a read request if no answer comes within `retryAfter`, or at once after a temporary error. The first answer
 * counts, even a refusal.
 */
export function withRetry<T>(ask: () => Promise<T>, checkLogin = newLoginCheck()): Promise<T> {
  const first = ask();
  const isTime = new Promise<void>((resolve) => {
    const endWait = wait(resolve, retryAfter);
    first.then(endWait, (error) => (isTemporary(error) ? resolve() : endWait()));
  });
  const second = isTime.then(() => {
    checkLogin();
    return ask();
  });
  return Promise.race([answerOf(first, second), answerOf(second, first)]);
}

function answerOf<T>(one: Promise<T>, other: Promise<T>): Promise<T> {
  return one.catch((error) => {
    if (isTemporary(error)) return other;
    throw error;
  });
}

/**
 * Calls `giveUp` after the usual timeout, or after one second if the phone is offline, but not if the user has closed
 * the page. Returns a function that cancels the timeout.
 */
export function onTimeout(giveUp: () => void): () => void {
  const zone = Zone.current;
  const tell = () => {
    end();
    zone.run(() => Work.current?.place?.isGone || giveUp());
  };
  const endWait = wait(tell);
  const look = Zone.root.run<ReturnType<typeof setInterval>>(() => setInterval(() => isOffline() && tell(), 1000));
  const end = () => {
    endWait();
    clearInterval(look);
  };
  return end;
}

/** Angular treats the app as busy while a timer runs in Angular's zone. */
function wait(end: () => void, milliseconds = answerTimeout): () => void {
  const timer = Zone.root.run<ReturnType<typeof setTimeout>>(() => setTimeout(end, milliseconds));
  return () => clearTimeout(timer);
}
