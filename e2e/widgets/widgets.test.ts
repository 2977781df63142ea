import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { back, button, leaveBy } from '../screen';

test('every page of the gallery opens without a fault', async ({ page }) => {
  // It grows with the gallery.
  test.slow();
  await page.goto('/#/workshop');
  const rows = page.getByRole('main').getByRole('button');
  await expect(rows.first()).toBeVisible();
  for (const name of await rows.allInnerTexts()) {
    await leaveBy(button(page, name));
    await lookOver(page);
    await back(page);
  }
});

test('choices, toasts and the loading overlay answer to taps', async ({ page }) => {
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
  await expect(page.getByText('切换失败，请重试')).toBeVisible();
  await expect(page.getByText('切换失败，请重试')).toBeHidden();

  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
  await page.getByRole('button', { name: '等待 1 秒' }).click();
  await page.clock.runFor(500);
  const overlay = page.locator('.page-cover');
  await expect(overlay).toBeVisible();
  // The page refuses the tap, so no message comes.
  await button(page, '提示').click();
  await expect(page.locator('ion-toast')).toHaveCount(0);
  await page.clock.resume();
  await expect(overlay).toBeHidden();
});

test('the end of a page can be scrolled clear of the call button', async ({ page }) => {
  await page.goto('/#/workshop/WidgetsPage');
  const last = page.locator('[data-page=WidgetsPage] .cf-card').last();
  const call = page.getByRole('link', { name: '联系客服' });
  const room = async () => {
    await last.evaluate((element) =>
      element.closest('ion-content')!.shadowRoot!.querySelector('.inner-scroll')!.scrollTo(0, 1e6),
    );
    const { y, height } = (await last.boundingBox())!;
    return (await call.boundingBox())!.y - (y + height);
  };
  await expect.poll(room).toBeGreaterThanOrEqual(0);
});
