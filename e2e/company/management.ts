/*
 * Shared steps for the tests of company management. `manage` signs in, loads the app and taps down
 * a path of rows, so that a test starts on the page it is about; the other helpers act on the page
 * that is already open.
 */
import { type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';
import { answer, button, leaveBy, openTab, row, shownText } from '../screen';

export const owner = '13800000001';
export const administrator = '13900000001';

/**
 * One after the other, because each row is on the page that the previous one opened.
 */
export async function follow(page: Page, ...path: string[]): Promise<void> {
  for (const start of path) await leaveBy(row(page, start));
}

/**
 * Waits until this number of modals and loading overlays is open. A closing modal still has the keyboard focus, and the
 * page below may ignore taps.
 */
export const expectModals = (page: Page, count: number) =>
  expect(page.locator('ion-modal, .page-cover')).toHaveCount(count);

export async function openManagement(page: Page, path: string[]): Promise<void> {
  await openTab(page, '我的');
  await leaveBy(button(page, '企业管理'));
  await follow(page, ...path);
}

/**
 * An empty path stops at the management page itself.
 */
export async function manage(page: Page, signIn: SignIn, path: string[], mobile = owner): Promise<void> {
  await signIn(mobile);
  await page.goto('./');
  await openManagement(page, path);
}

export async function enter(page: Page, name: string, mobile: string): Promise<void> {
  await page.getByLabel('姓名').fill(name);
  await page.getByLabel('手机号').fill(mobile);
}

export const approvalSwitch = (page: Page) => page.getByRole('switch', { name: '系统内置审批' });

/**
 * Returns once the switch is no longer busy, whichever reply was given.
 */
export async function flipApproval(page: Page, title: string, reply: string): Promise<void> {
  await approvalSwitch(page).click();
  await expect(shownText(page, title).first()).toBeVisible();
  await answer(page, reply);
  await expect(approvalSwitch(page)).toHaveAttribute('aria-busy', 'false');
}
