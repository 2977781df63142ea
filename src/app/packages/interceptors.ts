import { type PackageInterceptors } from '@api/http/http-chain';

/**
 * Each is fetched with the first request to its package's service, if not before. An `import()` takes a while even when
 * the file is there, and other requests would pass.
 */
export const packageInterceptors = {
  booking: once(() => import('../../booking/core/http/booking.interceptor').then((m) => m.NoopInterceptorService)),
  car: once(() => import('../../car/core/http/car.interceptor').then((m) => m.NoopInterceptorService)),
} satisfies PackageInterceptors;

/** What could not be had is asked for again. */
function once<T>(load: () => Promise<T>): () => Promise<T> {
  let loaded: Promise<T> | undefined;
  const forget = () => (loaded = undefined);
  return () => {
    if (!loaded) (loaded = load()).catch(forget);
    return loaded;
  };
}
