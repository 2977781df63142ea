import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { back, button, expectToast, leaveBy } from '../screen';
import { openTrip, trips } from '../trip-detail/screen';

test('every page of the workshop opens without an error', async ({ page }) => {
  await page.goto('/#/workshop');
  const rows = page.getByRole('main').getByRole('button');
  await expect(rows.first()).toBeVisible();
  for (const name of await rows.allInnerTexts()) {
    await leaveBy(button(page, name));
    await lookOver(page);
    await back(page);
  }
});

test('checkboxes, toasts and the loading overlay react to taps', async ({ page }) => {
  await page.clock.install();
  await page.goto('/#/workshop/WidgetsPage');

  await page.getByRole('checkbox', { name: '全选' }).click();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(4);
  await page.getByRole('checkbox', { name: '李雨桐' }).click();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(2);

  await page.getByRole('button', { name: '排序 默认' }).click();
  await page.getByRole('radio', { name: '最早出发' }).click();
  await expect(page.getByRole('button', { name: '排序 最早出发' })).toBeVisible();

  await page.getByRole('button', { name: '失败提示' }).click();
  await expectToast(page, '切换失败，请重试');
  await expect(page.getByText('切换失败，请重试')).toBeHidden();

  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
  await page.getByRole('button', { name: '等待 1 秒' }).click();
  await page.clock.runFor(500);
  const overlay = page.locator('.page-cover');
  await expect(overlay).toBeVisible();
  // The page ignores taps while the overlay is open, so no toast appears.
  await button(page, '提示').click();
  await expect(page.locator('ion-toast')).toHaveCount(0);
  await page.clock.resume();
  await expect(overlay).toBeHidden();
});

test('the button to call customer service never covers the text of cards', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await openTrip(page, signIn, trips.twoCities);
  const { x } = (await page.getByRole('link', { name: '联系客服' }).boundingBox())!;
  const texts = page.locator('ion-content .cf-amount, ion-content .cf-button').filter({ visible: true });
  const ends = await texts.evaluateAll((all) => all.map((each) => each.getBoundingClientRect().right));
  expect(Math.max(...ends)).toBeLessThanOrEqual(x);
});
