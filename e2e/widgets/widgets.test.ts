import { expect, test } from '../app';

test('every page of the gallery opens without a fault', async ({ page }) => {
  // It grows with the gallery.
  test.slow();
  await page.goto('/#/workshop');
  const rows = page.getByRole('main').getByRole('button');
  await expect(rows.first()).toBeVisible();
  for (const name of await rows.allInnerTexts()) {
    // The page before may still be on its way out.
    await page.getByRole('button', { name, exact: true }).first().click();
    await page.getByRole('button', { name: '返回', exact: true }).click();
    await expect(page.getByRole('heading', { name: '控件陈列' })).toBeVisible();
  }
});

test('choices, toasts and the loading overlay answer to taps', async ({ page }) => {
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

  await page.getByRole('button', { name: '等待 1 秒' }).click();
  const overlay = page.locator('cf-loading').getByRole('status');
  await expect(overlay).toBeVisible();
  await expect(page.getByRole('button', { name: '提示', exact: true }).click({ timeout: 300 })).rejects.toThrow();
  await expect(overlay).toBeHidden();
});
