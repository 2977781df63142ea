import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';
import { payWith } from '../pay/screen';

export const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true });
export const heading = (page: Page, name: string) => page.getByRole('heading', { name, level: 1, exact: true });
export const rows = (page: Page) => page.getByRole('article');
export const toast = (page: Page, text: string) => expect(page.locator('ion-toast').getByText(text)).toBeVisible();

export async function openLine(page: Page, signIn: SignIn, title: string): Promise<void> {
  await signIn('13800000002');
  await page.goto('/#/workshop/lines');
  await page.getByRole('button', { name: title }).click();
}

export const toggle = (row: Locator) => button(row, /家供应商/).click();

/** Of an unfolded row, by the letter of the class. */
export const reserve = (row: Locator, letter: string) =>
  button(row.getByRole('listitem').filter({ hasText: `/${letter} ` }), '预订').click();

export async function dismissAlert(page: Page, text: string): Promise<void> {
  await expect(page.locator('ion-alert')).toHaveText([new RegExp(text)]);
  await button(page, '确定').click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

/** From the home tab to the form, for the next approved trip. The seat is above every budget. */
export async function reserveFirstClass(page: Page): Promise<void> {
  await button(page, '飞机').click();
  await expect(button(page, /^审批通过的行程.+月/)).toBeVisible();
  await button(page, '查询').click();
  await toggle(rows(page).first());
  await reserve(rows(page).first(), 'F');
}

/** Goes on from the warning that an order is above its budget. */
export async function explainExcess(page: Page): Promise<void> {
  await button(page, '继续提交').click();
  await page.getByRole('radio', { name: '展会期间价格上涨' }).click();
  await button(page, '确认').click();
}

/** Sends that form with a reason, and has the company pay. */
export async function payOverBudget(page: Page): Promise<void> {
  await button(page, '提交').click();
  await explainExcess(page);
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
}
