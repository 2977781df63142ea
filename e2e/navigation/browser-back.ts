import { type Page } from '@playwright/test';

/**
 * Presses the browser's back button. If the last press closed no page, the app first has to restore its entry in the
 * browser's history. Without this entry, the press would leave the app, so wait for it.
 */
export async function pressBrowserBack(page: Page): Promise<void> {
  await page.waitForFunction(() => history.state?.entry > 0);
  await page.evaluate(() => history.back());
}
