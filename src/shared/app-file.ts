import { inTime, lost, patience } from './patience';
import { lastSent } from './work';

/** Nothing more is to be told: the user was asked whether to load the app anew, and would rather not yet. */
export class NotRenewed extends Error {
  constructor() {
    super('应用有新版本，更新后才能继续');
  }
}

/**
 * Loads the app anew, and leads to what was `wanted`. Fails when the user would rather not, and resolves where that has
 * been done just now: then it can't help.
 */
type Renewal = (wanted: unknown, isNewer: boolean) => Promise<void>;

let renew: Renewal | undefined;

/** For the start of an app whose files come from a web server. */
export function setRenewal(renewal: Renewal): void {
  renew = renewal;
}

/** Since when each file that has not come yet is waited for, by the function that loads it. */
const awaited = new WeakMap<object, number>();

/**
 * Fetches a part of the app that somebody waits for. Where its file is gone, because the web server has a newer version
 * by now, the app is loaded anew. The same happens when somebody asks again for a file that hangs: the browser has all
 * of them wait for its first request. Such a file is known by `load`, which has to be the same function each time.
 */
export async function appFile<T>(load: () => Promise<T>, wanted?: unknown): Promise<T> {
  try {
    const file = load();
    const since = awaited.get(load) ?? Date.now();
    awaited.set(load, since);
    const age = Date.now() - since;
    if (renew && age > patience / 2) {
      // On a line on which the server's page takes longer, the file may just be slow.
      const limit = AbortSignal.timeout(2000);
      const answer = hasNewerVersion(limit).then(
        // One that has failed since is asked for anew just now, and comes a little after the page.
        (isNewer) => new Promise<boolean>((resolve) => setTimeout(resolve, 2000, isNewer)),
      );
      const isNewer = await Promise.race([file.then(() => undefined), answer]).catch(() => {
        // Lost requests may hold all the browser's connections. Cut off, the file fails, and is had anew below: alone, or
        // with the whole app where the browser remembers the failure. But what somebody has ordered or saved is to get its
        // answer.
        if (limit.aborted && age > 2 * patience && Date.now() - lastSent > lost) stop();
        return undefined;
      });
      if (isNewer !== undefined) await renew(wanted, isNewer);
    }
    const part = await file;
    awaited.delete(load);
    return part;
  } catch (error) {
    // What else may fail on the way is no matter of files.
    if (!(error instanceof TypeError)) throw error;
    awaited.delete(load);
    const isNewer = renew && (await inTime(hasNewerVersion()).catch(() => undefined));
    // On a bad line a later try may succeed.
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

/** Fails when the web server doesn't say. Then its page is left in the browser's store, for when the app is loaded anew. */
async function hasNewerVersion(signal?: AbortSignal): Promise<boolean> {
  const page = await (await fetch(location.href, { cache: 'reload', signal })).text();
  const main = /\bsrc="(main\b[^"]*\.js)"/.exec(page);
  // Some proxy's page, or a gateway's.
  if (!main) throw new Error('The web server does not answer with the app');
  return !document.querySelector(`script[src="${main[1]}"]`);
}

/** Whether a file that could not be imported can be had: some browsers remember for good that it once could not. */
async function isThere(error: unknown): Promise<boolean> {
  const address = /https?:\S+\.js/.exec(String(error))?.[0];
  if (!address) return false;
  const file = await fetch(address).catch(() => undefined);
  return !!file?.ok && !!file.headers.get('Content-Type')?.includes('javascript');
}
