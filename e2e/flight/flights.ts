import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';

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
