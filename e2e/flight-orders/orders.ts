import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';

export const listRequest = 'POST /chengfan-tmc/flight/order/list';

/** The flights of 林晓舟's sample orders outside trips, by what has become of them. */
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

export const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: typeof name === 'string' });
export const heading = (page: Page, name: string) => page.getByRole('heading', { name, level: 1, exact: true });
export const shown = (page: Page, text: string | RegExp) => page.getByText(text).filter({ visible: true });
export const status = (page: Page) => page.getByRole('region', { name: '订单状态' });
export const cards = (page: Page) => page.getByRole('article');
export const cardOf = (page: Page, flight: string) => cards(page).filter({ hasText: new RegExp(`\\w\\w${flight}\\b`) });

export async function openList(page: Page, signIn: SignIn): Promise<void> {
  await signIn('13800000002');
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await button(page, '机票').click();
  await expect(button(page, '我预订的机票')).toBeVisible();
}

/** Scrolls until that is there. */
export async function reach(page: Page, target: Locator): Promise<Locator> {
  await expect(async () => {
    await cards(page)
      .last()
      .evaluate((card) => card.scrollIntoView());
    await expect(target).toBeVisible({ timeout: 500 });
  }).toPass({ timeout: 30_000 });
  return target;
}

/** A change that is under way stands before its ticket, which has the same flight number. */
export const findCard = (page: Page, flight: string) => reach(page, cardOf(page, flight).first());

export async function openOrder(page: Page, signIn: SignIn, flight: string): Promise<void> {
  await openList(page, signIn);
  await (await findCard(page, flight)).getByText('起飞').click();
  await expect(status(page)).toBeVisible();
}

export async function chooseReason(page: Page, start: string): Promise<void> {
  await button(page, /^(退票|改签)原因/).click();
  await button(page, new RegExp(`^${start}`)).click();
  await expect(button(page, /^(退票|改签)原因/)).toContainText(start);
}

/** The day of the new flight, written "YYYY-MM-DD"; without one, the day that the wheels stand on. */
export async function pickDay(page: Page, day?: string): Promise<void> {
  await button(page, /^选择改签日期/).click();
  for (const [at, number] of (day?.split('-') ?? []).entries()) {
    const wheel = page.getByRole('spinbutton', { name: '年月日'[at] });
    await wheel.getByText(number).click();
    await expect(wheel).toHaveAttribute('aria-valuenow', String(Number(number)));
  }
  await button(page, '确定').click();
}
