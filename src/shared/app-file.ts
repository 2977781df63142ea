import { withTimeout, requestTimeout, answerTimeout } from './timeouts';
import { lastSent } from './work';

/** Thrown if the user refuses to reload the app. Don't show this error, because the user already knows the reason. */
export class NotRenewed extends Error {
  constructor() {
    super('应用有新版本，更新后才能继续');
  }
}

/**
 * Reloads the app, then opens the page `wanted`. Rejects if the user refuses. May resolve without a reload, for example
 * if the app was reloaded a moment ago, because another reload would not help.
 */
type Renewal = (wanted: unknown, isNewer: boolean) => Promise<void>;

let renew: Renewal | undefined;

/** Sets the function that reloads the app. An installed app needs none, because its files are on the phone. */
export function setRenewal(renewal: Renewal): void {
  renew = renewal;
}

/** For each file that hasn't arrived: the function that loads the file, and the time of its first call. */
const awaited = new WeakMap<object, number>();

/**
 * Loads a JavaScript file of the app that the user is waiting for. Reloads the app in three cases:
 * - The web server has deleted the file, because there is a newer version of the app.
 * - The file hasn't arrived, and the user tries again. Without a reload, the browser would send no new request.
 * - The import fails again although the web server has the file.
 *
 * `load` identifies the file, so pass the same function each time.
 */
export async function appFile<T>(load: () => Promise<T>, wanted?: unknown): Promise<T> {
  try {
    const file = load();
    const since = awaited.get(load) ?? Date.now();
    awaited.set(load, since);
    const age = Date.now() - since;
    if (renew && age > answerTimeout / 2) {
      // `hasNewerVersion` loads the app's start page. If this takes more than two seconds, the connection is slow, and
      // the requested file may still arrive, so don't reload the app.
      const limit = AbortSignal.timeout(2000);
      const answer = hasNewerVersion(limit).then(
        // If the first request for the file has failed, `load()` has just sent another one. Give this request two more
        // seconds.
        (isNewer) => new Promise<boolean>((resolve) => setTimeout(resolve, 2000, isNewer)),
      );
      const isNewer = await Promise.race([file.then(() => undefined), answer]).catch(() => {
        // `stop()` aborts all unanswered requests, because they may block the browser's connections. Don't call
        // `stop()` within a minute after an order or another change, whose answer may still arrive.
        if (limit.aborted && age > 2 * answerTimeout && Date.now() - lastSent > requestTimeout) stop();
        return undefined;
      });
      if (isNewer !== undefined) await renew(wanted, isNewer);
    }
    const part = await file;
    awaited.delete(load);
    return part;
  } catch (error) {
    // If the file is missing, the error is a TypeError.
    if (!(error instanceof TypeError)) throw error;
    awaited.delete(load);
    const isNewer = renew && (await withTimeout(hasNewerVersion()).catch(() => undefined));
    // If the web server didn't answer, `isNewer` is undefined, and a reload would fail too.
    if (!renew || isNewer === undefined) throw error;
    if (!isNewer) {
      try {
        return await load();
      } catch (again) {
        if (!(await isThere(again))) throw again;
      }
    }
    await renew(wanted, isNewer);
    throw error;
  }
}

/** Rejects if the web server doesn't answer. Also puts the start page into the browser's cache, for the next reload. */
async function hasNewerVersion(signal?: AbortSignal): Promise<boolean> {
  const page = await (await fetch(location.href, { cache: 'reload', signal })).text();
  const main = /\bsrc="(main\b[^"]*\.js)"/.exec(page);
  // Without this script, the page comes from a proxy or gateway.
  if (!main) throw new Error('The web server does not answer with the app');
  return !document.querySelector(`script[src="${main[1]}"]`);
}

/**
 * Whether the web server has the file whose import failed. If so, only a reload of the app helps, because some browsers
 * never repeat a failed import.
 */
async function isThere(error: unknown): Promise<boolean> {
  const address = /https?:\S+\.js/.exec(String(error))?.[0];
  if (!address) return false;
  const file = await fetch(address).catch(() => undefined);
  return !!file?.ok && !!file.headers.get('Content-Type')?.includes('javascript');
}
