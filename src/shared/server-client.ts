import { HttpClient, type HttpHeaders } from '@angular/common/http';
import { inject } from '@angular/core';
import { type ObservableInput, defer, firstValueFrom, switchMap, tap } from 'rxjs';
import { type UrlPath } from './url-path';
import { ofThisLogin } from './work';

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
   * once the login has ended under which the work began: it is not sent, or its answer is dropped.
   */
  protected send<Answer>(method: string, path: UrlPath | string, body?: unknown, options?: Options): Promise<Answer> {
    const checkLogin = ofThisLogin();
    return firstValueFrom(
      defer(() => (checkLogin(), this.getBaseData(options))).pipe(
        tap(checkLogin),
        switchMap(({ api, headers, params }) =>
          this.http.request<Answer>(method, `${api}${path}`, { body, headers, params }),
        ),
        tap({ next: checkLogin, error: checkLogin }),
      ),
    );
  }
}
