import { type Locator, type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { sumMoney } from '../../src/shared/money';
import { type SignIn, expect } from '../app';
import { applicant } from '../approval/screen';

/** A trip to two cities and back, with three journeys and two hotel stays. */
export const tripId = sampleId('trip', '林晓舟', 15);

export const path = (operation: string) => `/api/v1/recommend/${operation}`;

/** The cards of a recommended travel plan. `solution` counts from 1. */
export const cardsOf = (page: Page, solution = 1) =>
  page.getByRole('region', { name: `方案${solution}` }).locator('recommend-item');

export const priceOn = async (card: Locator) => Number((await card.locator('.cf-amount').innerText()).slice(1));

/** The hotel on a card depends on the prices of the day, so tests can't expect a certain name. */
export const hotelOn = (card: Locator) => card.locator('button.hotel');

export const adoptButton = (page: Page) => page.getByRole('button', { name: /^采纳方案/ });

export const numberField = (page: Page) => page.getByLabel('身份证信息');

/** A valid ID card number that no sample person has. */
export const otherNumber = '110101199001011237';

export const success = (page: Page) => page.getByRole('heading', { name: '组合订单提交成功' });

export async function expectAdopted(page: Page, prices: number[]): Promise<void> {
  await expect(page.locator('trip-band')).toContainText(`方案总价 ¥${sumMoney(prices)}`);
  await expect(page.locator('recommend-item .cf-amount')).toHaveText(prices.map((price) => `￥${price}`));
}

export async function openSolutions(page: Page, signIn: SignIn): Promise<void> {
  await signIn(applicant);
  await page.goto(`./#/recommend/${tripId}`);
  await expect(cardsOf(page)).toHaveCount(5);
}

/** Returns the other offers for a journey or stay (`step`) of the first recommended travel plan. */
export async function openChange(page: Page, step: number): Promise<Locator> {
  await cardsOf(page)
    .nth(step - 1)
    .getByRole('button', { name: '换一换' })
    .click();
  await expect(page.getByRole('button', { name: '自行预订' })).toBeVisible();
  return page.locator('ion-modal recommend-item');
}
