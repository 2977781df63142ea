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

/**
 * An HTTP interceptor that shows certain errors of a package's service in an alert. Only requests of this package pass
 * through it.
 */
export abstract class RefusalAlerts implements HttpInterceptor {
  /** The error codes that are shown, by HTTP status. */
  protected abstract readonly alertedCodes: AlertedCodes;
  private readonly overlays = inject(Overlays);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    // Requests that a page sends by itself may fail late, for example after the user has already placed the order. Such
    // errors aren't shown. Errors after a tap always are.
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
