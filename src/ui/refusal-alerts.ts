import {
  HttpErrorResponse,
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { errorText } from '@shared/error-text';
import { Freshness } from '@shared/outcomes';
import { Work } from '@shared/work';
import { type Observable, tap } from 'rxjs';

type AlertedCodes = Partial<Record<number, number>>;

/** Shows certain errors from the server of the booking or car package in an alert. */
export abstract class RefusalAlerts implements HttpInterceptor {
  /** The error codes that are shown, by HTTP status. */
  protected abstract readonly alertedCodes: AlertedCodes;
  private readonly overlays = inject(Overlays);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    // If a request in the background fails after the user has, for example, placed the order, don't show the error.
    const loaded = Work.current ? undefined : new Freshness();
    return next.handle(request).pipe(
      tap({
        error: (failure) => {
          if (!loaded?.isStale && hasCode(failure, this.alertedCodes))
            this.overlays.alert({ subTitle: errorText(failure), buttons: ['确定'] });
        },
      }),
    );
  }
}

export function hasCode(failure: unknown, codes: AlertedCodes): failure is HttpErrorResponse {
  if (!(failure instanceof HttpErrorResponse)) return false;
  const code = codes[failure.status];
  return code !== undefined && failure.error?.code === code;
}
