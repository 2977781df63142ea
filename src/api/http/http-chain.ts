/*
 * Sets up the app's HTTP client with its cross-site token and a fixed chain of interceptors.
 * Interceptor classes are wrapped as functions: `through` hands every request to its class, while
 * `onlyFor` passes requests for other targets straight on and loads its class only once a request
 * matches.
 */
import {
  type HttpInterceptor,
  type HttpInterceptorFn,
  provideHttpClient,
  withInterceptors,
  withXsrfConfiguration,
} from '@angular/common/http';
import { type EnvironmentProviders, Injector, type Type, inject } from '@angular/core';
import { from, switchMap } from 'rxjs';
import { appFile } from '@shared/app-file';
import { NoopInterceptorService as TokenInterceptor } from '../token/token.interceptor';
import { NoopInterceptorService as HostInterceptor } from './host.interceptor';
import { type RequestTarget, targetOf } from './request-target';

type LoadInterceptor = () => Promise<Type<HttpInterceptor>>;

/** The interceptors of the booking and car packages only get requests to their own service. */
export type PackageInterceptors = Partial<Record<'booking' | 'car', LoadInterceptor>>;

/**
 * Requests pass these interceptors in order, replies in reverse: cross-site token, host, booking package, car package,
 * token service.
 */
export function provideHttpChain({ booking, car }: PackageInterceptors = {}): EnvironmentProviders {
  // With only `car` given, a request meets the host, car and token interceptors, in this order.
  return provideHttpClient(
    withXsrfConfiguration({ cookieName: 'XSRF-TOKEN', headerName: 'X-XSRF-TOKEN' }),
    withInterceptors([
      through(HostInterceptor),
      ...(booking ? [onlyFor('booking', booking)] : []),
      ...(car ? [onlyFor('car', car)] : []),
      through(TokenInterceptor),
    ]),
  );
}

function through(interceptor: Type<HttpInterceptor>): HttpInterceptorFn {
  return (request, next) => inject(interceptor).intercept(request, { handle: next });
}

function onlyFor(target: RequestTarget, load: LoadInterceptor): HttpInterceptorFn {
  return (request, next) => {
    if (targetOf(request) !== target) return next(request);
    // `inject` works only while the interceptor function itself runs. The class arrives later, so
    // the injector must be taken before the wait.
    const injector = inject(Injector);
    return from(appFile(load)).pipe(switchMap((type) => injector.get(type).intercept(request, { handle: next })));
  };
}
