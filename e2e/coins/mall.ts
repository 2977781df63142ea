import { type Page } from '@playwright/test';
import { expect } from '../app';

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
export const cards = (page: Page) => page.getByRole('article');

export async function openGoods(page: Page, kind: string, name: string): Promise<void> {
  await button(page, kind).click();
  await expect(page.getByRole('heading', { name: kind })).toBeVisible();
  await button(page, name).click();
}

/** Buys the goods on screen, with a double tap that must count once. */
export async function exchange(page: Page, coins: number): Promise<void> {
  await button(page, new RegExp(`${coins}帆币\\s兑换`)).dblclick();
  await expect(page.getByText(`花费${coins}帆币，是否确认兑换？`)).toBeVisible();
  await button(page, '确认').click();
  await expect(page.getByRole('heading', { name: '兑换成功' })).toBeVisible();
}

/** Sends the form of a card that asks for a mobile number, with a double tap too. */
export async function redeem(page: Page): Promise<void> {
  await page.getByLabel('备注').fill('13912345678');
  await button(page, '确定').dblclick();
  await expect(page.getByText('手机号139*****678发送短信通知')).toBeVisible();
}
