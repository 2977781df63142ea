import { type Page } from '@playwright/test';

/**
 * After a back press that closed no page, the app first has to restore its entry in the browser's history. Without the
 * entry, the next press would leave the app.
 */
export async function pressBrowserBack(page: Page): Promise<void> {
  await page.waitForFunction(() => history.state?.entry > 0);
  await page.evaluate(() => history.back());
}
