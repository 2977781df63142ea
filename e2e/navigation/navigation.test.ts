/*
 * Drives the trial pages of the workshop to check how the app opens, covers, leaves and replaces
 * pages, tabs, modals and other overlays. The trial pages log their events in a list, from which
 * the tests read the order of events and the moment when a page is ready. Except for the last
 * test, each one starts with `openTrial` or `openTrialTab` and then taps buttons by their names.
 * Several pages can be visible at once, for example below a modal, so the helpers take the last
 * match, which belongs to the top page.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { answer, button, expectToast, tab } from '../screen';
import { pressBrowserBack } from './browser-back';

// Animations must run here, because some tests act while a page or modal is still moving.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

/** A trial page lists its own page events and those of the pages opened from it. */
async function openTrial(page: Page, name = '首页') {
  await page.goto(`./#/workshop/trial/${name}`);
  await expect(title(page)).toHaveText(name);
}

/** The app's root stack has no swipe back, so the trial page opens inside a tab. */
async function openTrialTab(page: Page) {
  await openTrial(page);
  await tap(page, '标签页');
  // Waits until 首页 reports that it is covered, because a caller may count the logged events right
  // afterwards.
  await expect(record(page).last()).toHaveText('首页：已被覆盖');
}

/** The title bar of the top page. */
const title = (page: Page) => page.getByRole('banner').last();
const tap = (page: Page, name: string) => button(page, name).last().click();
const record = (page: Page) => page.getByRole('list', { name: '记录' }).last().getByRole('listitem');

/** Swipes from the left edge of the screen to each of these x positions. */
async function swipe(page: Page, ...places: number[]) {
  const finger = await page.context().newCDPSession(page);
  // The app measures the speed of the swipe, so the events' times must not depend on the machine's speed.
  let timestamp = Date.now() / 1000;
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) => {
    // Each event is stamped 16 ms after the one before, however long the machine really took.
    timestamp += 0.016;
    // The event that lifts the finger has no x, and the protocol expects an empty list of touch
    // points for it.
    return finger.send('Input.dispatchTouchEvent', {
      type,
      timestamp,
      touchPoints: x === undefined ? [] : [{ x, y: 500 }],
    });
  };
  let x = 5;
  await touch('touchStart', x);
  for (const place of places) {
    // The finger moves in steps of 15 px and stops less than one step from the place. From 5 to
    // 350 it takes 23 moves; a following place further left makes the step negative, so the finger
    // turns back.
    const step = Math.sign(place - x) * 15;
    while (Math.abs(place - x) >= 15) await touch('touchMove', (x += step));
  }
  await touch('touchEnd');
}

const waysBack: Record<string, (page: Page) => Promise<unknown>> = {
  'the title bar': (page) => tap(page, '返回'),
  'a swipe': (page) => swipe(page, 350),
  'the back key': (page) => tap(page, '按返回键'),
  "the browser's back button": pressBrowserBack,
};

test('a page that refuses or fails to load never appears', async ({ page, faults }) => {
  await openTrial(page);
  for (const name of ['拒绝进入的页', '加载失败的页', '拒绝进入的弹窗']) {
    await tap(page, name);
    await expect(record(page).filter({ hasText: `没有打开${name}` })).toBeVisible();
    // The list of title bars must match as a whole, so a refused page that had slipped in above 首页
    // would be found.
    await expect(page.getByRole('banner')).toHaveText(['首页']);
  }
  // This page fails on purpose, and the app reports the error.
  expect(faults.splice(0)).toEqual(['trial page that fails to load']);
});

for (const [way, goBack] of Object.entries(waysBack)) {
  test(`a page can ask the user before they leave it by ${way}`, async ({ page }) => {
    await openTrialTab(page);
    await tap(page, '离开前询问的页');
    await expect(record(page).last()).toHaveText('离开前询问的页：已显示');
    await goBack(page);
    await answer(page, '留下');
    await expect(title(page)).toHaveText('离开前询问的页');
    // The page must ask again after 留下. For the browser's button this also needs the restored
    // history entry, which `pressBrowserBack` waits for.
    await goBack(page);
    await answer(page, '离开');
    await expect(title(page)).toHaveText('标签一的页');
  });
}

test('a swipe back only leaves the page if the finger does not turn back', async ({ page }) => {
  await openTrialTab(page);
  await tap(page, '普通页');
  await expect(record(page).last()).toHaveText('普通页：已显示');
  // Counted before the abandoned swipe, so the comparison below also proves that this swipe logged
  // no events.
  const seen = await record(page).count();
  // The finger goes out to 200 and returns to 80, so it moves to the left when it lifts.
  await swipe(page, 200, 80);
  await expect(page.getByRole('banner')).toHaveText(['普通页']);
  await swipe(page, 350);
  await expect
    .poll(async () => (await record(page).allTextContents()).slice(seen))
    .toEqual([
      '普通页：将退出',
      '标签一的页：可以进入吗',
      '标签一的页：将显示',
      '普通页：已退出',
      '标签一的页：已显示',
    ]);
});

test('pages below the top page can be removed', async ({ page }) => {
  await openTrial(page);
  for (const name of ['不让离开的页', '离开前询问的页', '普通页']) {
    await tap(page, name);
    await expect(title(page)).toHaveText(name);
  }
  await tap(page, '去掉中间的页');
  await tap(page, '返回');
  // 首页 was removed as well, so one back press leads to 控件陈列. No question had to be answered for
  // the removed pages.
  await expect(title(page)).toHaveText('控件陈列');
});

test('a page can open another page while the user is leaving it', async ({ page }) => {
  await openTrial(page);
  await tap(page, '离开时另开一页的页');
  await expect(title(page)).toHaveText('离开时另开一页的页');
  await tap(page, '返回');
  await expect(title(page)).toHaveText('离开时打开的页');
  // One more back press reaches 首页, so the page that was being left is no longer in the stack.
  await tap(page, '返回');
  await expect(title(page)).toHaveText('首页');
});

test('a page can replace the whole stack while the user is leaving it', async ({ page }) => {
  await openTrialTab(page);
  await tap(page, '离开时换掉全部的页');
  await expect(title(page)).toHaveText('离开时换掉全部的页');
  await tap(page, '返回');
  await expect(record(page).last()).toHaveText('新的首页：已显示');
  // The old page must learn exactly once that it was left, although the whole stack was replaced
  // meanwhile.
  await expect(record(page).filter({ hasText: '标签一的页：已退出' })).toHaveCount(1);
  await tap(page, '普通页');
  await expect(title(page)).toHaveText('普通页');
});

test('a slow page does not open any more after the user has gone back', async ({ page }) => {
  // The clock is replaced before the app loads, so that the app's timers follow the test from the
  // start.
  await page.clock.install();
  await openTrial(page);
  await tap(page, '普通页');
  await expect(title(page)).toHaveText('普通页');
  await tap(page, '加载很慢的页');
  await tap(page, '返回');
  // The back press gives up the slow page and also leaves 普通页, which was still the top page.
  await expect(title(page)).toHaveText('首页');
  await expect(record(page).filter({ hasText: '没有打开加载很慢的页' })).toBeVisible();
  await page.clock.fastForward(30_000);
  await tap(page, '普通页');
  await expect(record(page).last()).toHaveText('普通页：已显示');
  await expect(record(page).filter({ hasText: '加载很慢的页：将显示' })).toHaveCount(0);
});

test('pages get events when the tab changes, and only the first page of a tab shows the tab bar', async ({ page }) => {
  await openTrialTab(page);
  // `includeHidden` lets the bar be found while a page covers it, when `getByRole` no longer sees
  // its tabs.
  const bar = page.getByRole('tablist', { includeHidden: true });
  const seen = await record(page).count();
  const news = async () => (await record(page).allTextContents()).slice(seen);

  await page.getByRole('tab', { name: '标签二' }).click();
  await expect(title(page)).toHaveText('标签二的页');
  await page.getByRole('tab', { name: '标签三' }).click();
  // Waits only for the question of 标签三 and then changes the tab again. 标签三 must therefore never
  // get 将显示, and 标签二 must get 将被覆盖 only once for both changes.
  await expect(record(page).last()).toHaveText('标签三的页：可以进入吗');
  await page.getByRole('tab', { name: '标签一' }).click();
  await expect(title(page)).toHaveText('标签一的页');
  await expect
    .poll(news)
    .toEqual([
      '标签二的页：可以进入吗',
      '标签一的页：将被覆盖',
      '标签二的页：将显示',
      '标签一的页：已被覆盖',
      '标签二的页：已显示',
      '标签三的页：可以进入吗',
      '标签二的页：将被覆盖',
      '标签一的页：可以进入吗',
      '标签一的页：将显示',
      '标签二的页：已被覆盖',
      '标签一的页：已显示',
    ]);

  // `elementFromPoint` returns what a tap 40 px right of and 20 px below the bar's corner would
  // hit, so this is false when something lies above the bar or the bar takes no pointer events.
  const barIsInReach = () =>
    bar.evaluate((element) => {
      const { left, top } = element.getBoundingClientRect();
      return element.contains(document.elementFromPoint(left + 40, top + 20));
    });
  expect(await barIsInReach()).toBe(true);

  // While a page moves above the tab bar, the bar must take no taps, because the second tap of a double tap could hit
  // it.
  const watch = await bar.evaluateHandle((element) => {
    const { left, top } = element.getBoundingClientRect();
    const found = { inReach: false };
    const look = () => {
      const isCovered = !!element.parentElement!.querySelector('.can-go-back');
      // Looks once per frame. `||=` keeps the first hit, so even a single frame in reach still
      // shows when `found` is read at the end.
      found.inReach ||= isCovered && element.contains(document.elementFromPoint(left + 40, top + 20));
      requestAnimationFrame(look);
    };
    look();
    return found;
  });
  for (const count of [1, 2]) {
    await tap(page, '普通页');
    await expect(record(page).filter({ hasText: '普通页：已显示' })).toHaveCount(count);
    expect(await barIsInReach()).toBe(false);
    await expect(page.getByRole('tab')).toHaveCount(0);
  }
  await tap(page, '返回');
  // The third 已显示 comes from the first 普通页, which appears again when the second one is left.
  await expect(record(page).filter({ hasText: '普通页：已显示' })).toHaveCount(3);
  await tap(page, '返回');
  await expect.poll(barIsInReach).toBe(true);
  expect(await watch.jsonValue()).toEqual({ inReach: false });
});

test('modals open above each other, and each returns its own result', async ({ page }) => {
  await openTrial(page);
  for (const name of ['全屏弹窗', '透明弹窗', '离开前询问的弹窗']) {
    await tap(page, name);
    await expect(record(page).last()).toHaveText(`${name}：已显示`);
  }
  await tap(page, '返回');
  await answer(page, '离开');
  // The opener logs the result of the modal above it. Going back gives 无 for both parts, while
  // 带结果关闭 returns two values.
  await expect(record(page).last()).toHaveText('透明弹窗：离开前询问的弹窗的结果：无，无');
  await tap(page, '带结果关闭');
  await expect(record(page).last()).toHaveText('全屏弹窗：透明弹窗的结果：透明弹窗选的，chosen');

  // A modal has its own stack of pages, so the back key first closes the page inside the modal.
  await tap(page, '普通页');
  await expect(title(page)).toHaveText('普通页');
  await tap(page, '按返回键');
  await expect(title(page)).toHaveText('全屏弹窗');
  await tap(page, '按返回键');
  await expect(record(page).last()).toHaveText('首页：全屏弹窗的结果：无，无');
  // The browser's back button also closes a modal that is still opening.
  await tap(page, '全屏弹窗');
  // Waits only for the element, because waiting for 已显示 would let the opening finish.
  await page.locator('ion-modal').waitFor({ state: 'attached' });
  await pressBrowserBack(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The page below the modal was always visible, so its event 将显示 occurred only once.
  await expect(record(page).filter({ hasText: '首页：将' })).toHaveText(['首页：将显示']);
});

test('below a modal on the lower half of the screen, only the title bar of the page can be used', async ({ page }) => {
  await openTrial(page);
  await tap(page, '普通页');
  await expect(title(page)).toHaveText('普通页');
  await tap(page, '下半屏弹窗');
  await expect(title(page)).toHaveText('下半屏弹窗');
  const below = page.locator('[data-page]', { has: page.getByRole('banner').filter({ hasText: '普通页' }) });
  await expect(below.locator('[inert]').getByRole('list', { name: '记录' })).toBeAttached();
  // One tap has to close both the modal and the page below it, so only the title bar of 首页
  // remains.
  await below.getByRole('button', { name: '返回', exact: true }).click();
  await expect(page.getByRole('banner')).toHaveText(['首页']);
});

test('a popover returns the chosen option', async ({ page }) => {
  await openTrial(page);
  await tap(page, '气泡');
  await tap(page, '从晚到早');
  await expect(record(page).last()).toHaveText('首页：气泡的结果：从晚到早');
  await tap(page, '气泡');
  await expect(page.getByRole('button', { name: '从晚到早' })).toBeVisible();
  // A popover closed without a choice must still deliver a result, here 无.
  await pressBrowserBack(page);
  await expect(record(page).last()).toHaveText('首页：气泡的结果：无');
});

test('the back key closes what is open in a fixed order', async ({ page }) => {
  await openTrial(page);
  await tap(page, '提醒和提示');
  const [toast, alert] = ['提示', '提醒'].map((text) => page.getByText(text, { exact: true }));
  // The toast only appears after the alert has closed.
  for (const overlay of [alert, toast]) {
    await expect(overlay).toBeVisible();
    // The event goes straight to the button, because the open alert would block a real tap.
    await page.getByText('按返回键').dispatchEvent('click');
    await expect(overlay).toHaveCount(0);
  }
  await expect(title(page)).toHaveText('首页');
});

test("the browser's back button doesn't close toasts", async ({ page }) => {
  await openTrial(page);
  await tap(page, '提醒和提示');
  const [toast, alert] = ['提示', '提醒'].map((text) => page.getByText(text, { exact: true }));
  await expect(alert).toBeVisible();
  await pressBrowserBack(page);
  await expect(alert).toHaveCount(0);
  await expect(toast).toBeVisible();
  await pressBrowserBack(page);
  await expect(title(page)).toHaveText('控件陈列');
});

test('an address opens its page with the pages that belong below it', async ({ page }) => {
  await openTrial(page, '北京');
  await tap(page, '返回');
  await expect(title(page)).toHaveText('控件陈列');
  await expect(page).toHaveURL(/#\/workshop$/);

  await tap(page, '导航');
  // The browser reports the Chinese part of the hash percent-encoded, so the pattern needs the
  // encoded name.
  await expect(page).toHaveURL(new RegExp(`#/workshop/trial/${encodeURIComponent('首页')}$`));
  // A new hash does not reload the document, so the running app has to react to it. The reload
  // afterwards makes the app build its pages from the address alone.
  await page.evaluate(() => (location.hash = '#/workshop/trial/上海'));
  await expect(title(page)).toHaveText('上海');
  await page.reload();
  await expect(title(page)).toHaveText('上海');
  await pressBrowserBack(page);
  // The page below is 控件陈列 and not the 首页 visited before, because the address decides what lies
  // below.
  await expect(title(page)).toHaveText('控件陈列');
});

test('a link whose page never loads opens the home page', async ({ page, signIn, control }) => {
  await signIn('13800000002');
  await control.rules([{ match: 'company.getSelfCompanies', drop: true }]);
  await page.clock.install();
  await page.goto('./#/home/staff-info');
  // The clock may only jump once the request is out and the app is waiting, or the wait could
  // begin after the jump and never run out.
  await expect.poll(() => control.calls('company.getSelfCompanies')).not.toHaveLength(0);
  await expect(page.locator('.page-awaited')).toBeAttached();
  await page.clock.fastForward(15_000);
  await expectToast(page, '页面加载失败，请重试');
  await expect(tab(page, '首页')).toBeVisible();
});
