import { type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';

/** Starts the app anew as that person, and opens the page which the workshop lists under that title. */
export async function openLine(page: Page, signIn: SignIn, title: string, mobile = '13800000002'): Promise<void> {
  await signIn(mobile);
  await page.goto('./#/workshop/lines');
  await page.getByRole('button', { name: title }).click();
  // The workshop says so once the page has arrived.
  await expect(page.locator('body')).toHaveAttribute('data-line', title);
}
