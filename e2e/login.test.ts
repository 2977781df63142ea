import { type Page } from '@playwright/test';
import { expect, test } from './app';

const traveller = '13800000002';

async function login(page: Page, userName: string, password = 'abc123') {
  await page.getByPlaceholder('请输入手机号或邮箱').fill(userName);
  await page.getByPlaceholder('请输入6~20位密码').fill(password);
  await page.getByRole('button', { name: '登录' }).click();
}

const home = (page: Page) => page.getByRole('tab', { name: '首页' });
const stored = (page: Page, key: string) =>
  page.evaluate((key) => localStorage.getItem(key) ?? sessionStorage.getItem(key), key);

test.describe('with the password', () => {
  for (const mobile of ['13800000001', traveller, '13800000003', '13800000005']) {
    test(`${mobile} gets in and stays in`, async ({ page }) => {
      await page.goto('./');
      await login(page, ` ${mobile} `);
      await expect(home(page)).toBeVisible();
      await expect(page.getByPlaceholder('请输入手机号或邮箱')).toBeHidden();
      await expect.poll(() => stored(page, 'cur_staff')).toContain(mobile);
      expect(await stored(page, 'last_login_user')).toBe(`"${mobile}"`);
      await page.reload();
      await expect(home(page)).toBeVisible();
      await expect.poll(() => stored(page, 'cur_staff')).toContain(mobile);
    });
  }
});
