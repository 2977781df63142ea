import {
  HttpErrorResponse,
  type HttpEvent,
  type HttpHandler,
  HttpHeaders,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { sendSnakeCased } from '@shared/snake-cased';
import { type Observable, catchError, throwError } from 'rxjs';
import { tokenHeader } from './http-config.service';

/** Whether the user has been told of this failure already, in the interceptor's alert. */
export function wasAlerted(error: unknown): error is HttpErrorResponse {
  return error instanceof HttpErrorResponse && error.status === 500 && error.error?.code === 501;
}

/** Speaks snake_case with the booking service and shows its refusals. The app's chain gives it no other requests. */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService implements HttpInterceptor {
  private readonly overlays = inject(Overlays);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const token = request.headers.get(tokenHeader);
    const sent = token ? request.clone({ headers: new HttpHeaders({ [tokenHeader]: token }) }) : request;
    return sendSnakeCased(sent, next).pipe(catchError((error) => throwError(() => this.passOn(error))));
  }

  /** The service's own record of a failure, with its keys as written; the failure itself where there is none. */
  private passOn(error: unknown): unknown {
    if (wasAlerted(error)) {
      this.overlays.alert({ subTitle: error.error.message, buttons: ['确定'] });
      return error;
    }
    // Without a status the "body" is the browser's event, and a text is some proxy's page.
    const body = error instanceof HttpErrorResponse && error.status ? error.error : undefined;
    return body && typeof body === 'object' ? body : error;
  }
}
