import { HttpErrorResponse, type HttpHandler, type HttpInterceptor, type HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { sendSnakeCased } from '@shared/snake-cased';
import { catchError } from 'rxjs';

/** By HTTP status, the code of the refusals that are meant for the user. */
const alertedCodes: Partial<Record<number, number>> = { 400: 400, 500: 501 };

/** Speaks snake_case with the car service and shows its refusals. The app's chain gives it no other requests. */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService implements HttpInterceptor {
  private readonly overlays = inject(Overlays);

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    return sendSnakeCased(request, next).pipe(catchError((failure) => this.fail(failure)));
  }

  /** With the reply's body, its keys as written; with the failure itself where there is none. */
  private fail(failure: unknown): never {
    // Without a status the "body" is the browser's event.
    if (!(failure instanceof HttpErrorResponse) || !failure.status || !failure.error) throw failure;
    const body = failure.error;
    if (body.code && body.code === alertedCodes[failure.status]) {
      this.overlays.alert({ subTitle: body.message || JSON.stringify(body), buttons: ['确定'] });
    }
    throw body;
  }
}
