import { type PackageInterceptors } from '@api/http/http-chain';
import { keptOnceKnown } from '@shared/patience';

/**
 * Each is fetched with the first request to its package's service, if not before. An `import()` takes a while even when
 * the file is there, and other requests would pass.
 */
export const packageInterceptors = {
  booking: keptOnceKnown(() =>
    import('../../booking/core/http/booking.interceptor').then((m) => m.NoopInterceptorService),
  ),
  car: keptOnceKnown(() => import('../../car/core/http/car.interceptor').then((m) => m.NoopInterceptorService)),
} satisfies PackageInterceptors;
