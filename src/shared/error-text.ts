import { HttpErrorResponse } from '@angular/common/http';
import { isOffline, noConnection } from './offline';
import { Refusal } from './refusal';
import { GivenUp, Work } from './work';

/**
 * The text that tells the user about a failure: the server's `msg`, else the error's own text, else a general sentence.
 */
export function errorText(error: unknown): string {
  if (isOffline() && isBrokenConnection(error)) return noConnection;
  if (error instanceof HttpErrorResponse) {
    const text = bodyText(error);
    // If a service is down, the gateway answers with an English text, which users don't understand.
    const body = error.status >= 500 && !isChinese(text) ? undefined : text;
    return body ?? (error.status ? '系统错误,请稍后重试' : noConnection);
  }
  // A bug in the app, or a file of the app that could not be loaded. Neither error has a text for users.
  if (mistakes.some((type) => error instanceof type)) {
    return isOffline() ? noConnection : '系统错误,请稍后重试';
  }
  const text = ownText(error);
  // Errors of the app itself may have English texts, which are written for the log. Don't show these texts to users.
  const isForLog = error instanceof Error && !('msg' in error) && !isChinese(text);
  return text === undefined || isForLog ? '系统错误,请稍后重试' : text;
}

/** For the `failure` option of a `Tap`: returns the server's reason if it is in Chinese, and otherwise `text`. */
export const reasonOr =
  (text: string) =>
  (error: unknown): string => {
    const reason =
      error instanceof HttpErrorResponse ? bodyText(error) : error instanceof Refusal ? ownText(error) : '';
    return reason && isChinese(reason) ? reason : text;
  };

/** Only a JSON body has a text for users. A body that is text is the HTML page of a proxy. */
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
 * Whether the server may have changed something although no answer came. False if the current tap has only sent
 * requests that read data.
 */
export function isUnanswered(error: unknown): boolean {
  return error instanceof GivenUp || (Work.current?.hasSent !== false && hasNoAnswer(error));
}

export function hasNoAnswer(error: unknown): boolean {
  // 502 and 504 come from a gateway whose server has not answered. An error with a status below 300 means that the body
  // is incomplete or comes from a proxy.
  if (error instanceof HttpErrorResponse) return [0, 502, 504].includes(error.status) || error.status < 300;
  // A remote call whose connection breaks sets `isUnanswered` if the call had already been sent.
  return isBrokenConnection(error) && error.isUnanswered === true;
}

/** Whether an error is temporary, so that the same request may succeed at the next try. */
export function isTemporary(error: unknown): boolean {
  if (error instanceof HttpErrorResponse) {
    return hasNoAnswer(error) || error.status === 503 || (error.status === 500 && isServerFault(error.error, true));
  }
  return isBrokenConnection(error) || isServerFault(error);
}

/** Whether the error code means that the server itself has a problem, and not that it refuses the request. */
function isServerFault(reply: unknown, withoutCode = false): boolean {
  const code = (reply as { code?: unknown } | null)?.code;
  return code == null ? withoutCode : Math.abs(Number(code)) === 500;
}

/**
 * Errors of broken connections have the field `isUnanswered`. It is true if the server may have carried out the
 * request, although no answer came.
 */
function isBrokenConnection(error: unknown): error is Error & { isUnanswered: unknown } {
  return error instanceof Error && 'isUnanswered' in error;
}
