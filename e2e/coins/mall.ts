import { type Page } from '@playwright/test';
import { expect } from '../app';
import { answer, button, doubleTap, heading, leaveBy } from '../screen';

export async function openKind(page: Page, kind: string): Promise<void> {
  await leaveBy(button(page, kind));
  await expect(heading(page, kind)).toBeVisible();
}

export async function openGoods(page: Page, kind: string, name: string): Promise<void> {
  await openKind(page, kind);
  await leaveBy(button(page, new RegExp(name)));
}

/** Despite the double tap, the user must only pay once. */
export async function exchange(page: Page, coins: number): Promise<void> {
  await doubleTap(button(page, new RegExp(`${coins}帆币\\s兑换`)));
  await expect(page.getByText(`花费${coins}帆币，是否确认兑换？`)).toBeVisible();
  await answer(page, '确认');
  await expect(page.getByRole('heading', { name: '兑换成功' })).toBeVisible();
}

/** For a card that needs a mobile number. The double tap must only count once. */
export async function redeem(page: Page): Promise<void> {
  await page.getByLabel('备注').fill('13912345678');
  await doubleTap(button(page, '确定'));
  await expect(page.getByText('手机号139*****678发送短信通知')).toBeVisible();
}
