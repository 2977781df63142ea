/*
 * Tests the login page in a browser: passwords, retries on bad connections, a reset password, a
 * lost login, and sign-in through links, codes and cookies. The tests act on `page` through the
 * shared screen helpers, and use `control` to drop, hold, delay or count the calls to the server.
 * A rule has to be set before the action that makes the call, and a held call stays unanswered
 * until `control.release()`. Where the clock is faked, it is installed before the page is opened,
 * so that the timers of the app run on it.
 */
import { type Page } from '@playwright/test';
import { people } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { chooseFilter } from '../approval/screen';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { answer, back, button, expectToast, leaveBy, newToasts, openTab, shown, tab } from '../screen';
import { expectInside, inDingTalk, login, loginAsNewcomer, loseLogin, stored, userName } from './screen';

const traveller = '13800000002';
const newcomer = '13800000004';

const home = (page: Page) => tab(page, '首页');

for (const mobile of ['13800000001', traveller, '13800000003', '13800000005']) {
  test(`${mobile} signs in with the password, and is signed in at the next visit`, async ({ page }) => {
    await page.goto('./');
    // The spaces are typed on purpose. The name stored below must come without them, so the app
    // has to trim the input.
    await login(page, ` ${mobile} `);
    await expectInside(page, mobile);
    await expect(home(page)).toBeVisible();
    // The stored value is JSON, so the quotation marks belong to it.
    expect(await stored(page, 'last_login_user')).toBe(`"${mobile}"`);
    // Without its session storage, the tab resembles a new visit, and the login must survive in
    // storage that lasts longer.
    await page.evaluate(() => sessionStorage.clear());
    await page.reload();
    await expectInside(page, mobile);
  });
}

test('after a failed login, the user sees the reason and can try again', async ({ page }) => {
  await page.goto('./');
  // Measures the toast as soon as it appears, because it may be gone before a busy machine looks for it.
  const isClear = page.evaluate(
    () =>
      new Promise((resolve) =>
        document.addEventListener('ionToastDidPresent', ({ target }) => {
          // The box of the toast is inside its shadow root, where a query on the document does not
          // find it.
          const { top } = (target as HTMLElement).shadowRoot!.querySelector('[part=wrapper]')!.getBoundingClientRect();
          // Coordinates grow downwards, so a button that ends at 500 px is clear of a toast that
          // starts at 620 px.
          resolve(document.querySelector('[type=submit]')!.getBoundingClientRect().bottom < top);
        }),
      ),
  );
  // The measurement above is awaited only after this login. Awaiting it earlier would block the
  // test, because no toast would appear.
  await login(page, '', '');
  await expectToast(page, '请输入用户名');
  expect(await isClear, 'the button, which soon says something too, can be read').toBe(true);
  await login(page, traveller, '');
  await expectToast(page, '密码不能为空');
  await login(page, traveller, 'wrong');
  await expectToast(page, '账号或密码不正确');
  expect(await stored(page, 'auth_data')).toBeNull();

  // After three refusals, the button must not stay locked.
  await expect(button(page, '登录')).toBeEnabled();
  await login(page, 'he.xinyue@yunling.example');
  await expect(page.getByText('he.xinyue@yunling.example尚未激活，请获取激活邮件进行激活')).toBeVisible();
  await answer(page, '获取激活邮件');
  await expect(page.getByText('邮件发送成功')).toBeVisible();
  await answer(page, '确定');
});

test('a user whose company forbids logins is refused, also at the next visit', async ({ page }) => {
  await page.goto('./');
  // The number comes from the sample data by name. If that person is removed there, the test stops
  // here with a TypeError.
  await login(page, people.find(({ name }) => name === '申小雨')!.mobile);
  await expectToast(page, /^您所在的企业不允许登录/);
  await page.reload();
  // Waits until the reloaded app shows its login page. Read earlier, the storage could be empty
  // just because the app had not finished starting.
  await expect(userName(page)).toBeVisible();
  expect(await stored(page, 'auth_data')).toBeNull();
});

test.describe('inside WeChat', () => {
  // MicroMessenger in the user agent is the mark by which web pages recognise the browser of
  // WeChat.
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Mobile MicroMessenger/8.0.49' });

  test('a new user replaces the initial password, and logs in with the new one instead of through WeChat', async ({
    page,
    control,
  }) => {
    // The test must not depend on a script host on the internet.
    await page.route('https://res.wx.qq.com/**', (route) => route.abort());
    await page.goto('./');
    await loginAsNewcomer(page, newcomer);
    expect(await control.calls('auth.destroyWechatOpenId')).toHaveLength(1);
  });
});

// Each pair holds the seconds before the second tap and the toasts expected by then. The app must
// still be waiting silently after 10 s, but must have reported the timeout once after 16 s.
for (const [seconds, told] of [
  [10, []],
  [16, ['连接超时，请重试']],
] as const) {
  test(`a second tap on 登录 after ${seconds} s works, although lost requests block all connections`, async ({
    page,
    control,
  }) => {
    await page.clock.install();
    await control.rules([{ match: 'GET /lost', drop: true }]);
    await page.goto('./');
    // This toast shows that the code for toasts is loaded. Later, no connection is free to load it.
    await button(page, '登录').click();
    await expectToast(page, '请输入用户名');
    // These unanswered requests block all later ones, because a browser has only six connections to a server.
    await page.evaluate(() => [1, 2, 3, 4, 5, 6].forEach((each) => void fetch(`lost?${each}`).catch(() => {})));
    // Starts to listen before the login, because a request sent earlier would be missed.
    const lastStep = page.waitForRequest('**/cloud-auth/login');
    await login(page, traveller);
    await lastStep;
    // Unlike `fastForward`, `runFor` fires every timer on the way, so timers that depend on each
    // other run in their order.
    await page.clock.runFor(1000 * seconds);
    await expect.poll(() => newToasts(page)).toEqual(told);
    await button(page, '登录').click();
    await expectInside(page, traveller);
    await expect(home(page)).toBeVisible();
    // This holds for 16 s too: the timeout message was read above, and the successful login must
    // add no other.
    expect(await newToasts(page)).toEqual([]);
  });
}

test('taps on 登录 do not restart a login that takes long to connect', async ({ page, control }) => {
  await page.clock.install();
  await page.goto('./');
  // The app repeats each of the two lost calls after 5 s, so it needs 10 s to connect.
  await control.rules([
    { match: 'authenticate', drop: true, times: 1 },
    { match: 'require staff', drop: true, times: 1 },
    { match: 'staff.getStaffsByAccountId', hold: true },
  ]);
  await login(page, traveller);
  // Each round advances the clock by 1 s and taps again, until the held call has arrived. With two
  // waits of 5 s, this takes about ten rounds, so that many taps hit a login that is still
  // connecting.
  await expect(async () => {
    await page.clock.runFor(1000);
    await button(page, '登录').click();
    expect(await control.calls('staff.getStaffsByAccountId')).toHaveLength(1);
  }).toPass();
  await control.release();
  await expectInside(page, traveller);
  // A tap that had restarted the login would show up as a second call.
  expect(await control.calls('auth.login')).toHaveLength(1);
});

test('the last typed user name counts, although the earlier login is answered first', async ({ page, control }) => {
  await page.clock.install();
  // The first login uses up the rule with `times: 1`, so the second falls to the delay of 1000 ms.
  // After the release, the answer to the first therefore arrives before that to the second.
  await control.rules([
    { match: 'auth.login', hold: true, times: 1 },
    { match: 'auth.login', delay: 1000 },
  ]);
  await page.goto('./');
  await login(page, traveller);
  await expect.poll(() => control.calls('auth.login')).toHaveLength(1);
  await page.clock.runFor(5000);
  await login(page, '13800000003');
  await expect.poll(() => control.calls('auth.login')).toHaveLength(2);
  await control.release();
  // An app that accepted whichever answer came first would show the traveller here.
  await expectInside(page, '13800000003');
});

test('a user who has closed the login page can open it again', async ({ page }) => {
  await page.goto('./');
  await userName(page).fill(newcomer);
  // After the first step back, the app opens a new login page by itself.
  await pressBrowserBack(page);
  // The empty field proves that this is a new page, because the old one contained the number of
  // the newcomer.
  await expect(userName(page)).toHaveValue('');
  await pressBrowserBack(page);
  await expect(userName(page)).toBeHidden();
  await lookOver(page);
  await button(page, '去登录').click();
  await expect(userName(page)).toBeVisible();
});

test('a forgotten password is replaced with an SMS code', async ({ page }) => {
  await page.goto('./');
  await page.getByRole('button', { name: '忘记密码?' }).click();
  const next = page.getByRole('button', { name: '下一步' });
  await page.getByPlaceholder('请输入11位手机号').fill(traveller);
  // Before any code was requested, the message differs from the one for a wrong code after the
  // request, so both cases are tried.
  await page.getByPlaceholder('请输入验证码').fill('000000');
  await next.click();
  await expectToast(page, '验证码不正确');
  await page.getByRole('button', { name: '获取验证码' }).click();
  await expect(page.getByRole('button', { name: /^\d+s$/ })).toBeVisible();
  await next.click();
  await expectToast(page, '验证码错误');
  await page.getByPlaceholder('请输入验证码').fill('123456');
  await leaveBy(next);
  await lookOver(page);
  // Going back and forth again must work with the code already entered.
  await back(page);
  await leaveBy(next);

  // The second field and the later login use the password without spaces, so the app must trim
  // this one before it compares and saves it.
  await page.getByPlaceholder('请输入6-20位字母数字').fill(' new123 ');
  await page.getByPlaceholder('请再输入一遍').fill('new123');
  await page.getByRole('button', { name: '提交' }).click();
  await answer(page, '立即登录');
  await login(page, traveller, 'new123');
  await expectInside(page, traveller);
  await expect(home(page)).toBeVisible();
});

test.describe('when the login is lost', () => {
  // The list has to be visible before the login is lost, because the tests below depend on the
  // page the user was on. The login page then already contains the user's number.
  test.beforeEach(async ({ page, signIn, control }) => {
    await signIn(traveller);
    await page.goto('./#/trip/trip-list/1');
    await expectInside(page, traveller);
    await expect(page.locator('[data-page=TripListPage] .cf-card').first()).toBeVisible();
    await loseLogin(control);
    await expect(userName(page)).toHaveValue(traveller);
  });

  test('the same user returns to their last page', async ({ page }) => {
    await login(page, traveller);
    await expectInside(page, traveller);
    await expect(page).toHaveURL(/#\/trip\/trip-list\/1$/);
    await expect(home(page)).toBeHidden();
  });

  test('another user starts on the first page', async ({ page }) => {
    await login(page, '13800000003');
    await expectInside(page, '13800000003');
    await expect(home(page)).toBeVisible();
  });

  test('lists offer to load again after the user has closed the login page', async ({ page, control }) => {
    // The button cannot load anything without a login, so it leads to the login page first.
    const loadAgain = async () => {
      await button(page, '重新加载').click();
      await login(page, traveller);
    };
    await pressBrowserBack(page);
    await expect(userName(page)).toBeHidden();
    await chooseFilter(page, '已完成');
    await loadAgain();
    await expect(page.locator('trip-plan').first()).toContainText('已完成');

    await back(page);
    await openTab(page, '我的');
    await leaveBy(button(page, /^通知/));
    // The login in `loadAgain` has restored the session, so it must be lost once more to test the
    // second list.
    await loseLogin(control);
    await expect(userName(page)).toBeVisible();
    await pressBrowserBack(page);
    await leaveBy(button(page, /系统通知/));
    await loadAgain();
    await expect(button(page, /系统维护通知/)).toBeVisible();
  });
});

test.describe('without a password', () => {
  test('the link of a travel agent signs in its user', async ({ page }) => {
    await page.goto(`./?usrId=${traveller}`);
    await expectInside(page, traveller);
  });

  test('WeChat Work signs in its users', async ({ page, server }) => {
    await page.route('https://res.wx.qq.com/**', (route) => route.abort());
    await page.goto(`./?code=${server.platformCode('workWechat', traveller)}`);
    await expectInside(page, traveller);
  });

  test('the menu of the WeChat public account opens a page, from which the user can go back to the first page', async ({
    page,
    server,
  }) => {
    // The query must stand before the `#`, or it would become part of the route within the app.
    await page.goto(`./?state=123&code=${server.platformCode('wechat', traveller)}#/trip/list`);
    await expectInside(page, traveller);
    await expect(shown(page, '[data-page=TripListPage] .cf-card').first()).toBeVisible();
    await back(page);
    await expect(home(page)).toBeVisible();
  });

  test('DingTalk signs in its users', async ({ page, server }) => {
    await inDingTalk(page, server, traveller);
    await page.goto('./?corpid=ding123');
    await expectInside(page, traveller);
  });

  test('the office messenger signs in its users by a cookie', async ({ page, server, context, control }) => {
    const token = server.platformCode('wangXin', traveller);
    // The two names differ by one digit. A search for names that merely begin with LtpaToken could
    // return the value `other`.
    await context.addCookies([
      { name: 'LtpaToken2', value: 'other', url: server.url },
      { name: 'LtpaToken', value: token, url: server.url },
    ]);
    await page.goto('./');
    await expectInside(page, traveller);
    expect((await control.calls('wangXin.loginByWangXin'))[0].arguments).toEqual([{ token, companyId: '' }]);
  });
});
