import { type Locator, type Page } from '@playwright/test';
import { expect } from '../app';
import { payWith } from '../pay/screen';
import { answer, button, cards, heading, leaveBy, shown } from '../screen';

/** The flights that at least one supplier sells. */
export const flightsOnSale = (page: Page) => shown(page, 'plane-list-item').filter({ hasText: /[1-9]家供应商/ });
export const toggle = (row: Locator) => button(row, /家供应商/).click();

/** The button in an open row that books the cabin class with this letter. */
export const seatButton = (row: Locator, letter: string) => button(row, new RegExp(`^预订 .*/${letter} `));
export const reserve = (row: Locator, letter: string) => leaveBy(seatButton(row, letter));

/** Opens the booking form for a first-class flight, which always exceeds the budget of the trip. */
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

/** Continues after the warning that the order exceeds its budget. */
export async function explainExcess(page: Page): Promise<void> {
  await leaveBy(button(page, '继续提交'));
  await page.getByRole('radio', { name: '展会期间价格上涨' }).click();
  await leaveBy(button(page, '确认'));
}

/** Prices change every day, so the order may exceed the budget. */
export async function submitForm(page: Page, end = button(page, '确认支付')): Promise<void> {
  await button(page, '提交').click();
  const overBudget = button(page, '继续提交');
  await expect(overBudget.or(end)).toBeVisible();
  if (await overBudget.isVisible()) await explainExcess(page);
  await expect(end).toBeVisible();
}

export async function payOverBudget(page: Page): Promise<void> {
  await button(page, '提交').click();
  await explainExcess(page);
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
}
