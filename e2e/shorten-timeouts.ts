/**
 * Runs inside the page. Long timers run five times as fast, in the same sequence. `Date` doesn't change, because it
 * must match the servers' time, so waits that the app measures with `Date` keep their length.
 */
export function shortenTimeouts(): void {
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
