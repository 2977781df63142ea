import { type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';
import { status } from '../booking/screen';
import { answer, button, cards, leaveBy, openTab, scrollToEnd } from '../screen';

export const listRequest = 'POST /chengfan-tmc/flight/order/list';

/** Flight numbers of 林晓舟's sample orders that belong to no business trip. */
export const flights = {
  unpaidForTwo: '1720',
  newPrice: '1721',
  issued: '1723',
  issuedForThree: '1724',
  unpaidChange: '1725',
  changed: '1727',
  changeRefused: '1728',
  refundUnread: '1730',
  failed: '1733',
  expired: '1735',
  bookedByHerHead: '1737',
};

/** A ticket and its pending change have the same flight number. The change comes first. */
export const cardOf = (page: Page, flight: string) =>
  cards(page)
    .filter({ hasText: new RegExp(`\\w\\w${flight}\\b`) })
    .first();

export async function openList(page: Page, signIn: SignIn): Promise<void> {
  await signIn('13800000002');
  await page.goto('/');
  await openTab(page, '我的');
  await leaveBy(button(page, '机票'));
  await expect(button(page, '我预订的机票')).toBeVisible();
}

export async function findCard(page: Page, flight: string) {
  await scrollToEnd(page);
  return cardOf(page, flight);
}

export async function openOrder(page: Page, signIn: SignIn, flight: string): Promise<void> {
  await openList(page, signIn);
  await leaveBy((await findCard(page, flight)).getByText('起飞'));
  await expect(status(page)).toBeVisible();
}

export async function chooseReason(page: Page, start: string): Promise<void> {
  await button(page, /^(退票|改签)原因/).click();
  await answer(page, new RegExp(`^${start}`));
  await expect(button(page, /^(退票|改签)原因/)).toContainText(start);
}

/** `day` is "YYYY-MM-DD". Without it, the day stays the same. */
export async function pickDay(page: Page, day?: string): Promise<void> {
  await button(page, /^选择改签日期/).click();
  if (day) await page.locator(`[data-day="${day}"]`).click();
  await leaveBy(button(page, '确定'));
}
