/*
 * Browser tests for three uses of the map on a workshop page: selecting a landmark, a city or a
 * hotel. The landmark tests type keywords or touch the map, read the places listed, and check
 * which name the field holds after confirming or cancelling. Some tests intercept the requests for
 * searches or for the map script, to delay them, make them fail or answer them with something
 * else. Such routes are set up before the action that triggers the request, and most of them apply
 * just once, so that a later attempt gets through.
 */
import { type Locator, type Page, type Route } from '@playwright/test';
import { expect, test } from '../app';
import { lookOver } from '../look-over';

/**
 * Opens one of the maps by its exact name and returns the element with the notes, which only the
 * city test reads.
 */
const openMap = async (page: Page, name: string) => {
  await page.goto('/#/workshop/MapsPage');
  await page.getByText(name, { exact: true }).click();
  return page.getByLabel('记录');
};

const landmark = (page: Page) => page.locator('selector-map');
const search = (page: Page) => page.getByRole('searchbox', { name: '搜索' });
const found = (page: Page, name: string | RegExp) => page.getByRole('listitem').filter({ hasText: name });

test.describe('a landmark', () => {
  test('is searched for, found and confirmed', async ({ page }) => {
    await openMap(page, '地标');
    await landmark(page).click();
    const confirm = page.getByRole('button', { name: '确定' });

    await search(page).fill('虹桥');
    await found(page, '上海虹桥站').click();
    await expect(search(page)).toHaveValue('上海虹桥站');
    // Choosing a place empties the list, and its name becomes the text of the search box.
    await expect(found(page, /./)).toHaveCount(0);
    await expect(confirm).toBeVisible();
    await lookOver(page);

    await search(page).fill('陆家');
    // New text withdraws the earlier choice, so it can't be confirmed until a place is chosen
    // again.
    await expect(confirm).toBeHidden();
    await found(page, '陆家嘴').click();
    await confirm.click();
    await expect(landmark(page)).toHaveText('陆家嘴');

    await landmark(page).click();
    await search(page).fill('机场');
    await found(page, '浦东国际机场').click();
    await page.getByRole('button', { name: '取消' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    // 浦东国际机场 was chosen but not confirmed, so the earlier landmark remains.
    await expect(landmark(page)).toHaveText('陆家嘴');
  });

  test('can be selected from the places around a tap or around the dropped marker', async ({ page }) => {
    await openMap(page, '地标');
    await landmark(page).click();
    const marker = page.locator('map-page .anchorTR ~ div[title]');
    // The tap has to wait until the map has drawn its parts.
    await expect(page.locator('map-page .anchorTR')).toBeAttached();
    await page.locator('map-page baidu-map').click({ position: { x: 120, y: 600 } });
    await expect(found(page, '上海市')).toHaveCount(10);
    // Remembers the places around the tap, to compare them with those around the dropped marker.
    const aroundTap = await found(page, /./).allTextContents();

    const box = (await marker.boundingBox())!;
    await page.mouse.move(box.x + 15, box.y + 10);
    await page.mouse.down();
    // The marker was taken at 15, 10 from its corner and is released at 90, 250, so it moves by 75
    // and 240 pixels. The steps create moves in between, as in a real drag.
    await page.mouse.move(box.x + 90, box.y + 250, { steps: 5 });
    await page.mouse.up();
    await expect(found(page, /./).first()).not.toHaveText(aroundTap[0]);

    const nearest = (await found(page, /./).first().locator('.main > span').innerText()).trim();
    // Several places may contain this text, so the first one is taken again.
    await found(page, nearest).first().click();
    await page.getByRole('button', { name: '确定' }).click();
    await expect(landmark(page)).toHaveText(nearest);
  });

  test('is searched by the newest keyword, even if an older answer arrives later', async ({ page }) => {
    const held: Route[] = [];
    // Holds back the first search only. Nothing is answered until the route is continued below.
    await page.route('**/maps/search?*', (route) => void held.push(route), { times: 1 });
    await openMap(page, '地标');
    await landmark(page).click();
    // The pattern is the encoded 虹, so it fits the older keyword and not the newer one. Waiting
    // starts before the answer is released, so it can't be missed.
    const late = page.waitForResponse(/search\?keyword=%E8%99%B9/);
    await search(page).fill('虹桥');
    // The first request must be held before the keyword changes, or the newer search could be the
    // one that is caught.
    await expect.poll(() => held.length).toBe(1);
    await search(page).fill('陆家嘴');
    await expect(found(page, '陆家嘴')).toBeVisible();
    await held[0].continue();
    // The old answer has arrived completely before the list is checked for the newer place.
    await (await late).finished();
    await expect(found(page, /./)).toHaveText([/陆家嘴/]);

    await search(page).fill('');
    await expect(found(page, /./)).toHaveCount(0);
  });

  test('that does not exist shows a message, and a failed search can be repeated', async ({ page }) => {
    await openMap(page, '地标');
    await landmark(page).click();
    const none = page.getByText('无搜索结果');
    await search(page).fill('虹桥');
    // With a result on the screen first, the empty list below proves that old results are removed.
    await expect(found(page, '上海虹桥站')).toBeVisible();
    await search(page).fill('虹桥没有的地方');
    await expect(none).toBeVisible();
    await expect(found(page, /./)).toHaveCount(0);

    await page.route('**/maps/search?*', (route) => route.abort(), { times: 1 });
    await search(page).fill('陆家嘴');
    await page.getByRole('button', { name: '搜索失败，点击重试' }).click();
    await expect(found(page, '陆家嘴')).toBeVisible();
    await search(page).fill('');
    await expect(none).toBeHidden();
  });

  test('can be found even if the script of the map service fails to load at first', async ({ page }) => {
    await page.route('**/maps/baidu-maps.js*', (route) => route.abort(), { times: 1 });
    // Starts to listen before the map opens, as the request may fail right away.
    const failed = page.waitForEvent('requestfailed', (request) => request.url().includes('baidu-maps.js'));
    await openMap(page, '地标');
    await landmark(page).click();
    // The search comes after the failure, so it can only succeed if the script is requested again.
    await failed;
    await search(page).fill('虹桥');
    await expect(found(page, '上海虹桥站')).toBeVisible();
  });
});

test('if a network sends its own page instead of the map script, the map works later', async ({ page }) => {
  // Must come before the page is opened, so that its timers belong to this clock.
  await page.clock.install();
  // Here the request succeeds, unlike an aborted one, so the browser reports no failed request.
  await page.route('**/maps/baidu-maps.js*', (route) => route.fulfill({ body: '' }), { times: 1 });
  const sent = page.waitForResponse('**/maps/baidu-maps.js*');
  await openMap(page, '地标');
  await landmark(page).click();
  await (await sent).finished();
  await expect(search(page)).toBeVisible();
  // Fires the timers of the next 20 seconds without really waiting for them.
  await page.clock.runFor(20_000);
  await search(page).fill('虹桥');
  await page.clock.runFor(1000);
  await expect(found(page, '上海虹桥站')).toBeVisible();
});

/** A point in the middle of an element's width. `down` is its distance from the top, as a fraction of the height. */
async function spotOf(element: Locator, down: number): Promise<[number, number]> {
  const { x, y, width, height } = (await element.boundingBox())!;
  // With x 100, y 50, width 24 and height 30, a fraction of 1 gives 112, 80. The small addition
  // keeps a rounding error such as 79.9999 from becoming 79.
  return [Math.floor(x + width / 2), Math.floor(y + height * down + 0.01)];
}

test('only one city can be selected at a time', async ({ page }) => {
  const notes = await openMap(page, '城市员工');
  for (const city of ['北京', '上海']) await expect(page.getByTitle(city)).toBeInViewport({ ratio: 1 });
  await page.getByTitle('北京').click();
  await expect(notes).toHaveText('城市 北京');
  await page.getByTitle('上海').click();
  await page.getByTitle('上海').click();
  // The notes grow with each report. The second click on 上海 deselects it, which is reported as 无.
  await expect(notes).toHaveText('城市 北京，城市 上海，城市 无');
  await page.locator('baidu-map').click({ position: { x: 40, y: 600 } });
  await expect(notes).toHaveText('城市 北京，城市 上海，城市 无，城市 无，城市 无，城市 无');
});

test('only one hotel can be selected at a time, and the name of the landmark can be hidden', async ({ page }) => {
  await openMap(page, '酒店');
  const [first, second] = [page.getByTitle('云栖酒店'), page.getByTitle('海悦酒店')];
  const expectBig = async (...isBig: boolean[]) => {
    // Checks both hotels each time, since selecting one must also shrink the other. A call with
    // true, false expects widths of 26 and 24 pixels.
    for (const [at, hotel] of [first, second].entries()) {
      await expect(hotel).toHaveCSS('width', isBig[at] ? '26px' : '24px');
    }
  };
  // Measured before the click, because the lower end of the marker must stay on the same spot
  // while the marker grows.
  const tip = await spotOf(first, 1);
  await first.click();
  await expectBig(true, false);
  expect(await spotOf(first, 1)).toEqual(tip);
  await second.click();
  await expectBig(false, true);
  await second.click();
  await expectBig(false, false);
  // Selects the hotel again, so that the click on the map has something to deselect.
  await second.click();
  await expectBig(false, true);
  await page.locator('baidu-map').click({ position: { x: 40, y: 600 } });
  await expectBig(false, false);

  const name = page.getByText('人民广场');
  const marker = page.getByTitle('人民广场');
  await expect(name).toBeVisible();
  await marker.click();
  await expect(name).toBeHidden();
  await marker.click();
  await expect(name).toBeVisible();
});
