import { type Locator, type Page } from '@playwright/test';
import { test as base } from '../app';

/** Begins on the workshop's page that opens the booking dialogs, as 林晓舟. */
export const test = base.extend<{ result: Locator }>({
  result: [
    async ({ page, signIn }, use) => {
      await signIn('13800000002');
      await page.goto('/#/workshop/lines');
      await page.getByRole('button', { name: '预订弹窗' }).click();
      await use(page.getByRole('status', { name: '结果' }));
    },
    { auto: true },
  ],
});

/** The topmost modal. */
export const modal = (page: Page) => page.locator('ion-modal').last();

export const tap = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true }).click();

export const toast = (page: Page, text: string) => page.locator('ion-toast').getByText(text).first();
