/*
 * Starts the app, mostly on a fake phone, and checks how events from outside move it between
 * pages: the back key, links, notices, quick actions, updates and lost connections. `FakeShell` is
 * installed before the first navigation, sends the events and records what the app asks of the
 * phone. The hash of the address tells which page is open. Some tests send an event during the
 * start or before the login, to show that the app keeps it until it can open the page.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { FakeShell } from '../fake-shell';
import { expectInside, login, userName } from '../login/screen';
import { lookOver } from '../look-over';
import { answer, back, button, expectToast, heading, leaveBy, tab } from '../screen';
import { trips } from '../trip-detail/screen';

const traveller = '13800000002';

/**
 * Returns an assertion that polls, not a text. `path(page).toBe(...)` therefore reads the address
 * again until it matches, which covers the time of a page change.
 */
const path = (page: Page) => expect.poll(() => new URL(page.url()).hash);
const home = (page: Page) => tab(page, '首页');

/**
 * The phone and the stored login must both be there before the app loads, because the start
 * already uses them.
 */
async function openOnPhone(page: Page, signIn: (mobile: string) => Promise<void>, os?: 'Android' | 'iOS') {
  const phone = await FakeShell.install(page, os);
  await signIn(traveller);
  await page.goto('./');
  await expect(home(page)).toBeVisible();
  // Setting up the quick actions is the last step of the app's start.
  await expect.poll(() => phone.callsOf('configureQuickActions')).toHaveLength(1);
  return phone;
}

test('the back key closes the keyboard, then the page, and needs a confirmation to close the app', async ({
  page,
  signIn,
}) => {
  const phone = await openOnPhone(page, signIn);
  await phone.pickQuickAction('createTripApprove');
  await expect(heading(page, '我要出差')).toBeVisible();

  await phone.openKeyboard();
  // With the keyboard open, this press must not leave the page, so the address stays the same.
  await phone.pressBack();
  await path(page).toBe('#/trip/create');
  await phone.pressBack();
  // During the closing animation, the app would ignore another press of the back key.
  await expect(page.locator('[data-page=CreatePage]')).toHaveCount(0);

  const prompt = page.getByText('确定要退出吗？');
  // On the home page, the first press opens the question, the second closes it and the third opens
  // it again. Then 确定 leads to the one expected `exitApp` call.
  await phone.pressBack();
  await expect(prompt).toBeVisible();
  await phone.pressBack();
  await expect(prompt).toHaveCount(0);
  await phone.pressBack();
  await page.getByRole('button', { name: '确定' }).click();
  await expect.poll(() => phone.callsOf('exitApp')).toHaveLength(1);
});

test('links and quick actions open their pages', async ({ page, signIn }) => {
  const phone = await openOnPhone(page, signIn);
  // The outer list holds the calls, the next one the arguments of a call, and the innermost the
  // actions. One call with one argument is expected.
  expect(phone.callsOf('configureQuickActions')).toEqual([
    [
      [
        { type: 'createTripApprove', title: '我要出差', iconType: 'Compose' },
        { type: 'waitMyApprove', title: '我的行程', iconType: 'Alarm' },
      ],
    ],
  ]);
  await phone.pickQuickAction('waitMyApprove');
  await path(page).toBe('#/trip/trip-list/1');

  await phone.openLink('https://app.example.com/#/recommend/trip-1');
  await path(page).toBe('#/recommend/trip-1');

  const asked: Record<string, string>[] = [];
  // Plays the server of the short address. The header is needed because the app's page reads this
  // answer from another origin.
  await page.route('https://a.short.example.com/**', (route) => {
    asked.push({ url: route.request().url(), ...route.request().headers() });
    return route.fulfill({
      headers: { 'Access-Control-Allow-Origin': '*' },
      json: { code: 0, data: `https://app.example.com/?x=1#/trip/make-expense/${trips.withInvoices}` },
    });
  });
  // The short address is in the parameter `to`. The app must ask it with `redirect=false` and
  // without `token`, then open the part after the `#` of the address in `data`.
  await phone.openLink('https://elsewhere.example/?to=https://a.short.example.com/s/x1&token=1', 'cf_app_j');
  await path(page).toBe(`#/trip/make-expense/${trips.withInvoices}`);
  expect(asked).toEqual([expect.objectContaining({ url: 'https://a.short.example.com/s/x1?redirect=false' })]);
  // Playwright reports header names in lower case, so this spelling covers the others too.
  expect(Object.keys(asked[0])).not.toEqual(expect.arrayContaining(['authstr']));
});

for (const [state, hasRunOut] of [
  ['', false],
  [', even if the user has to log in again', true],
] as const) {
  test(`a link that starts the app opens its page above the home page${state}`, async ({ page, signIn, control }) => {
    const phone = await FakeShell.install(page);
    await signIn(traveller);
    // The reset makes the stored login invalid, so the app has to ask for a new one before it can
    // open the page.
    if (hasRunOut) await control.reset();
    await page.goto('./', { waitUntil: 'commit' });
    // Waits just for the connection to the phone and not for the home page, so the link arrives
    // while the app is still starting.
    await page.waitForFunction(() => !!window.phone);
    await phone.openLink('https://app.example.com/#/home/staff-info');
    if (hasRunOut) await login(page, traveller);
    await expect(page.getByText('个人资料')).toBeVisible();
    // Going back to the home page shows that the link's page was put above it and didn't replace
    // it.
    await phone.pressBack();
    await expect(home(page)).toBeVisible();
  });
}

for (const [what, open, sees] of [
  ['notice', (phone: FakeShell) => phone.tapNotice('https://app.example.com/#/trip/create'), '#/trip/create'],
  ['link', (phone: FakeShell) => phone.openLink('https://app.example.com/#/home/staff-info'), '#/home/staff-info'],
] as const) {
  test(`a ${what} that arrives before the login opens its page after the login`, async ({ page }) => {
    const phone = await FakeShell.install(page);
    await page.goto('./');
    await expect.poll(() => phone.callsOf('configureQuickActions')).toHaveLength(1);
    // The login page must be open before the event is sent, otherwise the event would belong to
    // the start and not to the time before the login.
    await expect(userName(page)).toBeVisible();
    await open(phone);
    await login(page, traveller);
    await expectInside(page, traveller);
    await path(page).toContain(sees);
    await phone.pressBack();
    await expect(home(page)).toBeVisible();
  });
}

test('the phone receives the push notifications of the logged-in user, and opens their pages', async ({
  page,
  signIn,
  control,
}) => {
  const phone = await openOnPhone(page, signIn);
  await expect.poll(() => control.calls('auth.saveOrUpdateJpushId')).not.toHaveLength(0);
  // The number that the phone reports must also be in the browser's storage, in addition to being
  // sent to the server.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('jpushId'))).toBe('device-1');

  await phone.tapNotice('https://app.example.com/#/trip-approval/approve-detail/a-1/1');
  await path(page).toBe('#/trip-approval/approve-detail/a-1/1');
  // This address contains a second one. The app must open the inner page and drop the `company-1`
  // at its end, which leaves `#/trip/create`.
  await phone.tapNotice('https://app.example.com/#/link-switch/https://app.example.com/#/trip/create/company-1');
  await path(page).toBe('#/trip/create');

  const message = page.waitForEvent('dialog');
  // An open dialog blocks the page, so sending the message might not finish until the dialog is
  // accepted. Both must therefore run at the same time.
  await Promise.all([phone.sendMessage('您有新的审批'), message.then((dialog) => dialog.accept())]);
  expect((await message).message()).toBe('您有新的审批');

  await phone.resume();
  await expect.poll(() => phone.callsOf('clearNotices')).toHaveLength(1);
  expect(phone.callsOf('setBadge')).toEqual([[0]]);
});

test('an update is offered when the user returns to the app', async ({ page, signIn }) => {
  const phone = await openOnPhone(page, signIn);
  const offer = page.getByText('是否立即更新');
  // Set after the start, so that the check during the start finds no update and the offer comes
  // from the return to the app.
  phone.updateOffered = true;
  await phone.resume();
  await expect(offer).toBeVisible();
  await phone.resume();
  // One check at the start and one for each of the two returns make three. The second return
  // happens while the offer is open.
  await expect.poll(() => phone.callsOf('fetchUpdate')).toHaveLength(3);
  await answer(page, '取消');
  // Refusing the update must close the app. The fake phone just records this, so the page stays
  // and the test can go on.
  await expect.poll(() => phone.callsOf('exitApp')).toHaveLength(1);
  await expect(offer).toHaveCount(0);

  await phone.resume();
  await expect(offer).toBeVisible();
  // The wait for the load event begins together with the tap, so a fast restart can't be missed.
  await Promise.all([page.waitForEvent('load'), page.getByRole('button', { name: '确定' }).click()]);
  await expect(home(page)).toBeVisible();
  expect(phone.callsOf('installUpdate')).toHaveLength(1);
});

test('a message covers the app while there is no connection', async ({ page, signIn }) => {
  const phone = await openOnPhone(page, signIn);
  const notice = page.getByText('网络无法连接');
  await phone.loseNetwork();
  await expect(notice).toBeVisible();
  await lookOver(page);
  // While the phone has no network, a retry must give a message.
  await page.getByRole('button', { name: '重试' }).click();
  await expectToast(page, '暂无网络请稍后重试');

  await phone.regainNetwork();
  // The return of the network alone doesn't end the test's wait: the tap on 重试 comes first, and
  // then the message must disappear.
  await page.getByRole('button', { name: '重试' }).click();
  await expect(notice).toBeHidden();
});

test('an app that was started without a connection loads its data when the connection is back', async ({
  page,
  signIn,
}) => {
  const phone = await FakeShell.install(page);
  await signIn(traveller);
  let connected = false;
  // The variable is read for each new connection, so changing it later is enough to let the app
  // through. Until then, sockets are closed at once.
  await page.routeWebSocket(/\/API\//, (socket) => void (connected ? socket.connectToServer() : socket.close()));
  await page.goto('./');
  await expect(home(page)).toBeVisible();
  await phone.loseNetwork();
  await expect(page.getByText('网络无法连接')).toBeVisible();

  connected = true;
  await phone.regainNetwork();
  await page.getByRole('button', { name: '重试' }).click();
  // The company's name stands for the data that couldn't load during the start.
  await expect(page.getByText('杭州云岭智能科技有限公司')).toBeVisible();
});

test('a web address opens its page, and going back leads to the home page', async ({ page, signIn }) => {
  await signIn(traveller);
  await page.goto('./#/trip/create');
  // The page was opened directly from its address, so there is no earlier page of the app to
  // return to, and the home page must take that place.
  await back(page);
  await expect(home(page)).toBeVisible();
});

test.describe('the address of the login page', () => {
  test('opens the home page for a logged-in user', async ({ page, signIn }) => {
    await signIn(traveller);
    await page.goto('./#/login/');
    await expect(home(page)).toBeVisible();
  });

  test('opens the login page if the stored login is invalid', async ({ page, signIn, control }) => {
    await signIn(traveller);
    // The login remains in the browser's storage, but the server no longer accepts it. The app
    // must find this out instead of opening the home page.
    await control.reset();
    await page.goto('./#/login/');
    await expect(page.getByPlaceholder('请输入手机号或邮箱')).toBeVisible();
  });
});

test('testers can switch the app to other servers', async ({ page, server }) => {
  // The button for switching servers only appears on the hosts of test servers.
  await page.goto(server.url.replace('//', '//test.'));
  await leaveBy(button(page, /本地/));
  await lookOver(page);
  await page.getByRole('button', { name: 'API:' }).click();
  await expect(page.getByRole('button', { name: 'http://?' })).toBeVisible();
  await lookOver(page);
  await page.getByRole('button', { name: 'http://?' }).click();
  // The server's address ends with a slash, which is cut off here and in the comparison of the
  // stored `api` below.
  await page.getByRole('textbox', { name: '地址' }).fill(server.url.slice(0, -1));
  await button(page, '确认').click();
  // The page for the address must be gone before the next tap, so that 确定 belongs to the page
  // underneath.
  await expect(page.locator('[data-page=SwitchConfigSelectPage]')).toHaveCount(0);
  await page.getByRole('button', { name: '确定' }).click();

  await expect(page.getByRole('button', { name: '正式|custom' })).toBeVisible();
  // The choice must be in the browser's storage and not just on the screen. `toMatchObject` leaves
  // room for further settings in the same entry.
  const stored = await page.evaluate(() => JSON.parse(localStorage.getItem('config.json')!));
  expect(stored).toMatchObject({ update: '.', api: server.url.slice(0, -1), name: '正式|custom' });
});
