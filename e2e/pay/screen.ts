/*
 * Picks a payment account by its radio button and confirms, without waiting for the payment's
 * outcome.
 */
import { type Page } from '@playwright/test';
import { button } from '../screen';

export const account = (page: Page, name: string | RegExp) => page.getByRole('radio', { name });

export async function payWith(page: Page, name: string): Promise<void> {
  await account(page, name).click();
  await button(page, '确认支付').click();
}
