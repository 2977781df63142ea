/*
 * Runs the same steps on two pages that have a drop-down: each of three ways back must close the
 * open panel and keep the page, and only a later back press leaves it.
 */
import { expect, test } from '../app';
import { applicant } from '../approval/screen';
import { FakeShell } from '../fake-shell';
import { openList } from '../hotel/hotels';
import { back, button } from '../screen';
import { pressBrowserBack } from './browser-back';

test('every back button first closes the open drop-down, and then leaves the page', async ({ page, signIn }) => {
  const phone = await FakeShell.install(page);
  const waysBack = [() => phone.pressBack(), () => pressBrowserBack(page), () => button(page, '返回').click()];
  const panel = page.locator('drop-down');
  const openTrips = async () => {
    await signIn(applicant);
    await page.goto('./#/trip/trip-list/1');
  };
  for (const [open, opener] of [
    [openTrips, page.locator('.cf-title-menu')],
    [() => openList(page, signIn), button(page, '筛选')],
  ] as const) {
    await open();
    // The opener is tapped anew in each round, so every way back starts with an open panel above
    // the same page.
    for (const goBack of waysBack) {
      await opener.click();
      await expect(panel).toBeVisible();
      await goBack();
      await expect(panel).toHaveCount(0);
      await expect(opener).toBeVisible();
    }
    await back(page);
    await expect(opener).toBeHidden();
  }
});
