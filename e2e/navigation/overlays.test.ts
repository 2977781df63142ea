import { type Page } from '@playwright/test';
import { expect, test } from '../app';

test.use({ contextOptions: { reducedMotion: 'no-preference' } });

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
/** Both taps come before the screen can change. */
const doubleTap = (page: Page, name: string) =>
  button(page, name).evaluate((element: HTMLElement) => [element.click(), element.click()]);

test.beforeEach(({ page }) => page.goto('./#/workshop/trial/首页'));

test('a double tap opens one modal, and its result counts once', async ({ page }) => {
  await doubleTap(page, '全屏弹窗');
  await expect(page.getByText('全屏弹窗：已显示').last()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await button(page, '带结果关闭').click();
  await expect(page.getByText('全屏弹窗的结果：全屏弹窗选的')).toHaveCount(1);
});

test('a new root closes all modals without asking them, and readers get the pages back', async ({ page }) => {
  for (const name of ['全屏弹窗', '离开前询问的弹窗']) {
    await button(page, name).click();
    await expect(page.getByText(`${name}：已显示`).last()).toBeAttached();
  }
  await button(page, '离开时换掉全部的页').click();
  await expect(page.getByRole('banner').last()).toHaveText('离开时换掉全部的页');
  await button(page, '返回').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('banner')).toHaveText(['新的首页']);
});
