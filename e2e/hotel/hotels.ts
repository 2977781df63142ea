/*
 * Drives the hotel pages for browser tests. Some helpers go from a trip to the list of hotels,
 * then filter, sort and read it; others fill in a booking or find an existing order. The request
 * names identify recorded calls, whose submitted data can be read back through sent. Order
 * matters: searchForTrip comes before anything that reads the list, and tapOrder expects the list
 * that openOrders leaves on the screen.
 */
import { type Locator, type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { orderSamples } from '../../local-server/samples/orders/orders';
import { type Control, type SignIn, expect } from '../app';
import { button, cards, leaveBy, modal, openTab, scrollToEnd } from '../screen';
import { openTrip } from '../trip-detail/screen';

export const listRequest = 'POST /chengfan-tmc/hotel/list';
export const detailRequest = 'POST /chengfan-tmc/hotel/detail';
export const createRequest = 'POST /chengfan-tmc/hotel/order/create';
/**
 * Spread into a rule next to its match, this answers two matching requests with 502 and lets later
 * ones through, so that the page ends up offering a retry.
 */
export const lost = { times: 2, status: 502 };

export const rows = (page: Page) => page.locator('hotel-row');
export const chips = (page: Page) => page.getByRole('list', { name: '筛选条件' }).getByRole('listitem');

/**
 * Gives the body of the latest matching call, or undefined if there was none. The type is a mere
 * cast, so nothing checks the shape at run time.
 */
export async function sent<Body = Record<string, Record<string, unknown>>>(control: Control, name: string) {
  return (await control.calls(name)).at(-1)?.body as Body;
}

/** The trip has two nights in 深圳, near 市民中心, with a budget of ￥600 per night. */
export async function searchForTrip(page: Page, signIn: SignIn): Promise<void> {
  await openTrip(page, signIn, sampleId('trip', '林晓舟', 17));
  await leaveBy(button(page, /^预订住宿/));
}

export async function openList(page: Page, signIn: SignIn): Promise<void> {
  await searchForTrip(page, signIn);
  await expect(rows(page).first()).toBeVisible();
}

/** Each path names the tabs to open, and then the option to tap. */
export async function filterBy(page: Page, ...paths: string[][]): Promise<void> {
  await button(page, '筛选').click();
  for (const path of paths) {
    // ['距离', '行政区', '中心区'] opens two tabs and then taps 中心区; a path with a single name opens no
    // tab.
    for (const name of path.slice(0, -1)) await openTab(page, name);
    await button(page.locator('hotel-filter'), path.at(-1)!).click();
  }
  await button(page, '确定').click();
}

export async function sortBy(page: Page, name: string): Promise<void> {
  await button(page, '排序').click();
  await page.getByRole('radio', { name }).click();
}

/** Chooses the latest possible day of departure. */
export async function checkOutLater(page: Page): Promise<void> {
  await page.getByRole('group', { name: '离店' }).getByRole('button').click();
  await modal(page).locator('[data-day]:enabled').last().click();
  await leaveBy(button(page, '确定'));
  await leaveBy(button(page, '确认'));
}

export async function pricesIn(within: Locator): Promise<number[]> {
  // Drops what precedes the first digit: '￥301起' becomes '301起', which parses as 301. A text
  // without digits gives NaN.
  return (await within.locator('.cf-amount').allTextContents()).map((text) => parseFloat(text.replace(/^\D+/, '')));
}

export const rooms = (page: Page) => page.locator('room-card');
export const unfold = (page: Page, at = 0) => rooms(page).nth(at).getByRole('button').first().click();
export const rates = (page: Page, at = 0) => rooms(page).nth(at).getByRole('listitem');

/** Chooses the cheapest rate of the open hotel, and fills in the booking form. */
export async function fillIn(page: Page): Promise<void> {
  await unfold(page);
  await leaveBy(button(rates(page).first(), /^订/));
  await page.getByLabel('邮箱').fill('lin@example.com');
}

/** The number of 林晓舟's sample order that can be cancelled. */
export const confirmed = '8030000003';

export async function openOrders(page: Page, signIn: SignIn): Promise<void> {
  await signIn('13800000002');
  await page.goto('/');
  await openTab(page, '我的');
  await leaveBy(button(page, '酒店'));
}

export async function tapOrder(page: Page, number: string): Promise<void> {
  const { hotelName, checkinTime } = orderSamples.records().find(({ id }) => id === number)!.hotel!;
  // An ISO time containing -05-07T becomes '05月07日 至', the start of the stay on the card. The day
  // is the one in UTC.
  const day = checkinTime.toISOString().replace(/.*-(\d\d)-(\d\d)T.*/, '$1月$2日 至');
  // Orders load in batches, so the wanted card may not exist before the list has been scrolled to
  // its end.
  await scrollToEnd(page);
  await leaveBy(cards(page).filter({ hasText: day }).getByText(hotelName));
}
