import { HttpErrorResponse } from '@angular/common/http';
import { isOffline, noConnection } from './offline';
import { Refusal } from './refusal';
import { GivenUp, Work } from './work';

/** What to tell the user about a failure: the server's `msg`, else the error's own text, else a general sentence. */
export function errorText(error: unknown): string {
  if (isOffline() && isCutOff(error)) return noConnection;
  if (error instanceof HttpErrorResponse) {
    const text = bodyText(error);
    // A gateway whose service is away answers with a record in English.
    const body = error.status >= 500 && !isChinese(text) ? undefined : text;
    return body ?? (error.status ? '系统错误,请稍后重试' : noConnection);
  }
  // A mistake of the program's own, or a file of the app that could not be fetched: nothing to read in either.
  if (mistakes.some((type) => error instanceof type)) {
    return isOffline() ? noConnection : '系统错误,请稍后重试';
  }
  const text = ownText(error);
  // What the app itself throws in English is written for its log.
  const isForLog = error instanceof Error && !('msg' in error) && !isChinese(text);
  return text === undefined || isForLog ? '系统错误,请稍后重试' : text;
}

/** For the `failure` of a `Tap`: the reason that the server gives in words for the user, or else this text. */
export const reasonOr =
  (text: string) =>
  (error: unknown): string => {
    const reason =
      error instanceof HttpErrorResponse ? bodyText(error) : error instanceof Refusal ? ownText(error) : '';
    return reason && isChinese(reason) ? reason : text;
  };

/** The response's own text is English and names addresses, and a body that is text is some proxy's HTML page. */
const bodyText = ({ error }: HttpErrorResponse) => (typeof error === 'string' ? undefined : ownText(error));

const mistakes = [TypeError, ReferenceError, RangeError, SyntaxError];

function ownText(error: unknown): string | undefined {
  const { msg, message } = (error ?? {}) as { msg?: unknown; message?: unknown };
  return [error, msg, message].find((text): text is string => typeof text === 'string' && isWords(text));
}

const isChinese = (text = '') => /[一-鿿]/.test(text);

/** A refusal without a text comes as the JSON of its record, or with some gateway's page. */
const isWords = (text: string) => text.trim() !== '' && !/^\s*([{[]|<[!a-z])/i.test(text);

/**
 * Whether nobody knows if something was carried out, because no answer came. Nothing was, as long as the present work
 * has only looked: for a token, or for what an order needs.
 */
export function isUnanswered(error: unknown): boolean {
  return error instanceof GivenUp || (Work.current?.hasSent !== false && hasNoAnswer(error));
}

/** Whether a request ended without the server's answer. */
export function hasNoAnswer(error: unknown): boolean {
  // A gateway that its server has left without an answer knows no more than we do. Nor does who gets half an answer, or
  // some proxy's page with the status of a success.
  if (error instanceof HttpErrorResponse) return [0, 502, 504].includes(error.status) || error.status < 300;
  // A call whose connection ended while it was out says so itself, and so does one that was given up.
  return isCutOff(error) && error.isUnanswered === true;
}

/** Whether no answer was to be had just now, so that the same question may get one at the next try. */
export function isPassing(error: unknown): boolean {
  if (error instanceof HttpErrorResponse) {
    return hasNoAnswer(error) || error.status === 503 || (error.status === 500 && isOwnTrouble(error.error, true));
  }
  return isCutOff(error) || isOwnTrouble(error);
}

/** With these codes a server says that the trouble is its own, and not what was asked. */
function isOwnTrouble(reply: unknown, withoutCode = false): boolean {
  const code = (reply as { code?: unknown } | null)?.code;
  return code == null ? withoutCode : Math.abs(Number(code)) === 500;
}

/** A call without a connection says whether it was sent before that ended. */
function isCutOff(error: unknown): error is Error & { isUnanswered: unknown } {
  return error instanceof Error && 'isUnanswered' in error;
}
