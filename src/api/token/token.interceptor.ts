import { type HttpEvent, type HttpHandler, type HttpInterceptor, type HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable } from 'rxjs';
import { targetOf } from '../http/request-target';
import { TokenStaticService } from './token-static.service';

/** Adds the bearer token to requests to the app's own servers, except the one that gives it out. */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService implements HttpInterceptor {
  private readonly held = inject(TokenStaticService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const target = targetOf(request);
    const token = target === 'token' || target === 'foreign' ? '' : this.held.token;
    return next.handle(token ? request.clone({ setHeaders: { 'X-auth-token': token } }) : request);
  }
}
