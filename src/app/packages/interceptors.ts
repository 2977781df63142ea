import { type PackageInterceptors } from '@api/http/http-chain';
import { cachedAnswer } from '@shared/timeouts';

/**
 * Loads the interceptor of a package with the first request to its service at the latest. The result is kept, because
 * `import()` takes a moment even for a loaded file, and later requests would overtake the first one.
 */
export const packageInterceptors = {
  booking: cachedAnswer(() =>
    import('../../booking/core/http/booking.interceptor').then((m) => m.NoopInterceptorService),
  ),
  car: cachedAnswer(() => import('../../car/core/http/car.interceptor').then((m) => m.NoopInterceptorService)),
} satisfies PackageInterceptors;
