/*
 * Tests what happens when an address, a cookie or a messaging client names the user, while another
 * login may be stored in the browser. The tests prepare the earlier state with `signIn`, local
 * storage or cookies, then open the address, and compare the user shown with the one named. They
 * also count calls, because a code or link that was already handled must not be checked again at a
 * reload. Cookies, rules and the DingTalk setup must be in place before `goto`, since the app
 * reads them while it starts.
 */
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { back, button, heading, shown, tab } from '../screen';
import { expectInside, inDingTalk, login, stored, userName } from './screen';

const [traveller, colleague] = ['13800000002', '13800000003'];
/**
 * Matches a plain HTTP request by its method and path, while the other entries below match calls
 * by service and method name.
 */
const workWechat = 'POST /workWechat/login';
const asking = '正在确认您的身份';

// Returns the promise, so that a test begins only when the block is in place.
test.beforeEach(({ page }) => page.route('https://res.wx.qq.com/**', (route) => route.abort()));

// With `as const`, `call` keeps its literal type, so TypeScript can check the lookup in
// `addresses` below.
for (const [way, call] of [
  ['WeChat Work', workWechat],
  ['DingTalk', 'ddtalk.loginByDdTalkCode'],
  ['an agent', 'auth.loginForAgent'],
  ['the office messenger', 'wangXin.loginByWangXin'],
] as const) {
  test(`a user named by ${way} gets their own account, and sees no data of the last user`, async ({
    page,
    signIn,
    server,
    context,
    control,
  }) => {
    await signIn(colleague);
    await page.goto('./');
    await expectInside(page, colleague);
    // Plants data of the last user, so that the check for `trip` below can fail if the app does
    // not remove it.
    await page.evaluate(() => Object.assign(localStorage, { trip: '{}', ddtalk_corp_id: 'ding123' }));

    const value = server.platformCode('wangXin', traveller);
    // The cookie is set for this way alone. In the other cases, it would be a second source that
    // names a user.
    if (way === 'the office messenger') await context.addCookies([{ name: 'LtpaToken', value, url: server.url }]);
    if (way === 'DingTalk') await inDingTalk(page, server, traveller);
    const addresses = {
      [workWechat]: `./?code=${server.platformCode('workWechat', traveller)}`,
      'ddtalk.loginByDdTalkCode': './?corpid=ding123',
      'auth.loginForAgent': `./?usrId=${traveller}`,
      'wangXin.loginByWangXin': './?',
    };
    // Holding the answer freezes the moment in which the user is not confirmed yet. During it, no
    // page with the colleague's data may be visible.
    await control.rules([{ match: call, hold: true }]);
    await page.goto(addresses[call]);
    await expect.poll(() => control.calls(call)).not.toHaveLength(0);
    await expect(page.getByRole('status')).toHaveText(asking);
    await expect(page.locator('[data-page]:not(client-user)')).toHaveCount(0);
    await control.release();
    await expectInside(page, traveller);
    await expect(tab(page, '首页')).toBeVisible();
    expect(await stored(page, 'trip')).toBeNull();

    // Compares with a noted count instead of 1, because the way to the login may need more than
    // one call. The reload must add none.
    const asked = (await control.calls(call)).length;
    await page.reload();
    await expectInside(page, traveller);
    expect(await control.calls(call)).toHaveLength(asked);
  });
}

test('a link for the signed-in user changes neither their login nor their data, and is checked only once', async ({
  page,
  signIn,
  server,
  control,
}) => {
  await signIn(traveller);
  await page.evaluate(() => localStorage.setItem('trip', '{}'));
  const kept = await stored(page, 'auth_data');
  const address = `./?code=${server.platformCode('workWechat', traveller)}#/trip/trip-list/1`;
  const card = shown(page, '[data-page=TripListPage] .cf-card').first();
  await page.goto(address);
  await expect(card).toBeVisible();
  await page.reload();
  await expect(card).toBeVisible();
  // Simulates a restart of the messaging client, which opens the same address again.
  await page.goto('./config.json');
  // The JSON file has the same origin as the app but does not run it, so the storage can be
  // cleared while no app code writes to it. It also makes the next `goto` load the app anew.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(address);
  await expect(card).toBeVisible();
  // The stored login must be the same string as before, not merely one of the same user.
  expect([await stored(page, 'auth_data'), await stored(page, 'trip')]).toEqual([kept, '{}']);
  expect(await control.calls(workWechat)).toHaveLength(1);
});

test('the menu of the WeChat public account opens its page, whoever was signed in', async ({
  page,
  signIn,
  server,
}) => {
  // The first round opens the link of the user who is signed in already, the second that of
  // somebody else.
  for (const last of [traveller, colleague]) {
    await signIn(last);
    await page.goto(`./?state=123&code=${server.platformCode('wechat', traveller)}#/trip/list`);
    await expect(shown(page, '[data-page=TripListPage] .cf-card').first()).toBeVisible();
    await back(page);
    await expect(tab(page, '首页')).toBeVisible();
  }
});

for (const way of ['code', 'usrId', 'corpid', 'LtpaToken']) {
  test(`a user named by ${way} is signed in, although an expired login is stored`, async ({
    page,
    signIn,
    server,
    control,
    context,
  }) => {
    await signIn(colleague);
    // The reset makes the server forget the login, while the browser keeps it. That is how the
    // stored login expires.
    await control.reset();
    // The addresses for `usrId` and `corpid` do not use this value.
    const value = server.platformCode(way === 'code' ? 'workWechat' : 'wangXin', traveller);
    if (way === 'LtpaToken') await context.addCookies([{ name: way, value, url: server.url }]);
    if (way === 'corpid') await inDingTalk(page, server, traveller);
    // There is no entry for LtpaToken, because its cookie alone names the user, so `??` supplies
    // the plain address.
    await page.goto(
      { code: `./?code=${value}`, usrId: `./?usrId=${traveller}`, corpid: './?corpid=ding123' }[way] ?? './?',
    );
    await expectInside(page, traveller);
  });
}

test('a link signs in its own user and not that of the office cookie, also if the first answer is lost', async ({
  page,
  server,
  context,
  control,
}) => {
  await page.clock.install();
  const value = server.platformCode('wangXin', colleague);
  await context.addCookies([{ name: 'LtpaToken', value, url: server.url }]);
  // The lost answer tempts the app to try the cookie next, which would sign in the colleague.
  await control.rules([{ match: 'auth.loginForAgent', drop: true, times: 1 }]);
  await page.goto(`./?usrId=${traveller}`);
  await expect.poll(() => control.calls('auth.loginForAgent')).not.toHaveLength(0);
  // After 5 s, the app repeats the lost call, and the rule no longer applies to it.
  await page.clock.fastForward(5000);
  await expectInside(page, traveller);
});

test('a named user whom the servers do not confirm can try again, or log in with a password', async ({
  page,
  signIn,
  server,
  control,
}) => {
  await page.clock.install();
  await signIn(colleague);
  await control.rules([{ match: workWechat, drop: true, times: 1 }]);
  await page.goto(`./?code=${server.platformCode('workWechat', traveller)}`);
  await expect.poll(() => control.calls(workWechat)).toHaveLength(1);
  // Passes the time limit of the app at once. The rule is used up by then, so the retry below gets
  // an answer.
  await page.clock.fastForward(20_000);
  await expect(heading(page, '没能确认您的身份')).toBeVisible();
  await lookOver(page);
  await button(page, '重试').click();
  await expectInside(page, traveller);

  await page.goto('./?code=unknown');
  await button(page, '密码登录').click();
  await expect(userName(page)).toBeVisible();
  // Keeps a handle to this very field. A locator would also match the field of a new login page,
  // and could not tell that the old one has gone.
  const present = await userName(page).elementHandle();
  await pressBrowserBack(page);
  await present!.waitForElementState('hidden');
  // Going back must not reveal the first page to a user who is not confirmed.
  await expect(tab(page, '首页')).toBeHidden();
  await login(page, colleague);
  await expectInside(page, colleague);
  const asked = (await control.calls(workWechat)).length;
  await page.reload();
  await expectInside(page, colleague);
  expect(await control.calls(workWechat)).toHaveLength(asked);
});

test('two tabs opened for different users share the last login, and do not keep reloading', async ({
  page,
  context,
  server,
  control,
}) => {
  await page.goto(`./?usrId=${traveller}`);
  await expectInside(page, traveller);
  const asked = (await control.calls('auth.loginForAgent')).length;
  const other = await context.newPage();
  // The block set before each test covers only its own `page`, so the second tab needs another.
  await other.route('https://res.wx.qq.com/**', (route) => route.abort());
  await other.goto(`./?code=${server.platformCode('workWechat', colleague)}`);
  // The first tab is not reloaded by the test. It must follow the login in the second by itself.
  for (const each of [other, page]) await expectInside(each, colleague);
  await expect(tab(page, '首页')).toBeVisible();
  // If the first tab had handled its own link again, the tabs could take turns replacing each
  // other's login.
  expect(await control.calls('auth.loginForAgent')).toHaveLength(asked);

  // A link that is opened again logs in its own user, as the first time.
  await page.goto('./config.json');
  await page.goto(`./?usrId=${traveller}`);
  for (const each of [page, other]) await expectInside(each, traveller);
});
