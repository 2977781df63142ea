/** Runs inside the page: its long waits and the age of its things pass five times as fast, and keep their order. */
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
  const opened = Date.now();
  Date.now = () => opened + Math.round(5 * performance.now());
}
