import { type Locator, type Page } from '@playwright/test';
import { expect } from '../app';
import { payWith } from '../pay/screen';
import { answer, button, cards, heading, leaveBy, shown } from '../screen';

/** Nobody offers a seat on the others. */
export const flightsOnSale = (page: Page) => shown(page, 'plane-list-item').filter({ hasText: /[1-9]家供应商/ });
export const toggle = (row: Locator) => button(row, /家供应商/).click();

/** Of an unfolded row, by the letter of the class. */
export const seatButton = (row: Locator, letter: string) => button(row, new RegExp(`^预订 .*/${letter} `));
export const reserve = (row: Locator, letter: string) => leaveBy(seatButton(row, letter));

/** From the home tab to the form, for the next approved trip. The seat is above every budget. */
export async function reserveFirstClass(page: Page, { isBooked = false } = {}): Promise<void> {
  await leaveBy(button(page, '飞机'));
  await expect(button(page, /^审批通过的行程.+月/)).toBeVisible();
  const search = button(page, '查询');
  if (isBooked) {
    await search.click();
    await answer(page, '继续预订');
    await expect(search).toBeHidden();
  } else await leaveBy(search);
  await toggle(cards(page).first());
  await reserve(cards(page).first(), 'F');
}

/** Goes on from the warning that an order is above its budget. */
export async function explainExcess(page: Page): Promise<void> {
  await leaveBy(button(page, '继续提交'));
  await page.getByRole('radio', { name: '展会期间价格上涨' }).click();
  await leaveBy(button(page, '确认'));
}

/** Sends a form, as far as the payment. Prices differ from day to day, and so does whether they keep to the budget. */
export async function submitForm(page: Page, end = button(page, '确认支付')): Promise<void> {
  await button(page, '提交').click();
  const overBudget = button(page, '继续提交');
  await expect(overBudget.or(end)).toBeVisible();
  if (await overBudget.isVisible()) await explainExcess(page);
  await expect(end).toBeVisible();
}

/** Sends a form that is above the budget with a reason, and has the company pay. */
export async function payOverBudget(page: Page): Promise<void> {
  await button(page, '提交').click();
  await explainExcess(page);
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
}
