import { HttpErrorResponse } from '@angular/common/http';
import { isOffline, noConnection } from './offline';
import { Refusal } from './refusal';
import { GivenUp, Work } from './work';

/** The text about a failure for the user: the server's `msg`, else the error's own text, else a general sentence. */
export function errorText(error: unknown): string {
  if (isOffline() && isBrokenConnection(error)) return noConnection;
  if (error instanceof HttpErrorResponse) {
    const text = bodyText(error);
    // If a service is down, the gateway answers in English, which users don't understand.
    const body = error.status >= 500 && !isChinese(text) ? undefined : text;
    return body ?? (error.status ? '系统错误,请稍后重试' : noConnection);
  }
  // A bug in the app, or a missing file of the app. Neither error has a text for users.
  if (mistakes.some((type) => error instanceof type)) {
    return isOffline() ? noConnection : '系统错误,请稍后重试';
  }
  const text = ownText(error);
  // English texts in errors of the app itself are written for the log, not for users.
  const isForLog = error instanceof Error && !('msg' in error) && !isChinese(text);
  return text === undefined || isForLog ? '系统错误,请稍后重试' : text;
}

/** For the `failure` option of a `Tap`: the server's reason if it is in Chinese, else `text`. */
export const reasonOr =
  (text: string) =>
  (error: unknown): string => {
    const reason =
      error instanceof HttpErrorResponse ? bodyText(error) : error instanceof Refusal ? ownText(error) : '';
    return reason && isChinese(reason) ? reason : text;
  };

/** Only a JSON body has a text for users. A text body is the HTML page of a proxy. */
const bodyText = ({ error }: HttpErrorResponse) => (typeof error === 'string' ? undefined : ownText(error));

const mistakes = [TypeError, ReferenceError, RangeError, SyntaxError];

function ownText(error: unknown): string | undefined {
  const { msg, message } = (error ?? {}) as { msg?: unknown; message?: unknown };
  return [error, msg, message].find((text): text is string => typeof text === 'string' && isWords(text));
}

const isChinese = (text = '') => /[一-鿿]/.test(text);

/** Excludes JSON and HTML, which servers and gateways send if they have no text for users. */
const isWords = (text: string) => text.trim() !== '' && !/^\s*([{[]|<[!a-z])/i.test(text);

/**
 * Whether the server may have changed something although no answer came. False if the app has only read data since the
 * user's tap.
 */
export function isUnanswered(error: unknown): boolean {
  return error instanceof GivenUp || (Work.current?.hasSent !== false && hasNoAnswer(error));
}

export function hasNoAnswer(error: unknown): boolean {
  // With 502 and 504, a gateway reports that its server hasn't answered. With a status below 300, the body is
  // incomplete or comes from a proxy.
  if (error instanceof HttpErrorResponse) return [0, 502, 504].includes(error.status) || error.status < 300;
  return isBrokenConnection(error) && error.isUnanswered === true;
}

/** Whether the same request may succeed at the next try. */
export function isTemporary(error: unknown): boolean {
  if (error instanceof HttpErrorResponse) {
    return hasNoAnswer(error) || error.status === 503 || (error.status === 500 && isServerFault(error.error, true));
  }
  return isBrokenConnection(error) || isServerFault(error);
}

/** Whether the error code means a problem of the server, and not a refusal. */
function isServerFault(reply: unknown, withoutCode = false): boolean {
  const code = (reply as { code?: unknown } | null)?.code;
  return code == null ? withoutCode : Math.abs(Number(code)) === 500;
}

/**
 * Errors of broken connections have the field `isUnanswered`. It is true if the request was sent, so the server may
 * have carried out the request.
 */
function isBrokenConnection(error: unknown): error is Error & { isUnanswered: unknown } {
  return error instanceof Error && 'isUnanswered' in error;
}
