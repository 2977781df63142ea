import { test as base } from '@playwright/test';
import { type LocalServer, startServer } from '../local-server/server';

export { expect } from '@playwright/test';

/** A test of the app in a browser. Tests that run side by side have a server each. */
export const test = base.extend<object, { server: LocalServer }>({
  server: [
    async ({}, use) => {
      const server = await startServer({ workshop: true });
      await use(server);
      await server.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ server }, use) => use(server.url),
});
