import { type Locator, type Page } from '@playwright/test';
import { type Control, type SignIn, expect } from '../app';

export const owner = '13800000001';
export const administrator = '13900000001';

export const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
/** A row, by how its text begins. */
export const row = (within: Page | Locator, start: string) =>
  within.getByRole('button', { name: new RegExp(`^${start}`) });
export const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
export const told = (page: Page, text: string) => expect(page.getByText(text, { exact: true }).last()).toBeVisible();
/** The modal on top. */
export const modal = (page: Page) => page.locator('ion-modal').last();

/** Answers the alert or action sheet on screen, and waits until it has gone. */
export async function answer(page: Page, name: string): Promise<void> {
  const question = page.locator('ion-alert, ion-action-sheet');
  await button(question, name).click();
  await expect(question).toHaveCount(0);
}

/** Goes from the personal centre through the management index, and on through these rows. */
export async function openManagement(page: Page, path: string[]): Promise<void> {
  await page.getByRole('tab', { name: '我的' }).click();
  await button(page, '企业管理').click();
  await expect(button(page, '员工分布')).toBeVisible();
  for (const name of path) await row(page, name).click();
}

/** The same for somebody who is signed in for it. */
export async function manage(page: Page, signIn: SignIn, path: string[], mobile = owner): Promise<void> {
  await signIn(mobile);
  await page.goto('./');
  await openManagement(page, path);
}

/** On the form for a staff member. */
export async function enter(page: Page, name: string, mobile: string): Promise<void> {
  await page.getByLabel('姓名').fill(name);
  await page.getByLabel('手机号').fill(mobile);
}

export const approvalSwitch = (page: Page) => page.getByRole('switch', { name: '系统内置审批' });

/** Taps that switch, and replies to the question with this title. */
export async function flipApproval(page: Page, title: string, reply: string): Promise<void> {
  await approvalSwitch(page).click();
  await told(page, title);
  await answer(page, reply);
}

/** The first argument of each call of an operation. */
export async function sent(control: Control, name: string): Promise<unknown[]> {
  return (await control.calls(name)).map((call) => call.arguments?.[0]);
}
