/*
 * These tests open a planned journey from the trip list and check how its flights and trains load.
 * Flights are requested at once and trains when their tab opens, and both need the travellers
 * first. The recorded calls show how often and for which day each list was requested, while rules
 * and a held route make answers fail or arrive late. `open` has to run first in a test, because
 * `beforeEach` stops at the filtered trip list.
 */
import { type Page } from '@playwright/test';
import { type Control, expect, test } from '../app';
import { applicant, chooseFilter } from '../approval/screen';
import { lookOver } from '../look-over';
import { answer, back, button, heading, leaveBy, openTab, shown, tab } from '../screen';
import { busy, chooseSeat, filterBy, rows, search, sortBy, unfold } from '../train/screen';

const flightSearch = 'POST /chengfan-tmc/flight/list';

const flights = (page: Page) => shown(page, 'plane-list-item');
/**
 * The days in the order of the requests, so that a test can detect a repeated request or one for a
 * skipped day.
 */
const daysAsked = async (control: Control, name: string) =>
  (await control.calls(name)).map(({ body }) => (body as { date: string }).date);

/** This journey already has a booking, so the app asks for a confirmation. */
const wayOut = (page: Page) => page.locator('tp-list-item', { hasText: '杭州 - 武汉' }).first();
const open = async (page: Page) => {
  await button(wayOut(page), /预订/).click();
  await answer(page, '继续预订');
  await expect(wayOut(page)).toBeHidden();
};

/**
 * Changes the day of the journey to the first or last one that can be chosen, and returns it. The
 * attribute is read before the click, while the dialog with the day is certainly still there.
 */
async function moveTo(page: Page, end: 'first' | 'last'): Promise<string> {
  await button(page, /^最晚到达时间/).click();
  const day = page.locator('[data-day]:enabled')[end]();
  const chosen = await day.getAttribute('data-day');
  await day.click();
  await leaveBy(button(page, '确定'));
  return chosen!;
}

test.beforeEach(async ({ page, signIn }) => {
  await signIn(applicant);
  await page.goto('./#/trip/trip-list/1');
  await expect(page.locator('trip-plan')).toHaveCount(10);
  await chooseFilter(page, '待预订');
  await expect(wayOut(page)).toBeVisible();
});

test('flights load first and trains on demand; the user can sort, filter and book them', async ({ page, control }) => {
  await open(page);
  await expect(flights(page)).toHaveCount(10);
  await lookOver(page);
  // Trains must not be requested until their tab is opened.
  expect(await control.calls(search)).toEqual([]);
  await button(page, /^预算 ￥\s*\d+\s*\/人/).click();
  await leaveBy(button(page, '我知道了'));

  await openTab(page, '火车');
  await expect(rows(page)).toHaveCount(10);
  await sortBy(page, '价格排序');
  await filterBy(page, '二等座');
  await openTab(page, '飞机');
  await expect(flights(page)).toHaveCount(10);
  // `slice(1)` drops the currency sign, so "¥560" becomes 560.
  const prices = (await flights(page).locator('.cf-amount').allInnerTexts()).map((text) => Number(text.slice(1)));
  // `sort` changes the array it is called on. Without the copy, the prices would be compared with
  // themselves and the check would pass for any order. The sort order was chosen on the train tab
  // and applies to flights too.
  expect(prices).toEqual([...prices].sort((a, b) => a - b));
  await unfold(flights(page).last());
  await leaveBy(button(page, /^预订 /).first());
  await expect(shown(page, 'passenger-info-edit')).toContainText(/乘机人信息\s*林晓舟/);
  await back(page);

  await openTab(page, '火车');
  await expect(rows(page).filter({ hasText: /[KZ]\d/ })).toHaveCount(0);
  await chooseSeat(page, '二等座');
  await expect(shown(page, 'passenger-info-edit')).toContainText(/乘车人信息\s*林晓舟/);
  await button(page, '提交').click();
  await expect(heading(page, '澄帆支付')).toBeVisible();
  // One request for each list, although the user has changed tabs, sorted, filtered and opened two
  // forms in between.
  expect([(await control.calls(flightSearch)).length, (await control.calls(search)).length]).toEqual([1, 1]);
});

test('after a change of the day, flights and trains load again, and late answers for the old day are ignored', async ({
  page,
  control,
}) => {
  await open(page);
  await expect(flights(page)).toHaveCount(10);
  await openTab(page, '火车');
  await expect(rows(page)).toHaveCount(10);

  // The promise runs its callback immediately, so `release` is already the real function when the
  // route is set up.
  let release = () => {};
  const released = new Promise<void>((done) => (release = done));
  let former: string | undefined;
  // The first request sets `former`, and requests for that day wait for `release`. A request for
  // another day differs from `former` and goes on to the server.
  await page.route('**/train/list', async (route) => {
    const { date } = route.request().postDataJSON() as { date: string };
    // The app repeats the request for the first day after 5 s, so both requests are held.
    if (date !== (former ??= date)) return route.continue();
    await released;
    // An empty list makes a wrong update visible: if the page accepted it, the trains of the new
    // day would disappear.
    await route.fulfill({ json: [] });
  });
  await moveTo(page, 'first');
  await expect(tab(page, '飞机')).toBeDisabled();
  await expect(rows(page)).toHaveCount(0);
  const day = await moveTo(page, 'last');
  await unfold(rows(page).first());
  // The wait begins before the release, because the event could otherwise fire before anyone
  // listens for it.
  const late = page.waitForEvent('requestfinished', (request) => request.url().endsWith('/train/list'));
  release();
  await late;

  await openTab(page, '飞机');
  await expect(flights(page)).toHaveCount(10);
  await openTab(page, '火车');
  // The row that was unfolded before the late answer is still open, so the list was neither
  // replaced nor loaded again.
  await expect(rows(page).first().getByRole('list')).toBeVisible();
  const [planned] = await daysAsked(control, search);
  // A day without a time is parsed as UTC and `toISOString` also gives UTC, so the time zone can't
  // shift the result. Three days after the 30th of a month with 31 days is the 2nd.
  expect(day).toBe(new Date(Date.parse(planned) + 3 * 86_400_000).toISOString().slice(0, 10));
  // The held requests were answered in the browser and didn't reach the server, so the day in
  // between is missing here.
  expect(await daysAsked(control, search)).toEqual([planned, day]);
  // Flights weren't requested for the day in between, as their tab was closed at that time.
  expect(await daysAsked(control, flightSearch)).toEqual([planned, day]);
});

test('flights and trains only load after the travellers, and a failed list can be loaded again with "重试"', async ({
  page,
  control,
}) => {
  await control.rules([{ match: 'staff.getIdentityInfoBy', error: { code: -500, msg: '系统繁忙' } }]);
  await open(page);
  await expect(page.getByText('网络繁忙')).toBeVisible();
  await openTab(page, '火车');
  await expect(page.getByText('网络繁忙')).toBeVisible();
  // Without the travellers neither list may be requested, even after both tabs have been open.
  expect([await control.calls(flightSearch), await control.calls(search)]).toEqual([[], []]);

  // These rules replace the one that made the travellers fail, so the retry can load them and then
  // the trains. Flights are refused twice.
  await control.rules([{ match: flightSearch, times: 2, ...busy }]);
  await button(page, '重试').click();
  await expect(rows(page)).toHaveCount(10);
  await openTab(page, '飞机');
  await expect(page.getByText('网络繁忙')).toBeVisible();
  await openTab(page, '火车');
  await openTab(page, '飞机');
  await button(page, '重试').click();
  await expect(flights(page)).toHaveCount(10);
  // Two refused requests and the one that succeeds.
  expect(await control.calls(flightSearch)).toHaveLength(3);
});
