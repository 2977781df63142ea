import { expect, test } from '../app';
import { button, doubleTap } from '../screen';

test.use({ contextOptions: { reducedMotion: 'no-preference' } });

test.beforeEach(({ page }) => page.goto('./#/workshop/trial/首页'));

test('a double tap opens one modal, and its result counts once', async ({ page }) => {
  await doubleTap(button(page, '全屏弹窗'));
  await expect(page.getByText('全屏弹窗：已显示').last()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await button(page, '带结果关闭').last().click();
  await expect(page.getByText('全屏弹窗的结果：全屏弹窗选的')).toHaveCount(1);
});

test('of two modals that are tapped one after the other, the last one opens', async ({ page }) => {
  const tapBoth = (names: string[]) => {
    const find = (name: string) => [...document.querySelectorAll('button')].find((each) => each.innerText === name);
    for (const name of names) find(name)!.click();
  };
  await button(page, '全屏弹窗').click({ trial: true });
  await page.evaluate(tapBoth, ['全屏弹窗', '离开前询问的弹窗']);
  await expect(page.getByText('离开前询问的弹窗：已显示').last()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

test('a new root closes all modals without asking them, and readers get the pages back', async ({ page }) => {
  for (const name of ['全屏弹窗', '离开前询问的弹窗', '离开时换掉全部的弹窗']) {
    await button(page, name).last().click();
    await expect(page.getByText(`${name}：已显示`).last()).toBeAttached();
  }
  await button(page, '返回').last().click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('banner')).toHaveText(['新的首页']);
});
