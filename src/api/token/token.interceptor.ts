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
 * Adds the bearer token to requests to the app's own servers, except the token service. Runs last, so a request that it
 * repeats with a new token doesn't pass the other interceptors again.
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
        // With a 401, the server hasn't carried out the request, so even a payment can be sent again.
        if (!token || !(error instanceof HttpErrorResponse) || error.status !== 401) throw error;
        // Restart the timeout of the user's action. Otherwise, the timeout could end while the app waits for the new
        // token, and the user would be told that the result of an order is unknown.
        noteAnswer();
        return from(this.tokens.inPlaceOf(token)).pipe(
          switchMap((fresh) => {
            // Throw a 503, because callers would take the original 401 for a refusal.
            if (!fresh) throw new HttpErrorResponse({ status: 503, error: { code: error.error?.code } });
            for (const check of checks) check();
            return withToken(fresh);
          }),
        );
      }),
    );
  }
}
