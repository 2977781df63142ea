import { type Page } from '@playwright/test';

/**
 * Waits first: if the last press has not closed a page, the app has to restore its entry in the browser's history.
 * Until then, another press would leave the app.
 */
export async function pressBrowserBack(page: Page): Promise<void> {
  await page.waitForFunction(() => history.state?.entry > 0);
  await page.evaluate(() => history.back());
}
