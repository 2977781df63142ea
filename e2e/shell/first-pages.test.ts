/*
 * Opens pages before and after the login, one test per path, and runs `lookOver` on each. The
 * tests wait for the start of a page by its content and leave the remaining taps to `walk`.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { button, leaveBy, openTab } from '../screen';

/** The pages that all users see: the tab, and then the buttons that lead there. */
const inside = [
  ['首页'],
  ['首页', '飞机'],
  ['首页', '住宿'],
  ['行程'],
  ['我的', '我的申请'],
  ['我的', '我的行程'],
  ['我的', '我的报销'],
  ['我的', '客户服务'],
  ['我的', '通知', '系统通知'],
  ['我的', '个人信息'],
  ['我的', '个人信息', '手机号'],
  ['我的', '个人信息', '邮箱'],
  ['我的', '个人信息', '修改密码'],
];

async function walk(page: Page, taps: string[]): Promise<void> {
  // A name may be any part of a label, and the last match in the document is tapped. Without
  // `taps`, the current page is checked.
  for (const name of taps) await leaveBy(button(page, new RegExp(name)).last());
  await expect(page.getByRole('status', { name: '加载中' })).toHaveCount(0);
  await lookOver(page);
}

for (const [tab, ...taps] of inside) {
  test(`${[tab, ...taps].join(' › ')} passes all checks of lookOver`, async ({ page, signIn }) => {
    await signIn('13800000002');
    await page.goto('./');
    await expect(page.getByRole('heading', { name: /云岭/ })).toBeVisible();
    await openTab(page, tab);
    // The absence of a loading indicator also holds before loading begins, so these tabs are
    // awaited by their content.
    if (tab === '行程') await expect(page.getByText(/事由/).first()).toBeVisible();
    if (tab === '我的') await expect(page.getByRole('heading', { name: '林晓舟' })).toBeVisible();
    await walk(page, taps);
  });
}

for (const taps of [[], ['忘记密码'], ['企业注册']]) {
  test(`${['登录', ...taps].join(' › ')} passes all checks of lookOver`, async ({ page }) => {
    await page.goto('./');
    await expect(page.getByText('欢迎来到澄帆')).toBeVisible();
    await walk(page, taps);
  });
}
