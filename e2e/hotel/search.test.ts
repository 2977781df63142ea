/*
 * Tests the search for hotels, from the list with its sort orders, filters, dates and text search
 * to the map. Most tests reach the list through a sample trip whose landmark and budget shape the
 * first results. They then compare what the page shows with the requests recorded by the control
 * object, or replace answers with rules to cause failures, delays or small results. Setting rules
 * replaces the earlier ones, so a rule that should stay in force is passed again. Calls add up
 * during a test, which is why some checks count from a starting value.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { back, button, expectToast, heading, leaveBy, modal, openTab, pullDown, scrollToEnd } from '../screen';
import { busy, openTrip, trips } from '../trip-detail/screen';
import {
  checkOutLater,
  chips,
  detailRequest,
  filterBy,
  listRequest,
  lost,
  openList,
  pricesIn,
  rows,
  searchForTrip,
  sent,
  sortBy,
} from './hotels';

/** Filters by a price of at least ￥300. */
async function choosePrices(page: Page): Promise<void> {
  // Leaves the panel open without tapping 确定, so the caller decides whether to apply the choice or
  // close the panel.
  await button(page, '筛选').click();
  await openTab(page, '价格');
  const slider = page.locator('ion-range .range-slider');
  // The slider needs to be on the screen before it is measured, as boundingBox gives null for an
  // invisible element.
  await expect(slider).toBeVisible();
  const { width, height } = (await slider.boundingBox())!;
  // The scale ends at 1500, so a click at 20% of the width gives 0.2 × 1500 = 300. It moves the
  // lower knob and leaves the upper one at the end.
  await slider.click({ position: { x: width * 0.2, y: height / 2 } });
  await expect(page.getByText('¥300~¥1500+')).toBeVisible();
}

/** The button 地图 is disabled while hotels are loading. */
const expectLoaded = (page: Page) => expect(button(page, '地图')).toBeEnabled();

test('hotels for a trip are sorted by distance and within the budget; another sort order shows all', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn);
  await expect(button(page, '预算 ￥600/天')).toBeVisible();
  const metres = (await rows(page).allTextContents()).map((text) => Number(/距地标直线距离(\d+)米/.exec(text)![1]));
  // sort works in place, so it gets a copy. Without that, the array would be compared with itself
  // and the check would always pass.
  expect(metres).toEqual([...metres].sort((a, b) => a - b));
  expect(Math.max(...(await pricesIn(rows(page))))).toBeLessThanOrEqual(600);
  await lookOver(page);

  await sortBy(page, '距离优先');
  // The radios are still open, because 距离优先 was already the current order. Choosing it again sent
  // nothing, which the count of two requests below confirms: one for opening the list and one for
  // 星级.
  await page.getByRole('radio', { name: '星级' }).click();
  await expect(rows(page).first()).toContainText('豪华型');
  await expect(rows(page)).toHaveCount(100);
  expect(await control.calls(listRequest)).toHaveLength(2);

  await control.rules([{ match: listRequest, ...lost }]);
  await scrollToEnd(page, '加载失败，点击重试');
  await expectToast(page, '请求失败');
  await button(page, '加载失败，点击重试').click();
  await scrollToEnd(page);
  // Three pages of 100: the failed page was added after the retry, without losing or repeating the
  // first one.
  await expect(rows(page)).toHaveCount(300);
});

test('a trip without a landmark has a budget too, even if it only loads with the next search', async ({
  page,
  signIn,
  control,
}) => {
  await openTrip(page, signIn, trips.twoCities);
  // Makes the trip's details fail while the list opens, so the hotels appear without a budget at
  // first. Once the rule is gone, pulling down loads the budget too.
  await control.rules([{ match: 'tripPlan.getTripDetail', error: busy }]);
  await leaveBy(button(page, /^预订住宿/).first());
  await expect(rows(page).first()).toBeVisible();
  await control.rules([]);
  await pullDown(page);
  await expect(button(page, /^预算 ￥\d+\/天$/)).toBeVisible();
});

test('if only a few hotels match, all of them load, but those above the budget only on demand', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn);
  // Opening the list has already sent requests, so later counts subtract this number.
  const all = (await control.calls(listRequest)).length;
  // Page 1 has prices of 540, 561 and 1400, page 2 has 540, 562 and 1400. With a budget of 600,
  // one hotel of each page is too expensive. The page number in hotelId keeps the hotels distinct.
  const resultData = (page: number) =>
    [540, 560 + page, 1400].map((value) => ({
      ...{ hotelId: `${page}-${value}`, hotelName: `客栈${page}`, star: 3 },
      tmcPrice: { price: { value } },
    }));
  // Answers one request per given page, in order, and then with an empty page, which marks the end
  // of the results. Call it before each new search, because the single-use answers are consumed.
  const answerPages = (...pages: number[]) =>
    control.rules([
      ...pages.map((at) => ({ match: listRequest, times: 1, reply: { resultData: resultData(at) } })),
      { match: listRequest, reply: { resultData: [] } },
    ]);
  const shownPrices = expect.poll(() => pricesIn(rows(page)));
  await answerPages(1, 2);
  await choosePrices(page);
  await button(page, '确定').click();
  await shownPrices.toEqual([540, 561, 540, 562]);
  // Two pages with hotels and the empty one, all loaded without scrolling.
  await expect.poll(async () => (await control.calls(listRequest)).length - all).toBe(3);
  await lookOver(page);

  await answerPages(1, 2);
  await sortBy(page, '评分');
  // Sorting by 评分 ignores the budget, so the hotels at 1400 appear in their places.
  await shownPrices.toEqual([540, 561, 1400, 540, 562, 1400]);
  await answerPages(1, 2);
  await sortBy(page, '距离优先');
  await shownPrices.toEqual([540, 561, 540, 562]);
  await button(page, '查看这些酒店').click();
  // The hotels at 1400 now follow those within the budget. They come from the pages already
  // loaded, since a new request would get an empty answer.
  await shownPrices.toEqual([540, 561, 540, 562, 1400, 1400]);

  // slice(2) keeps just the hotel at 1400, so the single result is above the budget.
  await control.rules([
    { match: listRequest, times: 1, reply: { resultData: resultData(1).slice(2) } },
    { match: listRequest, reply: { resultData: [] } },
  ]);
  await button(page, '移除300-1500').click();
  await expect(page.getByText('符合条件的1家酒店都超出预算')).toBeVisible();
  await expect(page.getByText('没有更多')).toHaveCount(0);
  await lookOver(page);
});

test('filters appear as chips, survive a reload and a change of the dates, and can be removed', async ({
  page,
  signIn,
  control,
}) => {
  const conditions = async () => (await sent(control, listRequest))['conditions'];
  await openList(page, signIn);
  // Remembered from the unfiltered search: when 中心区 is removed later, placeId must return to this
  // value.
  const city = (await conditions())['placeId'];
  await choosePrices(page);
  await lookOver(page);
  // Closes the panel, because filterBy begins by opening it. The chip 300-1500 below shows that
  // the price was kept although 确定 hadn't been tapped.
  await button(page, '筛选').click();
  await filterBy(page, ['星级/评分', '三星/舒适'], ['距离', '行政区', '中心区']);
  await expect(chips(page)).toHaveText(['300-1500', '三星/舒适', '中心区']);
  await expect(rows(page).first()).toContainText(/舒适型.*中心区/);

  await button(page, /^住 /).click();
  await checkOutLater(page);
  const nights = async () => {
    const { fromDate, toDate } = await conditions();
    // The difference is in milliseconds, and a day has 86,400,000 of them. The latest departure
    // makes a stay of five nights instead of two.
    return (Date.parse(`${toDate}`) - Date.parse(`${fromDate}`)) / 86_400_000;
  };
  await expect.poll(nights).toBe(5);
  expect(await sent(control, listRequest)).toMatchObject({ paginationOption: { nowPage: 1 }, conditions: { star: 3 } });

  // Waits for the running search, so that the single-use answer below goes to the refresh.
  await expectLoaded(page);
  const resultData = [300, 301].map((value) => ({
    hotelId: `${value}`,
    hotelName: '客栈',
    tmcPrice: { price: { value } },
  }));
  await control.rules([{ match: listRequest, times: 1, reply: { resultData } }]);
  await pullDown(page);
  // Both hotels were in the answer, but the one at exactly 300 is left out. The page therefore
  // applies the price filter itself, and the range starts above 300.
  await expect(rows(page)).toHaveText([/客栈\s*暂无评分\s*￥301起/]);

  await button(page, '移除中心区').click();
  await expect.poll(conditions).toMatchObject({ placeId: city, star: 3 });
  await expectLoaded(page);
  await button(page, '筛选').click();
  await openTab(page, '行政区');
  await expect(button(page, '中心区')).toHaveAttribute('aria-pressed', 'false');
  await button(page, '恢复默认').click();
  await expect(chips(page)).toHaveCount(0);
  await expect.poll(conditions).not.toHaveProperty('star');
});

test('the title bar still works while the dates are open, and a tap on it closes them', async ({ page, signIn }) => {
  const dates = page.getByRole('group', { name: '入住' });
  await openList(page, signIn);
  await button(page, '筛选').click();
  // In the first round, opening the dates also has to close the filter panel. The budget comes
  // last because its tap has an effect that remains visible after the loop.
  for (const top of [button(page, /^住 /), heading(page, '深圳'), button(page, /^预算/)]) {
    await expect(button(page, /^住 /)).toHaveAttribute('aria-expanded', 'false');
    await button(page, /^住 /).click();
    await expect(dates).toBeVisible();
    await expect(page.locator('hotel-filter')).toHaveCount(0);
    // force skips Playwright's check that nothing covers the element, so the click lands at its
    // position even under an overlay.
    await top.click({ force: true });
    await expect(dates).toHaveCount(0);
  }
  // Shows that the last tap did more than close the dates: it also opened the note about the
  // budget.
  await expect(button(page, '我知道了')).toBeVisible();
});

test('a search only changes the list after a tap on "查看全部"', async ({ page, signIn, control }) => {
  const hits = modal(page).getByRole('button', { name: /距地标直线距离\d+米$/ });
  const type = async (text: string) => {
    await button(page, '搜索').click();
    await page.getByRole('searchbox').fill(text);
  };
  await openList(page, signIn);
  await control.rules([{ match: listRequest, ...lost }]);
  await type('无此酒店');
  await button(page, '重试').click();
  await expect(button(page, '重试')).toHaveCount(0);
  await expect(page.getByText('未查询到符合条件的酒店')).toBeVisible();
  await lookOver(page);
  await leaveBy(button(page, '取消'));
  await sortBy(page, '评分');
  // A full page of 100 after 取消 shows that the abandoned text 无此酒店 didn't become a condition of
  // the list.
  await expect(rows(page)).toHaveCount(100);

  await type('逸居');
  await expect(hits).toHaveCount(10);
  await expect(hits.first().locator('.cf-hit')).toHaveText('逸居');
  await leaveBy(button(page, '查看全部'));
  await expect(chips(page)).toHaveText(['逸居']);
  await expect(rows(page).first()).toContainText('逸居');
  // Counts the rows that lack the text, so that a single wrong hotel fails the test.
  await expect(rows(page).filter({ hasNotText: '逸居' })).toHaveCount(0);

  await type('御帆');
  await hits.filter({ hasText: '御帆' }).first().click();
  await expect(page.getByRole('heading', { name: /^御帆/, level: 1 })).toBeVisible();
});

test("the list doesn't wait for the filters and the travellers; failed requests are repeated when needed", async ({
  page,
  signIn,
  control,
}) => {
  const bedRequest = 'GET /chengfan-meringue/getMaskIndexVm/bedName';
  const groups = page.getByRole('tablist', { name: '筛选条件' }).getByRole('tab');
  const travellers = { match: 'staff.getIdentityInfoBy', error: { code: -500, msg: '系统繁忙' } };
  // Three kinds of trouble at once: the travellers and the beds fail, while the brands stay
  // unanswered until release is called. The list must still load, sort and refresh.
  await control.rules([
    travellers,
    { match: bedRequest, status: 502 },
    { match: 'GET /chengfan-meringue/hotelBrands', hold: true },
  ]);
  await openList(page, signIn);
  await sortBy(page, '评分');
  await expect(rows(page)).toHaveCount(100);
  await pullDown(page);
  await button(page, '筛选').click();
  await expect(groups).toHaveText(['星级/评分', '价格', '距离']);
  await expect(page.locator('hotel-filter')).toContainText('加载中');
  await control.release();
  await expect(groups).toHaveText(['星级/评分', '价格', '距离', '品牌']);
  await lookOver(page);
  // Leaves out the rule for the beds, so the retry succeeds, but keeps the travellers failing for
  // the tap on a hotel below.
  await control.rules([travellers]);
  await button(page, /^加载失败/).click();
  // 床型 loaded last but stands before 品牌, so the order of the tabs doesn't depend on the order of
  // the answers.
  await expect(groups).toHaveText(['星级/评分', '价格', '距离', '床型', '品牌']);
  await button(page, '筛选').click();

  // Opening a hotel needs the travellers. Their failure leaves the user on the list, and the next
  // tap requests them again.
  await rows(page).first().click();
  await expectToast(page, '系统繁忙');
  await control.rules([]);
  await leaveBy(rows(page).first());
});

test("the map can't be opened before the hotels have loaded, and no hotel opens after the user has left", async ({
  page,
  signIn,
  control,
}) => {
  const travellers = { match: 'staff.getIdentityInfoBy', hold: true };
  await control.rules([{ match: listRequest, hold: true }, travellers]);
  await searchForTrip(page, signIn);
  await expect(button(page, '地图')).toBeDisabled();
  // Later searches are answered again, while the first list request and the travellers remain
  // held.
  await control.rules([travellers]);
  await button(page, '搜索').click();
  await page.getByRole('searchbox').fill('逸居');
  // Chooses a hotel that can't open yet, because the travellers are still held. The user then
  // leaves the list.
  await button(modal(page), /^逸居/).first().click();
  await expect(modal(page)).toHaveCount(0);
  await back(page);
  await expect(page.locator('hotel-list-page')).toHaveCount(0);

  await control.release();
  await leaveBy(button(page, /^预订住宿/));
  await expect(rows(page).first()).toBeVisible();
  // The held answers have arrived by now, and the earlier choice must not have requested the
  // hotel's details.
  expect(await control.calls(detailRequest)).toEqual([]);
});

test('the map selects one hotel at a time, and the list takes over its sort order and filters', async ({
  page,
  signIn,
  control,
}) => {
  const markers = page.locator('app-map [style*="hotel-mark"]');
  const orange = page.locator('app-map [style*="orange"]');
  const card = button(page, /起\/人$/);
  await openList(page, signIn);
  const count = await rows(page).count();
  // Blocks the conversion of coordinates, so the map has to show its note about inexact positions.
  // Removing the block lets the retry succeed.
  await page.route('**/geoconv/**', (route) => route.abort());
  await leaveBy(button(page, '地图'));
  const inexact = button(page, '酒店位置可能有偏差，点击重试');
  await expect(inexact).toBeVisible();
  await page.unroute('**/geoconv/**');
  await inexact.click();
  const loading = page.getByRole('status').filter({ hasText: '加载中' });
  await expect(loading).toHaveCount(0);
  await expect(page.getByRole('heading', { name: new RegExp(`共${count}家酒店\\s*，距地标2公里内`) })).toBeVisible();
  await expect(markers).toHaveCount(count);
  await expect(inexact).toHaveCount(0);
  await expect(page.locator('app-map').getByText('市民中心')).toBeInViewport();

  // The nearest hotel's marker is only near the landmark if its coordinates were converted correctly.
  const [hotel, landmark] = await Promise.all(
    [markers.first(), page.getByTitle('市民中心')].map((each) => each.boundingBox()),
  );
  // Measures the straight distance between the two boxes in pixels. For example, 30 across and 40
  // down give 50, which passes.
  expect(Math.hypot(hotel!.x - landmark!.x, hotel!.y - landmark!.y)).toBeLessThan(100);

  for (const at of [0, 1]) {
    // Sends the event straight to the marker, so another marker lying on top can't receive the
    // click instead.
    await markers.nth(at).dispatchEvent('click');
    await expect(card).toContainText((await markers.nth(at).getAttribute('title'))!);
    // A single orange marker proves that selecting the second hotel deselected the first.
    await expect(orange).toHaveCount(1);
  }
  await lookOver(page);
  // This marker is still selected from the loop, so another click deselects it and hides the card.
  // A click beside the markers does the same below.
  await markers.nth(1).dispatchEvent('click');
  await expect(card.or(orange)).toHaveCount(0);
  await markers.nth(1).dispatchEvent('click');
  await expect(orange).toHaveCount(1);
  await page.locator('app-map').click({ position: { x: 8, y: 300 } });
  await expect(card.or(orange)).toHaveCount(0);
  await markers.nth(1).dispatchEvent('click');
  await expect(card).toBeVisible();

  // hold delays the two failures until release, which leaves time to see the loading message. The
  // old markers must survive the failure.
  await control.rules([{ match: listRequest, times: 2, status: 502, hold: true }]);
  await sortBy(page, '评分');
  await expect(loading).toBeVisible();
  await control.release();
  await expect(markers).toHaveCount(count);
  await button(page, '加载失败，点击重试').click();
  await expect(markers).toHaveCount(100);
  await filterBy(page, ['五星/豪华']);
  // The pattern accepts 1 to 59 hotels, so it doesn't match the heading for the previous 100 and
  // waits for the filtered result.
  const found = Number(/\d+/.exec(await heading(page, /^共([1-9]|[1-5]\d)家酒店/).innerText()));
  await expect(markers).toHaveCount(found);
  await page.goBack();
  await expect(chips(page)).toHaveText(['五星/豪华']);
  await expect(rows(page)).toHaveCount(found);
  expect((await sent(control, listRequest))['sortOption']).toEqual({ sortField: 'rating', sortLogic: 'desc' });

  await leaveBy(button(page, '地图'));
  await expect(markers).toHaveCount(found);
  await button(page, '筛选').click();
  // The reset is made on the map, and the list must follow it with no chips and a full page of
  // 100.
  await button(page, '恢复默认').click();
  await back(page);
  await expect(chips(page)).toHaveCount(0);
  await expect(rows(page)).toHaveCount(100);
});
