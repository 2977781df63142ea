import { type HttpEvent, type HttpHandler, type HttpInterceptor, type HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { sendSnakeCased } from '@shared/snake-cased';
import { type Observable } from 'rxjs';
import { targetOf } from '../http/request-target';
import { TokenStaticService } from './token-static.service';

/** Adds the bearer token to requests to the app's own servers, and speaks snake_case with the token service. */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService implements HttpInterceptor {
  private readonly held = inject(TokenStaticService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const target = targetOf(request);
    if (target === 'token') return sendSnakeCased(request, next);
    const { token } = this.held;
    const withToken = token && target !== 'foreign';
    return next.handle(withToken ? request.clone({ setHeaders: { 'X-auth-token': token } }) : request);
  }
}
