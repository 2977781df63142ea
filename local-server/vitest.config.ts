import { join } from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  cacheDir: join(import.meta.dirname, '../node_modules/.vite'),
  resolve: {
    alias: ['api', 'models', 'shared'].map((folder) => ({
      find: `@${folder}`,
      replacement: join(import.meta.dirname, '../src', folder),
    })),
  },
  test: {
    root: import.meta.dirname,
    include: ['**/*.test.ts'],
    environment: 'node',
    globals: true,
    setupFiles: ['testing/setup.ts'],
    // The app's client needs a WebSocket, which Node.js 20 only has with this flag.
    execArgv: ['--experimental-websocket', '--no-warnings'],
    // Long enough for a busy machine: many tests start a server of their own.
    testTimeout: 30_000,
    hookTimeout: 60_000,
  },
});
