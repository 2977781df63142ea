import { type Page } from '@playwright/test';

/** After a press that led nowhere the app wins its entry in the history back; a press before that would leave it. */
export async function pressBrowserBack(page: Page): Promise<void> {
  await page.waitForFunction(() => history.state?.entry > 0);
  await page.evaluate(() => history.back());
}
