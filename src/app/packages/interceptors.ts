import { type PackageInterceptors } from '@api/http/http-chain';
import { cachedAnswer } from '@shared/timeouts';

/**
 * Loads a package's interceptor when it is first needed, and caches it: `import()` takes a moment even for a loaded
 * file, so a later request could overtake the first one.
 */
export const packageInterceptors = {
  booking: cachedAnswer(() =>
    import('../../booking/core/http/booking.interceptor').then((m) => m.NoopInterceptorService),
  ),
  car: cachedAnswer(() => import('../../car/core/http/car.interceptor').then((m) => m.NoopInterceptorService)),
} satisfies PackageInterceptors;
