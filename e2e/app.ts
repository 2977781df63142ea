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

/** The controls of the local server. */
export interface Control {
  /** What the server does with certain calls instead of answering them; see its README. */
  rules(rules: Rule[]): Promise<void>;
  /** Lets the calls go on that a rule with `hold` keeps waiting. */
  release(): Promise<void>;
  /** The calls of that name which arrived in this test, in order: "auth.login", "POST /upload", "model.call staff.score2Coin". */
  calls(name: string): Promise<Call[]>;
  /** Sample data as at the start; all logins are gone. */
  reset(): Promise<void>;
  /** Cuts the app's connection; it makes a new one by itself. */
  disconnect(): Promise<void>;
}

/** What the calls of a remote operation were given first. */
export async function sentTo(control: Control, operation: string): Promise<unknown[]> {
  return (await control.calls(operation)).map((call) => call.arguments?.[0]);
}

/** Signs a sample person in, as if they had done so at an earlier visit. Call it before the app is opened. */
export type SignIn = (mobile: string) => Promise<void>;

/** The samples are dated from today, so no test begins on one day and ends on the next. */
async function letMidnightPass(longestTest: number): Promise<void> {
  const left = chinaTime(1).getTime() - Date.now();
  if (left < longestTest) await wait(left + 1000);
}

/**
 * A screen on which nothing moves draws no frames here, and without frames the browser holds back what is imported. A
 * phone draws all the time.
 */
const keepDrawing = () => setInterval(() => requestAnimationFrame(() => {}), 100);

/** A test of the app in a browser. It finds the sample data as at the start, and nobody else on its server. */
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
      // Storage belongs to a page of the app's address; this one starts no app.
      await page.goto('./config.json');
      await page.evaluate((items) => Object.assign(localStorage, items), storedLogin(server, mobile));
    }),
  /** Errors that the app left uncaught, and broken texts. None may remain; a test that provokes one takes it off the list. */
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
      // The app may still be fetching the files of its next pages.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      expect(faults, 'uncaught errors').toEqual([]);
    },
    { auto: true },
  ],
});
