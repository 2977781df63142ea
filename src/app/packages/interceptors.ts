import { type PackageInterceptors } from '@api/http/http-chain';

/** Each is fetched with the first request to its package's service. */
export const packageInterceptors = {
  booking: () => import('../../booking/core/http/booking.interceptor').then((m) => m.NoopInterceptorService),
  car: () => import('../../car/core/http/car.interceptor').then((m) => m.NoopInterceptorService),
} satisfies PackageInterceptors;
