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
import { type Observable, tap } from 'rxjs';

/** Shows the refusals that a package's service means for the user. The app's chain gives it no other requests. */
export abstract class RefusalAlerts implements HttpInterceptor {
  /** By HTTP status, the code of these refusals. */
  protected abstract readonly alertedCodes: Partial<Record<number, number>>;
  private readonly overlays = inject(Overlays);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(request).pipe(
      tap({
        error: (failure) => {
          if (this.isAlerted(failure)) this.overlays.alert({ subTitle: errorText(failure), buttons: ['确定'] });
        },
      }),
    );
  }

  private isAlerted(failure: unknown): boolean {
    if (!(failure instanceof HttpErrorResponse)) return false;
    const code = this.alertedCodes[failure.status];
    return code !== undefined && failure.error?.code === code;
  }
}
