/*
 * Steps that other tests use to open the trip application form, choose values in its pickers and
 * fill in a whole trip. fillIn sets the payer and hands over to fillInRoute, which chooses both
 * cities and then gives the reason for the first stay. choose and giveReason both end with closed,
 * so the next step starts with no modal on the page.
 */
import { type Page } from '@playwright/test';
import { expect } from '../app';
import { button, leaveBy, modal, row } from '../screen';

export const stay = (page: Page, number = 1) => page.getByRole('region', { name: `目的地${number}` });
export const closed = (page: Page) => expect(page.locator('ion-modal')).toHaveCount(0);

export async function openForm(page: Page): Promise<void> {
  await page.goto('./');
  await leaveBy(button(page, '我要出差'));
  await expect(row(page, '部门 / 项目')).toBeVisible();
}

export async function choose(page: Page, field: string, name: string, role: 'button' | 'radio' = 'button') {
  await row(page, field).click();
  // Playwright refuses to click if several elements match, so first() settles the case of a name
  // that is listed twice.
  await modal(page).getByRole(role, { name, exact: true }).first().click();
  await closed(page);
}

export async function giveReason(page: Page, number = 1, text = '拜访客户并洽谈明年的合同'): Promise<void> {
  await stay(page, number).getByRole('button', { name: '出差事由' }).click();
  await page.getByRole('radio', { name: '客户拜访' }).click();
  await page.getByRole('textbox', { name: '具体出差事由' }).fill(text);
  await modal(page).getByRole('button', { name: '确定' }).click();
  await closed(page);
}

export async function fillIn(page: Page, payer = '智慧园区平台', reason?: string): Promise<void> {
  await choose(page, '部门 / 项目', payer);
  // Waits until the cost centre has followed the payer, so the route isn't filled in while that
  // value is still on its way.
  await expect(row(page, '结算中心')).toContainText(payer);
  await fillInRoute(page, reason);
}

export async function fillInRoute(page: Page, reason?: string): Promise<void> {
  await choose(page, '添加出发地', '杭州');
  await choose(page, '添加目的地', '北京');
  // An undefined reason makes giveReason use its default text.
  await giveReason(page, 1, reason);
}

export async function search(page: Page, keyword: string): Promise<void> {
  await modal(page).getByRole('button', { name: '搜索' }).click();
  await page.getByRole('searchbox').fill(keyword);
  await page.getByRole('searchbox').press('Enter');
}
