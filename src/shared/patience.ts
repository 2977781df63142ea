/// <reference types="zone.js" />
import { isPassing } from './error-text';
import { isOffline, noConnection } from './offline';
import { Work, newLoginCheck, toItsEnd } from './work';

/** Milliseconds after which nobody waits for an answer any longer. */
export const patience = 20_000;

/**
 * Milliseconds after which a request without an answer is ended, long after everybody has lost patience. A browser
 * has six connections to a server: as many lost orders or payments would hold up all that follows.
 */
export const lost = 3 * patience;

export const tooLate = () => new Error(isOffline() ? noConnection : '连接超时，请重试');

/** Fails when no answer comes in time. */
export function inTime<T>(answer: Promise<T>, milliseconds = patience, failure: () => Error = tooLate): Promise<T> {
  let end = () => {};
  const late = new Promise<never>((_, fail) => (end = wait(() => fail(failure()), milliseconds)));
  return Promise.race([answer, late]).finally(() => end());
}

/** How all answers have ended. Those that are still out once none has come for some seconds have failed. */
export function allInTime<T>(answers: Promise<T>[], milliseconds = patience / 2): Promise<PromiseSettledResult<T>[]> {
  let end = () => {};
  const silence = new Promise<never>((_, fail) => {
    const restart = () => {
      end();
      end = wait(() => fail(tooLate()), milliseconds);
    };
    restart();
    for (const answer of answers) answer.then(restart, restart);
  });
  return Promise.allSettled(answers.map((answer) => Promise.race([answer, silence]))).finally(() => end());
}

/**
 * Asks once for all who want to know, and again after a failure. So it does after an answer that has not come in time:
 * whoever joined in waiting for that one would wait for good.
 */
export function keptOnceKnown<T>(ask: () => Promise<T>): () => Promise<T> {
  let answer: Promise<T> | undefined;
  const forget = () => (answer = undefined);
  return () => {
    if (!answer) (answer = inTime(toItsEnd(ask))).catch(forget);
    return answer;
  };
}

/** Milliseconds without an answer after which a question is asked a second time. */
export const secondTry = 5000;

/**
 * For what only looks, and so may be asked twice: at once when the server could not answer just now, else when nothing
 * was heard of it for some seconds. The first answer counts, and a refusal is one.
 */
export function askedTwice<T>(ask: () => Promise<T>, checkLogin = newLoginCheck()): Promise<T> {
  const first = ask();
  const isTime = new Promise<void>((resolve) => {
    const endWait = wait(resolve, secondTry);
    first.then(endWait, (error) => (isPassing(error) ? resolve() : endWait()));
  });
  const second = isTime.then(() => {
    checkLogin();
    return ask();
  });
  return Promise.race([answerOf(first, second), answerOf(second, first)]);
}

/** A try that has failed in passing leaves the answer to the other one. */
function answerOf<T>(one: Promise<T>, other: Promise<T>): Promise<T> {
  return one.catch((error) => {
    if (isPassing(error)) return other;
    throw error;
  });
}

/**
 * Calls `giveUp` once somebody has waited too long, unless they have left the page. Gives the end of the wait. Without
 * a connection nobody waits longer than a second. The request goes on: the phone may be wrong, or have one again soon.
 */
export function afterPatience(giveUp: () => void): () => void {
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

/** What only waits keeps no page from being at rest. */
function wait(end: () => void, milliseconds = patience): () => void {
  const timer = Zone.root.run<ReturnType<typeof setTimeout>>(() => setTimeout(end, milliseconds));
  return () => clearTimeout(timer);
}
