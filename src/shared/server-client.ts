import { HttpClient, type HttpHeaders } from '@angular/common/http';
import { inject } from '@angular/core';
import {
  type Observable,
  type ObservableInput,
  Subject,
  defer,
  finalize,
  firstValueFrom,
  map,
  merge,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { patience, tooLate } from './patience';
import { withFields } from './reply-fields';
import { type UrlPath } from './url-path';
import { noteAnswer, ofThisLogin, stillWanted } from './work';

/** Where a request goes, and what it carries there beside its body. */
export interface BaseData {
  /** The path follows it as it stands. */
  api: string;
  headers?: HttpHeaders | Record<string, string>;
  params?: Record<string, string | number | boolean>;
}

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
   * once the login has ended under which the work began: it is not sent, or its answer is dropped. One that may change
   * something is not sent either once the user has given up what it belongs to.
   */
  protected send<Answer>(method: string, path: UrlPath | string, body?: unknown, options?: Options): Promise<Answer> {
    const since = Date.now();
    const checkLogin = ofThisLogin();
    const checkWish = method === 'GET' ? () => {} : stillWanted();
    return firstValueFrom(
      defer(() => (checkLogin(), this.getBaseData(options))).pipe(
        tap(checkLogin),
        tap(checkWish),
        switchMap(({ api, headers, params }) => {
          const answer = this.http.request<Answer>(method, `${api}${path}`, { body, headers, params });
          return method === 'GET' ? inPlaceOfLost(`${api}${path}${JSON.stringify(params)}`, since, answer) : answer;
        }),
        tap({ next: noteAnswer, error: noteAnswer }),
        tap({ next: checkLogin, error: checkLogin }),
        map(withFields),
      ),
    );
  }
}

/** A question that is still open. */
interface Asked {
  address: string;
  since: number;
  end: Subject<never>;
}

const asked = new Set<Asked>();

/**
 * A browser holds a question back while the same one is still open. So those that have gone without an answer for too
 * long end once somebody asks again; or "重新加载" would do nothing for another twenty seconds.
 */
function inPlaceOfLost<Answer>(address: string, since: number, answer: Observable<Answer>): Observable<Answer> {
  for (const former of asked) {
    if (former.address === address && Date.now() - former.since >= patience) former.end.error(tooLate());
  }
  const question = { address, since, end: new Subject<never>() };
  asked.add(question);
  return merge(answer, question.end).pipe(
    take(1),
    finalize(() => asked.delete(question)),
  );
}
