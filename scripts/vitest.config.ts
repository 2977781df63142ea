import { defineConfig } from 'vitest/config';

/** For the unit tests, which `ng test` runs. */
export default defineConfig({
  test: {
    // The connection, the session and the record stores are one for the whole app. Files that shared them would pass
    // or fail by the order in which a machine happens to run them.
    isolate: true,
    // A thread starts with less work than a process.
    pool: 'threads',
    // Room for a busy machine.
    testTimeout: 30_000,
    hookTimeout: 60_000,
  },
});
