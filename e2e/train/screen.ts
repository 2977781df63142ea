/*
 * Provides the steps and locators that the train tests share. searchTrains goes from the start
 * page to the list, where filterBy, sortBy and unfold work, and chooseSeat goes on to the booking
 * form. openOrders leads to the user's orders instead, where cardOf finds a card by one of the
 * numbers in samples.
 */
import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';
import { applicant, openMine } from '../approval/screen';
import { answer, button, leaveBy, scrollToEnd, shown } from '../screen';

export const search = 'POST /chengfan-tmc/train/list';
export const create = 'POST /chengfan-tmc/train/order/create';
/**
 * Tests spread this into a rule next to `match`, so its keys must be those of a rule.
 */
export const busy = { status: 503, body: { code: -1, message: '服务繁忙' } };

export const rows = (page: Page) => shown(page, 'train-list-item');

/** Opens the list of trains for the next approved journey. */
export async function searchTrains(page: Page): Promise<void> {
  await leaveBy(button(page, '火车'));
  // The app fills in the destination a little later. The pattern rejects the placeholder 请选择, so
  // the search doesn't start without a destination.
  await expect(button(page, /^目的地 (?!请选择)/)).toBeVisible();
  await leaveBy(button(page, '查询'));
}

export async function filterBy(page: Page, option: string): Promise<void> {
  await button(page, '筛选').click();
  await page.getByRole('checkbox', { name: option, exact: true }).click();
  await leaveBy(button(page, '确定'));
}

export async function sortBy(page: Page, order: string): Promise<void> {
  await button(page, '排序').click();
  await answer(page, order);
}

const handleOf = (row: Locator) => button(row, /家供应商/);
export const unfold = (row: Locator) => handleOf(row).click();

/** Opens the booking form for the first train with enough seats, which is a different train every day. */
export async function chooseSeat(page: Page, seatType: string): Promise<void> {
  // The loop has no upper limit. If no train has the seat, the wait for a row that doesn't exist
  // fails the test.
  for (let at = 0; ; at++) {
    const row = rows(page).nth(at);
    // The handle works as a switch, so a click on an open row would close it.
    if ((await handleOf(row).getAttribute('aria-expanded')) !== 'true') await unfold(row);
    // count() below doesn't wait, and would find no seat in a row that is still opening.
    await expect(row.getByRole('list')).toBeVisible();
    const seat = row.getByRole('listitem').filter({ hasText: `${seatType} 有票` });
    if (await seat.count()) return leaveBy(button(seat.first(), /^预订/));
    // The list loads further trains when it is scrolled, so this makes sure that the next row can
    // appear.
    await row.evaluate((element) => element.scrollIntoView());
  }
}

export async function openOrders(page: Page, signIn: SignIn): Promise<void> {
  await openMine(page, signIn, applicant, '火车票');
  await expect(button(page, '我预订的火车票')).toBeVisible();
  // Loads the remaining pages, because a sample order needn't be on the first one.
  await scrollToEnd(page);
}

/** Train numbers of the sample orders that belong to no business trip. */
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

/**
 * hasText also matches parts of a text. This works because no sample number is contained in
 * another.
 */
export const cardOf = (page: Page, trainNo: string) => shown(page, 'order-card').filter({ hasText: trainNo });
