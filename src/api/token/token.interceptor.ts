import {
  HttpErrorResponse,
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { mayBeSent } from '@shared/server-client';
import { newLoginCheck, noteAnswer } from '@shared/work';
import { type Observable, catchError, from, switchMap } from 'rxjs';
import { targetOf } from '../http/request-target';
import { TokenStaticService } from './token-static.service';
import { ChengfanTokenService } from './token.service';

const header = 'X-auth-token';

/**
 * Adds the bearer token to requests to the app's own servers, except the one that gives it out. It comes last in the
 * chain, so that a request which is sent again with another token is the same in all else.
 */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService implements HttpInterceptor {
  private readonly held = inject(TokenStaticService);
  private readonly tokens = inject(ChengfanTokenService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const target = targetOf(request);
    if (target === 'token' || target === 'foreign') return next.handle(request);
    const withToken = (token: string) => next.handle(request.clone({ setHeaders: { [header]: token } }));
    const { token } = this.held;
    const checks = [newLoginCheck(), request.context.get(mayBeSent)];
    return (token ? withToken(token) : next.handle(request)).pipe(
      catchError((error) => {
        // Nothing was done for who is not known, so that this holds for requests that must not be done twice, too.
        if (!token || !(error instanceof HttpErrorResponse) || error.status !== 401) throw error;
        // Else the wait for another token would look like one for what came of the request.
        noteAnswer();
        return from(this.tokens.inPlaceOf(token)).pipe(
          switchMap((fresh) => {
            // Nobody is refused: it is just that no token can be had.
            if (!fresh) throw new HttpErrorResponse({ status: 503, error: { code: error.error?.code } });
            for (const check of checks) check();
            return withToken(fresh);
          }),
        );
      }),
    );
  }
}
