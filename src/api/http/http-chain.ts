import {
  type HttpInterceptor,
  type HttpInterceptorFn,
  provideHttpClient,
  withInterceptors,
  withXsrfConfiguration,
} from '@angular/common/http';
import { type EnvironmentProviders, type Type, inject } from '@angular/core';
import { NoopInterceptorService as TokenInterceptor } from '../token/token.interceptor';
import { NoopInterceptorService as HostInterceptor } from './host.interceptor';
import { type RequestTarget, targetOf } from './request-target';

/** The interceptors that the packages bring along. Each gets the requests to its own service only. */
export interface PackageInterceptors {
  booking?: Type<HttpInterceptor>;
  car?: Type<HttpInterceptor>;
}

/**
 * The app's one HTTP client. A request passes, in this order: cross-site token, host, booking package, car
 * package, token service; its reply passes them the other way.
 */
export function provideHttpChain({ booking, car }: PackageInterceptors = {}): EnvironmentProviders {
  return provideHttpClient(
    withXsrfConfiguration({ cookieName: 'XSRF-TOKEN', headerName: 'X-XSRF-TOKEN' }),
    withInterceptors([
      through(HostInterceptor),
      ...(booking ? [through(booking, 'booking')] : []),
      ...(car ? [through(car, 'car')] : []),
      through(TokenInterceptor),
    ]),
  );
}

function through(interceptor: Type<HttpInterceptor>, only?: RequestTarget): HttpInterceptorFn {
  return (request, next) =>
    only && targetOf(request) !== only ? next(request) : inject(interceptor).intercept(request, { handle: next });
}
