import { type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';

/** Opens the page that the workshop lists under this title. */
export async function openLine(page: Page, signIn: SignIn, title: string, mobile = '13800000002'): Promise<void> {
  await signIn(mobile);
  await page.goto('./#/workshop/lines');
  await page.getByRole('button', { name: title }).click();
  // The workshop sets this attribute when the page is open.
  await expect(page.locator('body')).toHaveAttribute('data-line', title);
}
