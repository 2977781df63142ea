/*
 * Checks when `appFile` loads a file again, reloads the app or aborts hanging requests. A fake
 * loader, a stubbed `fetch` and the function given to `setRenewal` take the place of the import,
 * the web server and the reload. The app's version is read from the script in `document.head`, so
 * each test first puts `main-A.js` there. The renewal function outlives a test, so each test sets
 * its own.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { appFile, setRenewal } from './app-file';
import { FirstUse } from './first-use';
import { requestTimeout, answerTimeout } from './timeouts';
import { failIfGivenUp } from './work';

const address = 'https://example.com/chunk-A.js';
const current = '<script src="main-A.js" type="module"></script>';
const newer = '<script src="main-B.js" type="module"></script>';
/**
 * `isThere` accepts a file only with a JavaScript content type.
 */
const script = { headers: { 'Content-Type': 'text/javascript' } };

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

// `tries` has one entry for each expected call of the loader, 0 for a failure. With [0, 1], the
// second call returns 'part' and nothing is reloaded.
test.each([
  ['a bad connection', { page: undefined, tries: [0] }, '-', false],
  ['a connection that works again', { page: current, tries: [0, 1] }, 'part', false],
  ['a proxy that answers with its own page', { page: '<script src="login.js"></script>', tries: [0] }, '-', false],
  ['a file that is missing in the same version', { page: current, tries: [0, 0] }, '-', false],
  ['a browser that never repeats a failed import', { page: current, tries: [0, 0], file: true }, '-', true],
  ['a newer version', { page: newer, tries: [0] }, '-', true],
])('%s', async (_, { page, tries, file }: { page?: string; tries: number[]; file?: boolean }, result, isRenewed) => {
  document.head.innerHTML = current;
  const answerTo = (url: string) => (url === address ? file && new Response('', script) : page && new Response(page));
  vi.stubGlobal('fetch', async (url: string) => answerTo(url) || Promise.reject(new TypeError('Failed to fetch')));
  const renew = vi.fn(async () => {});
  setRenewal(renew);
  const load = vi.fn(async () => {
    // It must be a TypeError, because `appFile` rethrows other errors at once, and `isThere` takes
    // the address from its text.
    if (!tries[load.mock.calls.length - 1]) throw new TypeError(`Could not import ${address}`);
    return 'part';
  });
  // Rows with a reload also give '-': this renewal resolves without reloading, and `appFile` then
  // throws the import's error.
  expect(await appFile(load).catch(() => '-')).toBe(result);
  expect([load.mock.calls.length, renew.mock.calls.length]).toEqual([tries.length, Number(isRenewed)]);
});

test.each([
  ['hang', false],
  ['arrive soon after all', true],
])('a second try for files that %s reloads the app only if that helps', async (_, comes) => {
  vi.useFakeTimers();
  document.head.innerHTML = current;
  const renew = vi.fn(async () => {});
  setRenewal(renew);
  let arrive = () => {};
  const booking = new (class extends FirstUse {})();
  booking.onFirstUse(() => new Promise((resolve) => (arrive = resolve)));
  vi.stubGlobal('fetch', async () => {
    // The start page is requested only in the second try. The file then arrives after one second,
    // within the two that `appFile` still waits.
    if (comes) setTimeout(() => arrive(), 1000);
    return new Response(current);
  });
  // Attached before the clock moves, so the rejection finds a handler.
  const inVain = expect(booking.ready()).rejects.toThrow('连接超时');
  await vi.advanceTimersByTimeAsync(answerTimeout);
  await inVain;
  expect(renew).not.toHaveBeenCalled();

  const again = booking.ready().then(
    () => true,
    () => false,
  );
  await vi.advanceTimersByTimeAsync(answerTimeout);
  expect([await again, renew.mock.calls.length]).toEqual([comes, Number(!comes)]);
});

test('when all requests hang, they are aborted and the file is loaded again, but not while a change may still be answered', async () => {
  vi.useFakeTimers();
  document.head.innerHTML = current;
  setRenewal(async () => {});
  const line = new AbortController();
  vi.stubGlobal('stop', () => line.abort());
  // The real `AbortSignal.timeout` doesn't follow the faked clock, but `setTimeout` does.
  vi.spyOn(AbortSignal, 'timeout').mockImplementation((time) => {
    const limit = new AbortController();
    setTimeout(() => limit.abort(), time);
    return limit.signal;
  });
  const ask = <T>(answer: T, limit?: AbortSignal | null) =>
    new Promise<T>((resolve, reject) => {
      // Once `stop()` has freed the connection, new requests are answered at once.
      if (line.signal.aborted) return resolve(answer);
      for (const end of [line.signal, limit])
        end?.addEventListener('abort', () => reject(new TypeError('Load failed')));
    });
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit = {}) => ask(new Response(current), signal));
  const load = () => ask('part');
  const parts = [appFile(load)];
  const tapAfter = async (time: number) => {
    await vi.advanceTimersByTimeAsync(time);
    parts.push(appFile(load));
    // Outlasts the two-second limit for the start page, so `appFile` has decided before the test
    // goes on.
    await vi.advanceTimersByTimeAsync(3000);
  };
  await tapAfter(answerTimeout);
  failIfGivenUp();
  await tapAfter(answerTimeout);
  // The file is now overdue enough for `stop()`, but the change just before this tap holds it back
  // until `requestTimeout` has passed.
  expect(line.signal.aborted).toBe(false);
  await tapAfter(requestTimeout);
  expect(await Promise.all(parts)).toEqual(['part', 'part', 'part', 'part']);
});
