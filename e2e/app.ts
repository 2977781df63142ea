import { setTimeout as wait } from 'node:timers/promises';
import { expect, test as base } from '@playwright/test';
import { type Call, type Rule, isCallOf } from '../local-server/core/control';
import { chinaTime } from '../local-server/core/samples';
import { type LocalServer, startServer } from '../local-server/server';
import { watchTexts } from './look-over';
import { noteToasts } from './screen';
import { lag, slowDown } from './slow-motion';
import { storedLogin } from './stored-login';

export { expect };

export interface Control {
  /** Makes the server delay, refuse or drop certain calls. The local server's README lists the options. */
  rules(rules: Rule[]): Promise<void>;
  /** Continues the calls that a rule with `hold` has stopped. */
  release(): Promise<void>;
  /** Names look like "auth.login", "POST /upload" or "model.call staff.score2Coin". */
  calls(name: string): Promise<Call[]>;
  /** Restores the sample data and ends all logins. */
  reset(): Promise<void>;
  /** The app then connects again by itself. */
  disconnect(): Promise<void>;
}

export async function sentTo(control: Control, operation: string): Promise<unknown[]> {
  return (await control.calls(operation)).map((call) => call.arguments?.[0]);
}

/** Stores the login of a sample user. The test then opens the app. */
export type SignIn = (mobile: string) => Promise<void>;

/** Sample data depends on the date, so a test that could run past midnight starts after midnight. */
async function letMidnightPass(longestTest: number): Promise<void> {
  const left = chinaTime(1).getTime() - Date.now();
  if (left < longestTest) await wait(left + 1000);
}

/** Phones draw frames all the time. The test browser doesn't, and then delays files that the app imports. */
const keepDrawing = () => setInterval(() => requestAnimationFrame(() => {}), 100);

/** Each test starts with the original sample data, on a server that no other test uses at the same time. */
export const test = base.extend<{ control: Control; faults: string[]; signIn: SignIn }, { server: LocalServer }>({
  server: [
    async ({}, use) => {
      const server = await startServer({ workshop: true, lag, fileLag: lag });
      await use(server);
      await server.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ server }, use) => use(server.url),
  control: [
    async ({ server }, use, { timeout }) => {
      const post = async (name: string, body: unknown) => {
        const headers = { 'Content-Type': 'application/json' };
        await fetch(`${server.url}_control/${name}`, { method: 'POST', headers, body: JSON.stringify(body) });
      };
      await letMidnightPass(timeout);
      await post('reset', {});
      await use({
        rules: (rules) => post('rules', rules),
        release: () => post('release', {}),
        async calls(name) {
          const calls = (await (await fetch(`${server.url}_control/calls`)).json()) as Call[];
          return calls.filter((call) => isCallOf(name, call));
        },
        disconnect: () => post('disconnect', {}),
        reset: () => post('reset', {}),
      });
    },
    { auto: true, timeout: 360_000 },
  ],
  signIn: ({ page, server }, use) =>
    use(async (mobile) => {
      // `config.json` gives access to the app's `localStorage` without starting the app.
      await page.goto('./config.json');
      await page.evaluate((items) => Object.assign(localStorage, items), storedLogin(server, mobile));
    }),
  /**
   * Uncaught errors and broken texts make the test fail. A test that causes an error on purpose removes it from this
   * list.
   */
  faults: [
    async ({ page }, use) => {
      const faults: string[] = [];
      page.on('pageerror', (error) => faults.push(error.message));
      page.on('console', (line) => line.text().startsWith('ERROR') && faults.push(line.text()));
      await page.addInitScript(watchTexts);
      await page.addInitScript(noteToasts);
      await page.context().addInitScript(keepDrawing);
      if (lag) await page.addInitScript(slowDown, lag);
      await use(faults);
      // The app may still be loading files for later pages. Errors of these requests don't matter.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      expect(faults, 'uncaught errors').toEqual([]);
    },
    { auto: true },
  ],
});
