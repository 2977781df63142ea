import { defineConfig, devices } from '@playwright/test';
import { findChromium } from '../scripts/chromium.mjs';

/** Browser tests: the production build on a phone's screen, against the local server. */
export default defineConfig({
  testMatch: '**/*.test.ts',
  outputDir: '../test-results/e2e',
  fullyParallel: true,
  workers: process.env['TEST_WORKERS'] ? Number(process.env['TEST_WORKERS']) : '75%',
  reporter: 'list',
  // Room for the longest walk on a busy machine. A control that never comes ends its test long before.
  timeout: 300_000,
  expect: { timeout: 10_000, toPass: { timeout: 30_000 } },
  use: {
    ...devices['Pixel 5'],
    viewport: { width: 390, height: 844 },
    // Without a graphics card, painting a phone's many pixels takes much of a test's time.
    deviceScaleFactor: 1,
    actionTimeout: 15_000,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    // Pages and overlays come without transitions. The tests of navigation ask for them.
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
});
