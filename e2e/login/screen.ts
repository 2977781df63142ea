import { type Page } from '@playwright/test';
import { type LocalServer } from '../../local-server/server';
import { type Control, expect } from '../app';
import { lookOver } from '../look-over';
import { answer, button, leaveBy, openTab, shown } from '../screen';

/** Other login pages may be open below the current one, so only find the visible field. */
export const userName = (page: Page) => page.getByPlaceholder('请输入手机号或邮箱').filter({ visible: true });
export const password = (page: Page) => page.getByPlaceholder('请输入6~20位密码').filter({ visible: true });
export const stored = (page: Page, key: string) =>
  page.evaluate((key) => localStorage.getItem(key) ?? sessionStorage.getItem(key), key);

export async function login(page: Page, mobile: string, pwd = 'abc123'): Promise<void> {
  await expect(userName(page)).toBeVisible();
  // An overlay that is still closing would take the focus away from the fields.
  await expect(shown(page, '.page-cover, ion-alert, ion-modal')).toHaveCount(0);
  await userName(page).fill(mobile);
  await password(page).fill(pwd);
  await password(page).press('Enter');
}

/**
 * Waits until the app has loaded this person's staff record. The app may reload meanwhile, because another tab has
 * changed the user.
 */
export async function expectInside(page: Page, mobile: string): Promise<void> {
  await expect(userName(page)).toBeHidden();
  const isKnown = (mobile: string) => !!sessionStorage.getItem('cur_staff')?.includes(mobile);
  await page.waitForFunction(isKnown, mobile, { polling: 100 });
}

export async function openProfile(page: Page): Promise<void> {
  await openTab(page, '我的');
  await leaveBy(button(page, '个人信息'));
}

/** Call this on a page with the tab bar. */
export async function logOut(page: Page): Promise<void> {
  await openProfile(page);
  await page.getByRole('button', { name: '退出登录' }).click();
}

/** Logs in an invited person, who must replace the initial password. */
export async function loginAsNewcomer(page: Page, mobile: string): Promise<void> {
  const own = 'first123';
  await login(page, mobile);
  await expect(page.getByText('第一次登录系统请修改初始密码')).toBeVisible();
  await lookOver(page);
  await page.getByPlaceholder('请输入6-20位字母或数字').fill(own);
  await page.getByPlaceholder('再输入一遍').fill(own);
  await page.getByRole('button', { name: '获取验证码' }).click();
  await expect(page.getByRole('button', { name: /^\d+s$/ })).toBeDisabled();
  await page.getByPlaceholder('请输入验证码').fill('123456');
  await page.getByRole('button', { name: '确认修改' }).click();
  await answer(page, '重新登录');
  await expect(page.getByText('第一次登录系统请修改初始密码')).toHaveCount(0);

  await expect(userName(page)).toHaveValue(mobile);
  await expect(button(page, '登录')).toBeEnabled();
  await login(page, mobile, own);
  await expectInside(page, mobile);
}

/** Call this on a page with the tab bar. */
export async function handOverTo(page: Page, mobile: string, pwd?: string): Promise<void> {
  await logOut(page);
  await login(page, mobile, pwd);
  await expectInside(page, mobile);
}

export async function loseLogin(control: Control): Promise<void> {
  await control.reset();
  await control.disconnect();
}

/** Simulates the DingTalk app, which gives the page a new login code each time. */
export async function inDingTalk(page: Page, server: LocalServer, mobile: string): Promise<void> {
  const userAgent = 'Mozilla/5.0 (Linux; Android 14) Mobile DingTalk/7.6';
  await page.addInitScript(`Object.defineProperty(navigator, 'userAgent', { value: '${userAgent}' })`);
  await page.exposeFunction('newCode', () => server.platformCode('dingTalk', mobile));
  const script = `dd = { runtime: { permission: { requestAuthCode: async ({ corpId, onSuccess }) =>
    onSuccess({ code: corpId && (await newCode()) }) } } }`;
  await page.route('https://g.alicdn.com/**', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: script }),
  );
}
