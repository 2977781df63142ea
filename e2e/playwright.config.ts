import { defineConfig, devices } from '@playwright/test';
import { findChromium } from '../scripts/chromium.mjs';

/** Tests the production build on a phone's screen, against the local server. */
export default defineConfig({
  testMatch: '**/*.test.ts',
  outputDir: '../test-results/e2e',
  fullyParallel: true,
  workers: process.env['TEST_WORKERS'] ? Number(process.env['TEST_WORKERS']) : '75%',
  reporter: 'list',
  // Enough for the longest test on a busy machine. A missing control makes a test fail much earlier.
  timeout: 300_000,
  expect: { timeout: 10_000, toPass: { timeout: 30_000 } },
  use: {
    ...devices['Pixel 5'],
    viewport: { width: 390, height: 844 },
    // Without a graphics card, a phone's real resolution would slow down the tests.
    deviceScaleFactor: 1,
    actionTimeout: 15_000,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    // Turns off transitions. The navigation tests turn them on again.
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
});
