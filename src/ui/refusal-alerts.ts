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

/** Shows the refusals that a package's service means for the user. The app's chain gives it no other requests. */
export abstract class RefusalAlerts implements HttpInterceptor {
  /** By HTTP status, the code of the refusals that are meant for the user. */
  protected abstract readonly alertedCodes: AlertedCodes;
  private readonly overlays = inject(Overlays);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    // What a page has loaded by itself may be refused late, when the user has ordered or paid elsewhere. A tap knows.
    const loaded = Work.current ? undefined : new Freshness();
    return next.handle(request).pipe(
      tap({
        error: (failure) => {
          if (!loaded?.isLost && hasCode(failure, this.alertedCodes))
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
