import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';
import { applicant, button, openMine } from '../approval/screen';

export const search = 'POST /chengfan-tmc/train/list';
export const create = 'POST /chengfan-tmc/train/order/create';
export const busy = { status: 503, body: { code: -1, message: '服务繁忙' } };

export const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name, level: 1 });
export const shown = (page: Page, selector: string) => page.locator(selector).filter({ visible: true });
export const rows = (page: Page) => shown(page, 'train-list-item');

/** Scrolls until the list has all its pages. */
export async function scrollToEnd(page: Page): Promise<void> {
  const end = shown(page, 'list-end');
  await expect(async () => {
    await end.scrollIntoViewIfNeeded();
    await expect(end).toContainText('没有更多', { timeout: 500 });
  }).toPass();
}

export async function filterBy(page: Page, option: string): Promise<void> {
  await button(page, '筛选').click();
  await page.getByRole('checkbox', { name: option, exact: true }).click();
  await button(page, '确定').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

export async function sortBy(page: Page, order: string): Promise<void> {
  await button(page, '排序').click();
  await button(page, order).click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
}

export const unfold = (row: Locator) => row.getByRole('button', { name: '家供应商' }).click();

/** Opens the form for the first train that has plenty of such seats. */
export async function chooseSeat(page: Page, seatType: string): Promise<void> {
  await expect(rows(page).first()).toBeVisible();
  for (const row of await rows(page).all()) {
    if (!(await row.getByRole('list').count())) await unfold(row);
    await expect(row.getByRole('list')).toBeVisible();
    const seat = row.getByRole('listitem').filter({ hasText: `${seatType} 有票` });
    if (await seat.count()) return seat.first().getByRole('button', { name: '预订' }).click();
  }
  throw new Error(`No train has ${seatType}`);
}

export async function openOrders(page: Page, signIn: SignIn): Promise<void> {
  await openMine(page, signIn, applicant, '火车票');
  await scrollToEnd(page);
}

/** The sample orders outside trips, by their trains. */
export const samples = {
  unpaidForThree: 'G7320',
  issued: 'G7322',
  issuedForThree: 'G7323',
  refundToRead: 'G7325',
  refundRefused: 'G7327',
  failed: 'G7328',
  expired: 'G7330',
  unpaid: 'G7332',
};

export const cardOf = (page: Page, trainNo: string) => shown(page, 'order-card').filter({ hasText: trainNo });
