import { HttpErrorResponse, type HttpHandler, HttpHeaders, type HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { RefusalAlerts } from '@ui/refusal-alerts';
import { tokenHeader } from './http-config.service';

/** Whether the user has been told of this failure already, in the interceptor's alert. */
export function wasAlerted(error: unknown): error is HttpErrorResponse {
  return error instanceof HttpErrorResponse && error.status === 500 && error.error?.code === 501;
}

/** Gives requests to the booking service the package's own token in place of the login. */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService extends RefusalAlerts {
  protected readonly alertedCodes = { 500: 501 };

  override intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const token = request.headers.get(tokenHeader);
    const sent = token ? request.clone({ headers: new HttpHeaders({ [tokenHeader]: token }) }) : request;
    return super.intercept(sent, next);
  }
}
