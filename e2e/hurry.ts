/**
 * Runs inside the page: its long waits pass five times as fast, and keep their order. Its dates stay those of the
 * servers, so that what is asked anew after a wait may find the former question still open for a while.
 */
export function hurry(): void {
  const quick = (milliseconds = 0) => (milliseconds > 200 ? 200 + (milliseconds - 200) / 5 : milliseconds);
  for (const name of ['setTimeout', 'setInterval'] as const) {
    const start = window[name] as (run: () => void, time?: number, ...rest: unknown[]) => number;
    window[name] = ((run: () => void, time?: number, ...rest: unknown[]) => start(run, quick(time), ...rest)) as never;
  }
  const { prototype } = XMLHttpRequest;
  const limit = Object.getOwnPropertyDescriptor(prototype, 'timeout')!;
  const set = function (this: XMLHttpRequest, time: number) {
    limit.set!.call(this, quick(time));
  };
  Object.defineProperty(prototype, 'timeout', { ...limit, set });
  const { timeout } = AbortSignal;
  AbortSignal.timeout = (time) => timeout.call(AbortSignal, quick(time));
}
