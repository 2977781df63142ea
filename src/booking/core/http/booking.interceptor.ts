import { HttpErrorResponse, type HttpHandler, HttpHeaders, type HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { RefusalAlerts } from '@ui/refusal-alerts';
import { tokenHeader } from './http-config.service';

/** Whether the interceptor has already shown this failure in an alert. */
export function wasAlerted(error: unknown): error is HttpErrorResponse {
  return error instanceof HttpErrorResponse && error.status === 500 && error.error?.code === 501;
}

/** A request with the booking service's token carries no other headers, such as those that the host app adds. */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService extends RefusalAlerts {
  protected readonly alertedCodes = { 500: 501 };

  override intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const token = request.headers.get(tokenHeader);
    const sent = token ? request.clone({ headers: new HttpHeaders({ [tokenHeader]: token }) }) : request;
    return super.intercept(sent, next);
  }
}
