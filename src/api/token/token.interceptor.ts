import {
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { deepConvertObj } from '@shared/key-case';
import { type Observable, map } from 'rxjs';
import { targetOf } from '../http/request-target';
import { TokenStaticService } from './token-static.service';

/** Adds the bearer token to requests to the app's own servers, and speaks snake_case with the token service. */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService implements HttpInterceptor {
  private readonly held = inject(TokenStaticService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const target = targetOf(request);
    if (target !== 'token') {
      const { token } = this.held;
      const withToken = token && target !== 'foreign';
      return next.handle(withToken ? request.clone({ setHeaders: { 'X-auth-token': token } }) : request);
    }
    const { body } = request;
    const sent = body ? request.clone({ body: deepConvertObj.deepConvertObjectKeysToSnakeCase(body) }) : request;
    return next
      .handle(sent)
      .pipe(
        map((event) =>
          event instanceof HttpResponse && event.body
            ? event.clone({ body: deepConvertObj.deepConvertObjectKeysToCamelCase(event.body) })
            : event,
        ),
      );
  }
}
