import { HttpClient, HttpContext, HttpContextToken, type HttpHeaders } from '@angular/common/http';
import { inject } from '@angular/core';
import {
  type Observable,
  type ObservableInput,
  Subject,
  defer,
  firstValueFrom,
  from,
  map,
  merge,
  switchMap,
  tap,
} from 'rxjs';
import { isTemporary } from './error-text';
import { withRetry, requestTimeout, answerTimeout, timeoutError } from './timeouts';
import { withFields } from './reply-fields';
import { type UrlPath } from './url-path';
import { newGivenUpCheck, newLoginCheck, noteAnswer } from './work';

export interface BaseData {
  /** The base URL, to which the path of a request is appended directly. */
  api: string;
  headers?: HttpHeaders | Record<string, string>;
  params?: Record<string, string | number | boolean>;
}

/**
 * What a request does on the server:
 * - `looks`: only reads, so it is sent a second time if no answer comes.
 * - `renews`: requests a new token, and is sent a second time, too. Then only the second answer is used, because the
 *   second token may have replaced the first one.
 * - `changes`: changes something, so it is sent only once, and not at all after the app has reported a timeout.
 */
type Effect = 'looks' | 'renews' | 'changes';

/**
 * Holds a function that interceptors call before they repeat a request. The function throws if the app has already
 * reported a timeout to the user.
 */
export const mayBeSent = new HttpContextToken(() => () => {});

/**
 * Base class of all HTTP clients for the app's own servers. Interceptors add the login and the token, and convert the
 * case of keys.
 */
export abstract class ServerClient<Options = void> {
  private readonly http = inject(HttpClient);

  /** Called for every request, because the server and the token can change. */
  abstract getBaseData(options?: Options): ObservableInput<BaseData>;

  /** If the login ends before the answer arrives, the promise rejects with `LoginEnded`. */
  protected send<Answer>(
    method: string,
    path: UrlPath | string,
    body?: unknown,
    options?: Options,
    effect: Effect = method === 'GET' ? 'looks' : 'changes',
  ): Promise<Answer> {
    const since = Date.now();
    const checkLogin = newLoginCheck();
    const checkWish = effect === 'changes' ? newGivenUpCheck() : () => {};
    return firstValueFrom(
      defer(() => (checkLogin(), this.getBaseData(options))).pipe(
        tap(checkLogin),
        tap(checkWish),
        switchMap(({ api, headers, params }) => {
          const address = `${api}${path}`;
          const context = new HttpContext().set(mayBeSent, checkWish);
          const rest = { body, headers, context, timeout: requestTimeout };
          const ask = (more?: object) =>
            this.http.request<Answer>(method, address, { ...rest, params: { ...params, ...more } });
          if (effect === 'changes') return ask();
          const question = new ReadRequest(`${method} ${address} ${JSON.stringify([params, body])}`, since);
          // Browsers delay a GET while an identical one is open, so the second one gets an extra parameter.
          const askAgain = () => ask(method === 'GET' ? { _: Date.now() } : undefined);
          return from(question.send(ask, askAgain, effect === 'renews'));
        }),
        tap({ next: noteAnswer, error: noteAnswer }),
        tap({ next: checkLogin, error: checkLogin }),
        map(withFields),
      ),
    );
  }
}

/** A temporary server error that arrives with HTTP status 200. */
class ServerFault extends Error {
  readonly isUnanswered = false;

  constructor(readonly reply: unknown) {
    super();
  }
}

/**
 * A request that is sent a second time if no answer comes. The first answer ends both tries. If the user repeats a
 * request after a timeout, the tries of the old request are aborted.
 */
class ReadRequest {
  private static readonly open = new Set<ReadRequest>();
  private readonly tries: Subject<never>[] = [];

  constructor(
    private readonly text: string,
    private readonly since: number,
  ) {}

  send<Answer>(ask: () => Observable<Answer>, again: () => Observable<Answer>, lastCounts: boolean): Promise<Answer> {
    for (const former of ReadRequest.open) if (former.text === this.text && former.hasTimedOut) former.end();
    ReadRequest.open.add(this);
    return withRetry(async () => {
      const answer = this.tries.length ? again() : ask();
      if (lastCounts) this.abortTries();
      const end = new Subject<never>();
      this.tries.push(end);
      const reply = await firstValueFrom(merge(answer, end));
      if (isTemporary(reply)) throw new ServerFault(reply);
      return reply;
    })
      .catch((error) => {
        if (error instanceof ServerFault) return error.reply as Answer;
        throw error;
      })
      .finally(() => this.end());
  }

  private get hasTimedOut(): boolean {
    return Date.now() - this.since >= answerTimeout;
  }

  private end(): void {
    ReadRequest.open.delete(this);
    this.abortTries();
  }

  private abortTries(): void {
    for (const each of this.tries) each.error(Object.assign(timeoutError(), { isUnanswered: false }));
  }
}
