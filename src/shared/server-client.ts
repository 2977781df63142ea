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
import { isPassing } from './error-text';
import { askedTwice, lost, patience, tooLate } from './patience';
import { withFields } from './reply-fields';
import { type UrlPath } from './url-path';
import { newGivenUpCheck, newLoginCheck, noteAnswer } from './work';

/** Where a request goes, and what it carries there beside its body. */
export interface BaseData {
  /** The path follows it as it stands. */
  api: string;
  headers?: HttpHeaders | Record<string, string>;
  params?: Record<string, string | number | boolean>;
}

/**
 * What a request does on its server. One that looks is asked a second time when no answer comes, and so is one that
 * renews a token; but a new token may end the one before, so that there only the answer to the last question counts.
 * One that changes something is never repeated, and not sent once the user has given up what it belongs to.
 */
type Effect = 'looks' | 'renews' | 'changes';

/** Asked just before a request is sent once more, as with another token. It fails where that is not wanted any more. */
export const mayBeSent = new HttpContextToken(() => () => {});

/**
 * The app's one way to ask a server over HTTP. The client of each service extends it and says how that service
 * differs. On the way, the app's interceptors add login and token and see to the case of the keys.
 */
export abstract class ServerClient<Options = void> {
  private readonly http = inject(HttpClient);

  /** Asked anew for every request, because servers and tokens change. */
  abstract getBaseData(options?: Options): ObservableInput<BaseData>;

  /**
   * Every request passes here, from the moment that it is wanted until its answer is there. It fails with `LoginEnded`
   * once the login has ended under which the work began: it is not sent, or its answer is dropped.
   */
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
          const rest = { body, headers, context, timeout: lost };
          const ask = (more?: object) =>
            this.http.request<Answer>(method, address, { ...rest, params: { ...params, ...more } });
          if (effect === 'changes') return ask();
          const question = new Question(`${method} ${address} ${JSON.stringify([params, body])}`, since);
          // A browser holds a question back while the same one is still open.
          const askAgain = () => ask(method === 'GET' ? { _: Date.now() } : undefined);
          return from(question.put(ask, askAgain, effect === 'renews'));
        }),
        tap({ next: noteAnswer, error: noteAnswer }),
        tap({ next: checkLogin, error: checkLogin }),
        map(withFields),
      ),
    );
  }
}

/** A server's own trouble that it reports with the status of a success. */
class Trouble extends Error {
  readonly isUnanswered = false;

  constructor(readonly reply: unknown) {
    super();
  }
}

/** What is asked until one answer is there. Nothing of it stays open then, nor once it was lost and is asked anew. */
class Question {
  private static readonly open = new Set<Question>();
  private readonly tries: Subject<never>[] = [];

  constructor(
    private readonly text: string,
    private readonly since: number,
  ) {}

  put<Answer>(ask: () => Observable<Answer>, again: () => Observable<Answer>, lastCounts: boolean): Promise<Answer> {
    for (const former of Question.open) if (former.text === this.text && former.isLost) former.end();
    Question.open.add(this);
    return askedTwice(async () => {
      const answer = this.tries.length ? again() : ask();
      if (lastCounts) this.letGo();
      const end = new Subject<never>();
      this.tries.push(end);
      const reply = await firstValueFrom(merge(answer, end));
      if (isPassing(reply)) throw new Trouble(reply);
      return reply;
    })
      .catch((error) => {
        if (error instanceof Trouble) return error.reply as Answer;
        throw error;
      })
      .finally(() => this.end());
  }

  private get isLost(): boolean {
    return Date.now() - this.since >= patience;
  }

  private end(): void {
    Question.open.delete(this);
    this.letGo();
  }

  private letGo(): void {
    for (const each of this.tries) each.error(Object.assign(tooLate(), { isUnanswered: false }));
  }
}
