/*
 * Simulates an update of the web server while the app is open, and checks that the user gets into
 * the new version without losing input or sending anything twice. `deploy` serves the files from
 * `dist` under new names, so the build must exist. Code that is already loaded keeps working, but
 * the first request for any other old file fails. The order of steps is therefore essential:
 * prepare the old version, call `deploy`, then tap something that needs more code. `fileWith` and
 * `awaitDialogs` control what is loaded by then. The last two tests leave requests unanswered
 * instead.
 */
import { readFileSync, readdirSync } from 'node:fs';
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { expect, test } from '../app';
import { choose, fillIn as fillInTrip, openForm } from '../application/form';
import { applicant, approver, openRequest, requests } from '../approval/screen';
import { card, enterInvoice, openExpenses, openInvoices } from '../expenses/invoice-page';
import { submitForm } from '../flight/flights';
import { createRequest, fillIn, rooms, rows as hotels } from '../hotel/hotels';
import { expectInside, login } from '../login/screen';
import { payWith } from '../pay/screen';
import { answer, back, button, expectToast, heading, leaveBy, modal, openTab, row, shownText, tab } from '../screen';
import { openTrip } from '../trip-detail/screen';

// If a test answers the request for a page itself, the browser treats the page as one from the internet. The page then
// needs this permission for requests to the local machine.
test.use({ permissions: ['local-network-access'] });

const notFound = { status: 404, body: 'Not found' };
/**
 * Some servers send the start page for unknown paths. The status is then 200, but the browser
 * refuses HTML as a module, so the import fails as with a 404.
 */
const firstPage = { contentType: 'text/html', body: '<!doctype html>' };

/** The web server now has the app's files under new names, and sends `answer` for the old names. */
async function deploy(page: Page, answer: typeof notFound | typeof firstPage): Promise<void> {
  // `chunk-ABCD1234.js` becomes `chunk-ABCD1234.new.js`.
  const names = /\b(main|chunk|polyfills)-([\w-]{8})\.js/g;
  const rename = (text: string) => text.replace(names, '$1-$2.new.js');
  // References inside the files are renamed too, so the new files only import each other under new
  // names.
  const read = (name: string) => rename(readFileSync(`dist/${name}`, 'utf8'));
  // Playwright tries the latest route first. These routes therefore go before those that a test
  // has set earlier, and a test can override them afterwards.
  await page.route(/\/(main|chunk|polyfills)-[^/]+\.js$/, (route) => {
    // `main-ABCD1234.new.js` splits into `main-ABCD1234` and `.js`, which together are the name in
    // `dist`. An old name has no second part and gets `answer`.
    const [former, isNew] = route.request().url().split('/').at(-1)!.split('.new');
    return route.fulfill(isNew ? { contentType: 'text/javascript', body: read(former + isNew) } : answer);
  });
  await page.route(
    ({ pathname }) => pathname === '/',
    (route) => route.fulfill({ contentType: 'text/html', body: read('index.html') }),
  );
}

/**
 * Finds a file by a text in it, because the names contain a hash that changes with the content.
 * The first match is taken, so the text has to occur in the build and be typical of one file.
 */
const fileWith = (text: string) =>
  readdirSync('dist').find((name) => name.endsWith('.js') && readFileSync(`dist/${name}`, 'utf8').includes(text))!;

/** Waits until the app has preloaded the code of its alerts and toasts. */
async function awaitDialogs(page: Page): Promise<void> {
  // Without the extension, a name is also found in the address of the renamed file.
  const wanted = ['alert-button-group', 'toast-wrapper'].map((text) => fileWith(text).replace('.js', ''));
  // Runs in the page and can't see the test's variables, so the names are passed as an argument.
  const missing = (names: string[]) => {
    const fetched = performance.getEntriesByType('resource').map(({ name }) => name);
    return names.filter((name) => !fetched.some((file) => file.includes(name)));
  };
  await expect.poll(() => page.evaluate(missing, wanted), 'the dialogs are there').toEqual([]);
}

/**
 * Counts from this call on, so called after the first load it counts reloads only. Navigation that
 * just changes the part after `#` isn't counted. The result is a function, which `expect.poll` can
 * call repeatedly.
 */
function countLoads(page: Page): () => number {
  let count = 0;
  page.on('load', () => count++);
  return () => count;
}

test('a user who logs in after an update of the web server sees the tabs', async ({ page }) => {
  await page.goto('./');
  await expect(button(page, '登录')).toBeVisible();
  // From here on, code that the login page hasn't loaded yet is only available under its new name.
  await deploy(page, notFound);
  await login(page, applicant);
  await expect(button(page, /我要出差/)).toBeVisible();
  await expectInside(page, applicant);
});

test('a user who resets the password continues in the new version with the accepted SMS code', async ({
  page,
  faults,
}) => {
  // Blocks the file from the start, so that the app can't preload it. The pattern doesn't match
  // the new name, which stays available after `deploy`.
  await page.route(`**/${fileWith('alert-button-group')}`, (route) => route.abort());
  await page.goto('./');
  await leaveBy(shownText(page, '忘记密码'));
  await page.getByPlaceholder('请输入11位手机号').fill(applicant);
  await button(page, '获取验证码').click();
  await expect(button(page, /^\d+s$/)).toBeVisible();
  await page.getByPlaceholder('请输入验证码').fill('123456');
  await deploy(page, notFound);
  // The code of the app's own alert can't be loaded, so the browser's dialog asks the question.
  const asked = page.waitForEvent('dialog');
  // The dialog blocks the page until the next line accepts it, so the click must not wait for its
  // consequences.
  await button(page, '下一步').click({ noWaitAfter: true });
  await (await asked).accept();
  await expect(page.getByPlaceholder('请输入6-20位字母数字')).toBeVisible();
  expect(faults.splice(0)).toEqual([expect.stringMatching('Failed to fetch')]);
});

test('an order can be paid even if the web server is updated at that moment', async ({ page, signIn, control }) => {
  // Keeps this file out of the browser's reach, so that the old version doesn't have it when the
  // payment begins.
  await page.route(`**/${fileWith('您确认要取消支付吗')}`, (route) => route.abort());
  await signIn('13800000001');
  await control.rules([{ match: 'model.call staff.getValidTripDetails', reply: [] }]);
  await page.goto('./');
  await leaveBy(button(page, '住宿'));
  await button(page, /^住宿城市/).click();
  await button(modal(page), '深圳').first().click();
  await leaveBy(button(page, '查询'));
  await leaveBy(hotels(page).first());
  await fillIn(page);
  const create = 'hotel/order/create';
  // Puts the update between the sending of the order and its arrival: the request only continues
  // once `deploy` is done. The app then gets a valid answer, but old files are gone.
  await page.route(`**/${create}`, async (route) => {
    await deploy(page, firstPage);
    await route.continue();
  });
  await submitForm(page);
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
  // The change to the new version must not create a second order.
  expect(await control.calls(`POST /chengfan-tmc/${create}`)).toHaveLength(1);
  await button(page, '返回首页').click();
  await expect(button(page, /我要出差/)).toBeVisible();
});

test('an application that is sent during an update of the web server is in the list of requests', async ({
  page,
  signIn,
  control,
  faults,
}) => {
  await page.route(`**/${fileWith('审批后会给您')}`, (route) => route.abort());
  await signIn(applicant);
  await openForm(page);
  await fillInTrip(page);
  await deploy(page, notFound);
  await button(page, /^提交审批/).click();
  await expect(page.locator('trip-approve').first()).toContainText('杭州 - 北京 - 杭州');
  // The application has arrived, and the reload hasn't sent it again.
  expect(await control.calls('approve.submitApproveNew')).toHaveLength(1);
  // The toast's file may also be missing on the server, which causes a second error.
  const kinds = new Set(faults.splice(0).map((fault) => fault.slice(0, 'Failed to fetch'.length)));
  expect([...kinds]).toEqual(['Failed to fetch']);
});

test('after an application, the request opens in the new version without a confirmation', async ({ page, signIn }) => {
  await signIn(applicant);
  await openForm(page);
  await fillInTrip(page);
  await button(page, /^提交审批/).click();
  await expect(button(modal(page), '查看申请单')).toBeVisible();
  // With this code loaded, the app would be able to ask before reloading. Such a question would
  // keep the heading below from appearing.
  await awaitDialogs(page);
  await deploy(page, notFound);
  await button(modal(page), '查看申请单').click();
  await expect(heading(page, '申请详情')).toBeVisible();
});

test('a missing page opens in the new version above its tab, or shows a message if it is missing there too', async ({
  page,
  signIn,
  faults,
}) => {
  await signIn(applicant);
  await page.goto('./');
  await openTab(page, '我的');
  await deploy(page, firstPage);
  const loads = countLoads(page);
  await button(page, '我的卡包').click();
  await expect(heading(page, '我的卡包')).toBeVisible();
  await back(page);
  // The reloaded app itself hasn't shown this tab yet, so going back only leads there if the app
  // has put the tab below the page.
  await expect(tab(page, '我的')).toHaveAttribute('aria-selected', 'true');
  expect(loads()).toBe(1);

  // The toast at the end only appears if its code is loaded already.
  await awaitDialogs(page);
  // One of several web servers has a third version.
  await page.route(
    ({ pathname }) => pathname === '/',
    (route) =>
      route.request().resourceType() === 'fetch'
        ? route.fulfill({ body: '<script src="main-third.js">' })
        : route.fallback(),
  );
  // Overrides `deploy`, so the files of the version that is now running are missing too. Only the
  // app's own `fetch` of the start page sees `main-third.js`; a navigation would still get the
  // page from `deploy`.
  await page.route('**/*.new.js', (route) => route.fulfill(notFound));
  await button(page, /^帆币/).click();
  await expectToast(page, '页面加载失败，请重试');
  // Still 1: a second missing file leads to the message and not to another reload.
  expect(loads()).toBe(1);
  expect(faults.splice(0)).toEqual([expect.stringMatching('Failed to fetch')]);
});

test('if the code of an alert is missing, the app reloads, and the alert works in the new version', async ({
  page,
  signIn,
}) => {
  await page.route(`**/${fileWith('alert-button-group')}`, (route) => route.abort());
  await openRequest(page, signIn, approver, requests.waiting);
  await expect(button(page, '同意')).toBeEnabled();
  await deploy(page, notFound);
  const loads = countLoads(page);
  await button(page, '同意').click();
  await expect.poll(loads).toBe(1);
  // The reload has dropped the first tap, so the user has to tap again.
  await button(page, '同意').click();
  await answer(page, '取消');
});

test('a user who has begun to fill in a form can delay the reload', async ({ page, signIn }) => {
  await signIn(applicant);
  await openForm(page);
  // A single chosen value is enough for the app to ask before it reloads.
  await choose(page, '部门 / 项目', '智慧园区平台');
  await awaitDialogs(page);
  await deploy(page, firstPage);
  const loads = countLoads(page);
  await row(page, '添加出发地').click();
  await answer(page, '稍后');
  await expect(row(page, '部门 / 项目')).toContainText('智慧园区平台');
  expect(loads()).toBe(0);
  // Declining isn't remembered: the same tap asks again, and this time the user agrees.
  await row(page, '添加出发地').click();
  await button(page, '更新').click();
  await expect.poll(loads).toBe(1);
  await choose(page, '添加出发地', '杭州');
});

test('a refused order stays in its form until the user agrees to a reload', async ({ page, signIn, control }) => {
  await openTrip(page, signIn, sampleId('trip', '林晓舟', 17));
  await leaveBy(button(page, /^预订住宿/));
  await leaveBy(hotels(page).first());
  await fillIn(page);
  // The refusal leaves the order unsent and the form filled in, so the form still counts as
  // unsaved input when the reload is due.
  await control.rules([{ match: createRequest, error: { code: 1, msg: '该房型已满' } }]);
  await submitForm(page, page.getByText('该房型已满'));
  await answer(page, '确定');
  await deploy(page, notFound);
  await button(page, '房型详情').click();
  await answer(page, '稍后');
  await expect(page.getByLabel('邮箱')).toHaveValue('lin@example.com');
  await button(page, '房型详情').click();
  await leaveBy(button(page, '更新'));
  await expect(rooms(page).first()).toBeVisible();
});

test("withdrawing a request on another page doesn't discard a form without a confirmation", async ({
  page,
  signIn,
}) => {
  await signIn(applicant);
  await openForm(page);
  await choose(page, '部门 / 项目', '智慧园区平台');
  // Changes only the part after `#`, so the app keeps running and the form stays open below the
  // new page.
  await page.evaluate((hash) => (location.hash = hash), `#/trip-approval/approve-detail/${requests.waiting}/0`);
  await button(page, '撤销申请').click();
  await page.getByPlaceholder('请输入撤销原因').fill('客户改期');
  await answer(page, '确认');
  await expectToast(page, '撤销成功');
  await deploy(page, notFound);
  // The successful withdrawal belongs to the other page. The app must still know about the form
  // and ask before it reloads.
  await button(page, /^结算中心/).click();
  await answer(page, '稍后');
  await back(page);
  await row(page, '添加出发地').click();
  await answer(page, '稍后');
  await expect(row(page, '部门 / 项目')).toContainText('智慧园区平台');
});

test("deleting an invoice doesn't discard another one that the user is entering", async ({ page, signIn }) => {
  await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await openInvoices(page);
  await enterInvoice(page, 35, '住宿费');
  // Begins a second invoice, whose amount is only in the form. Deleting the first one completes a
  // change, but that must not make the second one count as saved.
  await button(page, '添加票据').click();
  await page.getByLabel('票据金额').fill('88');
  await button(card(page), '删除').click();
  await answer(page, '确定');
  await expect(card(page)).toHaveCount(0);
  await awaitDialogs(page);
  await deploy(page, notFound);
  await button(page, '选择添加方式').click();
  await answer(page, '稍后');
  await expect(page.getByLabel('票据金额')).toHaveValue('88');
});

/**
 * Taps a page whose code gets no answer and skips the time until the app gives up. The clock has
 * to be installed before the app starts. The user stays on the tab, so this can be repeated.
 */
async function waitInVain(page: Page): Promise<void> {
  await button(page, '我的卡包').click();
  await page.clock.fastForward(20_000);
  await expectToast(page, '连接超时，请重试');
}

test('a page whose file never loads opens after another tap, when the web server answers again', async ({
  page,
  signIn,
}) => {
  await page.clock.install();
  // The empty handler leaves the request pending. A later request for the same file gets through.
  await page.route(`**/${fileWith('张优惠券')}`, () => {}, { times: 1 });
  await signIn(applicant);
  await page.goto('./');
  await openTab(page, '我的');
  const loads = countLoads(page);
  await waitInVain(page);
  // While this is true, requests for the start page get no answer, so the app can't change to a
  // fresh copy of itself. The second attempt must also end with the toast and without a reload.
  let isAway = true;
  await page.route(
    ({ pathname }) => pathname === '/',
    (route) => (isAway ? undefined : route.continue()),
  );
  await waitInVain(page);
  expect(loads()).toBe(0);

  // Only affects new requests for the start page; those already pending stay unanswered.
  isAway = false;
  await button(page, '我的卡包').click();
  await expect(heading(page, '我的卡包')).toBeVisible();
  await back(page);
  await expect(tab(page, '我的')).toHaveAttribute('aria-selected', 'true');
  expect(loads()).toBe(1);
});

test('a page opens after repeated taps while lost requests occupy all connections, with one reload at most', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  const file = { match: `GET /${fileWith('张优惠券')}`, times: 1 };
  // Adds `drop` to both rules: the first request for the file and all requests for `lost` stay
  // unanswered. The server does this here, because requests that `page.route` holds back don't
  // reach the network and would occupy no connections.
  await control.rules([file, { match: 'GET /lost' }].map((rule) => ({ ...rule, drop: true })));
  await signIn(applicant);
  await page.goto('./');
  await openTab(page, '我的');
  const loads = countLoads(page);
  await waitInVain(page);
  // These unanswered requests occupy all six connections that a browser opens to a server.
  await page.evaluate(() => [1, 2, 3, 4, 5, 6].forEach((each) => void fetch(`lost?${each}`).catch(() => {})));
  // The rule for the file is used up, but now no connection is free for another attempt.
  await waitInVain(page);
  await button(page, '我的卡包').click();
  await expect(heading(page, '我的卡包')).toBeVisible();
  // Browsers that remember a failed import make the app reload once.
  expect(loads()).toBeLessThanOrEqual(1);
});
