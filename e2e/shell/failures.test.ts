/*
 * Checks how the app presents failures: of the requests for lists, of a template, of the icon
 * file, of the browser's storage and of the connection. The list tests share one sequence: unload
 * the app, go to the place before the list with `before`, set the fault, and only then `open` the
 * list. After each fault, the retry button has to bring the records without a reload.
 */
import { type Page, type Route } from '@playwright/test';
import { expect, test } from '../app';
import { shortenTimeouts } from '../shorten-timeouts';
import { back, button, leaveBy, openTab, shown, shownText } from '../screen';

/**
 * Texts that claim an empty or complete list, or a total of zero. Because of the `$`, `¥0` and
 * `¥0.00` match, but `¥0.50` doesn't. The yen sign occurs in full width and in half width.
 */
const claims = /没有更多|暂无|已显示全部|￥0(\.00)?$|¥0(\.00)?$/;

/**
 * Stops one page before the list, so that a rule can still be set before the list is requested.
 */
async function openNoticeKinds(page: Page): Promise<void> {
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, /^通知/));
}

/**
 * Unloads the app. From a page of the app, a `goto` that only changes the part after `#` would
 * keep the app running with the records it already has.
 */
const emptyWindow = (page: Page) => page.goto('./config.json');
const tripList = (kind: 1 | 2) => (page: Page) => page.goto(`./#/trip/trip-list/${kind}`);
const openTrips = async (page: Page) => {
  await page.goto('./');
  await openTab(page, '行程');
};
/**
 * Shared by three lists, which add their own `open`. A `row` written after the spread replaces
 * this one.
 */
const trips = { before: emptyWindow, call: 'tripPlan.getTripPlan', row: 'trip-plan' };

/** `call` requests a single record, which the element `row` displays. */
const lists = [
  { name: '我的行程', ...trips, open: tripList(1) },
  { name: '我的报销', ...trips, open: tripList(2) },
  { name: '行程', ...trips, open: openTrips, row: 'trip-order' },
  {
    name: '系统通知',
    before: openNoticeKinds,
    open: (page: Page) => leaveBy(button(page, /系统通知/)),
    call: 'notice.getNotice',
    row: 'button.cf-card',
  },
];

/** The server's errors. With `times: 1`, only one record is missing, and the list must say so. */
const answers = [
  { error: { code: -500, msg: '系统错误' } },
  { error: { code: 503, msg: '服务暂不可用' } },
  { error: { code: 503, msg: '服务暂不可用' }, times: 1 },
];

/**
 * Passes as soon as no such text is visible, even on a blank page. Callers therefore first wait
 * for the retry button or the loading indicator.
 */
async function expectNoClaims(page: Page): Promise<void> {
  await expect(shownText(page, claims)).toHaveCount(0);
}

for (const { name, before, open, call: match, row } of lists) {
  test(`${name} only says that there is no data after a successful answer`, async ({ page, signIn, control }) => {
    await signIn('13800000002');
    for (const answer of answers) {
      await emptyWindow(page);
      await before(page);
      await control.rules([{ match, ...answer }]);
      await open(page);
      const retry = button(page, /重新加载|点击重试/);
      await expect(retry).toBeVisible();
      await expectNoClaims(page);
      // All other records appear.
      if (answer.times) await expect(shown(page, row).first()).toBeVisible();
      // Without rules the server answers normally, so from here on a tap on the button must be
      // enough.
      await control.rules([]);
      await retry.click();
      await expect(shown(page, row).first()).toBeVisible();
    }
    await emptyWindow(page);
    await before(page);
    // The third state besides error and success: the request is still pending.
    await control.rules([{ match, hold: true }]);
    await open(page);
    await expect(page.getByRole('status', { name: '加载中' }).first()).toBeVisible();
    await expectNoClaims(page);
  });
}

test('an error in the template of a page is only reported once', async ({ page, signIn, control, faults }) => {
  const logged: string[] = [];
  // Intercepts the app's log requests and answers them with an empty success, so `logged` holds
  // one address per report.
  await page.route(/\/logstores\//, (route) => {
    logged.push(route.request().url());
    return route.fulfill();
  });
  const hot = 'POST /api/v1/mall/goods/listTopMallByOrder';
  const goods = { id: 'g1', name: '听澜音乐会员季卡', price: 1900 };
  await signIn('13800000002');
  // An empty entry among the goods must neither hide the other goods nor cause an error.
  await control.rules([{ match: hot, body: { resultData: [null, goods] } }]);
  await page.goto('./');
  await leaveBy(button(page, /福利商城/));
  await expect(page.getByText(goods.name).last()).toBeVisible();
  expect([logged, faults]).toEqual([[], []]);

  // 7 isn't a list, so the template fails while it is displayed.
  await control.rules([{ match: hot, body: { resultData: 7 } }]);
  await page.reload();
  await leaveBy(button(page, /福利商城/));
  await expect.poll(() => [logged.length, faults.length]).toEqual([1, 1]);
  // Each click triggers change detection, which fails again, but the app only reports the first error.
  for (let i = 0; i < 5; i++) await page.mouse.click(5, 5 + i);
  expect([logged.length, faults.splice(0).length]).toEqual([1, 1]);
});

for (const [how, lose] of [
  ['fails to load at first', (route: Route) => route.fulfill({ status: 503 })],
  ['never arrives at first', () => {}],
] as const) {
  test(`the icons appear even if their file ${how}`, async ({ page, signIn }) => {
    await page.addInitScript(shortenTimeouts);
    // Only the first request is lost. The second handler in the table does nothing, which leaves
    // the request pending, so the icons depend on another request in both cases.
    await page.route('**/icons.css', lose, { times: 1 });
    await signIn('13800000002');
    await page.goto('./');
    await expect(page.locator('.icon-plane').first()).toHaveCSS('mask-image', /^url/);
  });
}

// `owner` and `key` are inserted into the source of a script. The first pair makes any use of
// `localStorage` throw, the second only the access to `setItem`, so reading still works.
for (const [refused, owner, key] of [
  ['any access to its storage', 'window', 'localStorage'],
  ['only writing to its storage', 'Storage.prototype', 'setItem'],
]) {
  test(`if the browser refuses ${refused}, the start screen shows the reason`, async ({ page, faults }) => {
    await page.addInitScript(
      `Object.defineProperty(${owner}, '${key}', { get() { throw new DOMException('denied', 'SecurityError'); } })`,
    );
    // Has to precede `goto`, so that the app's timers run on the clock that is moved forward
    // below.
    await page.clock.install();
    await page.goto('./');
    await expect(page.getByRole('alert')).toContainText('浏览器不允许保存数据');
    await expect.poll(() => faults.splice(0)).toEqual(['denied']);
    // Reloading wouldn't help, so the button for it must not appear.
    await page.clock.fastForward(30_000);
    await expect(button(page, '重新加载')).toHaveCount(0);
  });
}

test('the picture for a lost connection appears without a connection', async ({ page, signIn }) => {
  await signIn('13800000003');
  await page.goto('./');
  const open = () => leaveBy(button(page, /待我审批/));
  // The first visit loads the code of the page while there is a connection. The second visit can
  // then open the page offline and fail only at its data.
  await open();
  await expect(page.locator('trip-approve').first()).toBeVisible();
  await back(page);
  await page.context().setOffline(true);
  await open();
  await expect(button(page, '重新加载')).toBeVisible();
  // An image that couldn't be loaded still has a visible element, but its `naturalWidth` is 0.
  await expect(shown(page, '[role=alert] img')).not.toHaveJSProperty('naturalWidth', 0);
});
