import { type Page } from '@playwright/test';
import { expect } from '../app';

/** Other login pages may lie below the one on screen. */
export const userName = (page: Page) => page.getByPlaceholder('请输入手机号或邮箱').filter({ visible: true });
export const password = (page: Page) => page.getByPlaceholder('请输入6~20位密码').filter({ visible: true });
export const stored = (page: Page, key: string) =>
  page.evaluate((key) => localStorage.getItem(key) ?? sessionStorage.getItem(key), key);

export async function login(page: Page, mobile: string, pwd = 'abc123'): Promise<void> {
  await userName(page).fill(mobile);
  await password(page).fill(pwd);
  await password(page).press('Enter');
}

/** The person is in the app, and the app knows who it is. */
export async function expectInside(page: Page, mobile: string): Promise<void> {
  await expect(userName(page)).toBeHidden();
  await expect.poll(() => stored(page, 'cur_staff')).toContain(mobile);
}

export async function openProfile(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '个人信息', exact: true }).click();
}

/** From the tabs: one person leaves the app, and the next signs in. */
export async function handOverTo(page: Page, mobile: string): Promise<void> {
  await openProfile(page);
  await page.getByRole('button', { name: '退出登录' }).click();
  await login(page, mobile);
  await expectInside(page, mobile);
}
