import { type Page } from '@playwright/test';
import { expect } from '../app';
import { answer, button, heading, leaveBy, modal } from '../screen';

// For the pages of flights, trains and hotels.

export const status = (page: Page) => page.getByRole('region', { name: '订单状态' });

export const days = (page: Page) => page.locator('[data-day]:enabled');

/** For the form at the start of a booking. */
export async function chooseCity(page: Page, field: string, city: string): Promise<void> {
  await button(page, new RegExp(`^${field}`)).click();
  await expect(heading(page, `${field}选择`)).toBeVisible();
  await leaveBy(button(modal(page), city).last());
}

export async function chooseDay(page: Page, nth: number): Promise<void> {
  await days(page).nth(nth).click();
  await leaveBy(button(page, '确定'));
}

export async function dismissAlert(page: Page, text: string): Promise<void> {
  await expect(page.locator('ion-alert')).toHaveText([new RegExp(text)]);
  await answer(page, '确定');
}

/** The app replaces the booking pages with new tabs, so this waits until the old tabs are gone. */
export async function leaveBooking(page: Page, name: string): Promise<void> {
  const formerTabs = await page.locator('page-tabs').elementHandle();
  await button(page, name).click();
  await expect.poll(() => formerTabs!.evaluate(({ isConnected }) => isConnected)).toBe(false);
}
