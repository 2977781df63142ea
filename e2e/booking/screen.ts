import { type Page } from '@playwright/test';
import { expect } from '../app';
import { answer, button, shown } from '../screen';

// What the pages of flights, trains and hotels have alike.

/** The topmost modal. */
export const modal = (page: Page) => page.locator('ion-modal').last();
export const status = (page: Page) => page.getByRole('region', { name: '订单状态' });

export async function dismissAlert(page: Page, text: string): Promise<void> {
  await expect(page.locator('ion-alert')).toHaveText([new RegExp(text)]);
  await answer(page, '确定');
}

/** Scrolls until the end of the list says that: by default, until the list has all its pages. */
export async function scrollToEnd(page: Page, text = '没有更多'): Promise<void> {
  const end = shown(page, 'list-end');
  await expect(async () => {
    await end.evaluate((element) => element.scrollIntoView());
    await expect(end).toContainText(text, { timeout: 500 });
  }).toPass({ timeout: 30_000 });
}

/** Draws the content of the page on screen down, as a finger does. */
export async function pullDown(page: Page): Promise<void> {
  const content = shown(page, 'ion-content').last();
  const { x, y, width } = (await content.boundingBox())!;
  await content.hover({ position: { x: width / 2, y: 6 } });
  await page.mouse.down();
  await page.mouse.move(x + width / 2, y + 300, { steps: 12 });
  await page.mouse.up();
}

/** The ways out of the booking pages set the tabs up anew; a tap on the former ones would be lost. */
export async function leaveBooking(page: Page, name: string): Promise<void> {
  const formerTabs = await page.locator('page-tabs').elementHandle();
  await button(page, name).click();
  await expect.poll(() => formerTabs!.evaluate(({ isConnected }) => isConnected)).toBe(false);
}
