import { defineConfig } from 'vitest/config';

/** For the unit tests, which `ng test` runs. */
export default defineConfig({
  test: {
    // Each test file loads the app's modules anew. The app has a single connection, session and set of record stores,
    // so test files that shared them would influence each other.
    isolate: true,
    // Threads start faster than processes.
    pool: 'threads',
    // Long enough for a busy machine.
    testTimeout: 30_000,
    hookTimeout: 60_000,
  },
});
