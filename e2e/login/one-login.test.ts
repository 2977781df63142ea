/*
 * Checks what becomes of open pages, other tabs and pending requests when the login or the company
 * changes. Most tests sign a sample person in, bring the app into some state, and then end the
 * login or hold, drop or refuse calls through `control`. A new login as the same or another person
 * follows in many of them, and the assertions tell whose data is left. `hold` does the same for
 * requests caught in the browser, where the order matters: wait until the request is made, change
 * the user, then release.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { hemu, yunling } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { choose, closed, openForm } from '../application/form';
import { carService, test as carTest } from '../car/car-pages';
import { openManagement } from '../company/management';
import { pressBrowserBack } from '../navigation/browser-back';
import {
  back,
  button,
  doubleTap,
  expectToast,
  heading,
  leaveBy,
  modal,
  openTab,
  row,
  shown,
  shownText,
  tab,
} from '../screen';
import { openLine } from '../workshop/line';
import {
  expectInside,
  handOverTo,
  inDingTalk,
  logOut,
  login,
  loseLogin,
  openProfile,
  stored,
  userName,
} from './screen';

const [owner, traveller, colleague, newcomer, rider] = [1, 2, 3, 4, 5].map((last) => `1380000000${last}`);

/**
 * Counts hidden login pages too, unlike `userName`, which finds only the visible field. A second
 * login page below the first one would therefore be noticed.
 */
const loginPages = (page: Page) => page.locator('[data-page=LoginPage]');

/** Holds back the answers from `url` in the browser, because `control.reset()` would delete a rule of the server. */
async function hold(page: Page, url: string): Promise<{ isAsked(): Promise<void>; release(): Promise<void> }> {
  // Foreign addresses are not fetched here. After the release they go to a route that was
  // registered earlier, which can supply a substitute script.
  const isForeign = url.startsWith('https:');
  let release!: () => void;
  let asked!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  const isAsked = new Promise<void>((resolve) => (asked = resolve));
  const done: Promise<unknown>[] = [];
  await page.route(url, async (route) => {
    // For the app's own servers, the real answer is fetched first and only its delivery waits.
    // Once `isAsked()` resolves, the server has already answered under the login of that moment,
    // so a login lost afterwards can't change the answer.
    const response = isForeign ? undefined : await route.fetch();
    asked();
    // The promise stays resolved after the release, so later requests to the same address pass
    // without waiting.
    await released;
    // Answering fails if the app has cancelled the request.
    const answer = (response ? route.fulfill({ response }) : route.fallback()).catch(() => {});
    done.push(answer);
    await answer;
  });
  return { isAsked: () => isAsked, release: async () => (release(), void (await Promise.all(done))) };
}

// Both cases run the same steps and differ in who logs in last. The traveller must find 杭州 again,
// while the colleague must see the placeholder for a place of departure.
for (const [who, mobile, finds] of [
  ['the same person finds the unfinished form', traveller, '杭州'],
  ['somebody else finds an empty one', colleague, '添加出发地'],
] as const) {
  test(`after a lost login ${who}`, async ({ page, signIn, control }) => {
    await signIn(traveller);
    await openForm(page);
    await choose(page, '部门 / 项目', '智慧园区平台');
    await choose(page, '添加出发地', '杭州');
    await loseLogin(control);
    await login(page, mobile);
    await expectInside(page, mobile);
    // The colleague has to open the form anew. For the traveller, the hidden tab shows that the
    // form is still the current page.
    if (mobile !== traveller) await leaveBy(button(page, '我要出差'));
    else await expect(tab(page, '首页')).toBeHidden();
    await expect(row(page, '部门 / 项目')).toBeVisible();
    await expect(shownText(page, finds).first()).toBeVisible();
    if (mobile !== traveller) await expect(row(page, '部门 / 项目')).not.toContainText('智慧园区平台');
  });
}

test('a new user with the initial password can not go back to the page of the former user', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(traveller);
  await openForm(page);
  await loseLogin(control);
  await login(page, newcomer);
  await expect(page.getByText('第一次登录系统请修改初始密码')).toBeVisible();
  // The request to change the initial password is still open here. Going back must lead to the
  // login fields, and not to the form of the former user.
  await pressBrowserBack(page);
  await expect(userName(page)).toBeVisible();
  // A count of zero also rules out a page that is merely hidden but still in the document.
  await expect(page.locator('[data-page=CreatePage]')).toHaveCount(0);
});

test('an unfinished trip modification is still there after a lost login', async ({ page, signIn, control }) => {
  await openLine(page, signIn, '修改进行中的行程');
  await choose(page, '结算中心', '云岭智能科技', 'radio');
  await loseLogin(control);
  await login(page, traveller);
  await expect(row(page, '结算中心')).toContainText('云岭智能科技');
});

carTest(
  'no car is ordered if another user logs in while the order is being prepared',
  async ({ page, car, control }) => {
    await car.openLocated();
    await car.choose('请输入终点', '北京南站');
    await page.getByRole('checkbox', { name: '滴滴' }).click();
    // Register this before the tap on the order button, or the request could slip through.
    const rule = await hold(page, '**/ridePolicy/**');
    await car.button('立即叫车 (1)').click();
    // Without this wait, the login could be lost before the preparation has begun, and the test
    // would pass without testing anything.
    await rule.isAsked();
    await loseLogin(control);
    await login(page, rider);
    await expectInside(page, rider);
    // The held answer arrives only now, when the rider is logged in. An order that simply went on
    // from here would be placed during the rider's session.
    await rule.release();
    await car.enter('用车');
    await car.expectLocated();
    // Reopening the car page first gives a resumed order time to reach the server, so an empty
    // list means more here than it would right after the release.
    expect(await control.calls(`POST ${carService}/order/create`)).toEqual([]);
  },
);

test('a link for a company to which the user does not belong changes nothing', async ({ page, signIn }) => {
  await signIn(traveller);
  await page.goto('./');
  await expectInside(page, traveller);
  // The encoding turns the slashes and the "#" of the link into plain characters of a single path
  // segment. Otherwise the router could not tell the link from the company ID behind it.
  const link = encodeURIComponent('https://app.example.com/#/trip/create');
  // Going from one "#" address to another doesn't reload the page. This detour leaves the app, so
  // the next step starts it afresh with the link.
  await page.goto('./config.json');
  await page.goto(`./#/link-switch/${link}/${sampleId('company', hemu)}`);
  await expectToast(page, '切换失败，请重试');
  await expect(row(page, '部门 / 项目')).toBeVisible();
  await back(page);
  await expect(heading(page, yunling)).toBeVisible();
  await expect(page.getByText(/登录已失效|加载失败/)).toHaveCount(0);
});

// Each entry holds a word for the test name, the change made in the second tab, and the company
// that the first tab must show afterwards. The colleague belongs to the same company as before, so
// for that entry the name on the profile tab reveals the change.
for (const [what, change, sees] of [
  [
    'company',
    async (page: Page) => {
      await openProfile(page);
      await button(page, /^切换企业/).click();
      await button(page.locator('ion-action-sheet'), hemu).click();
      await expect(button(page, /^切换企业/)).toContainText(hemu);
    },
    hemu,
  ],
  ['person', (page: Page) => handOverTo(page, colleague), yunling],
] as const) {
  test(`a tab restarts when another tab changes the ${what}`, async ({ page, context, signIn }) => {
    await signIn(owner);
    await page.goto('./#/trip/trip-list/1');
    await expectInside(page, owner);
    // Pages of one context share cookies and `localStorage`, but each has its own
    // `sessionStorage`, just like two tabs of a browser.
    const other = await context.newPage();
    await other.goto('./');
    await expectInside(other, owner);
    await change(other);
    await expect(heading(page, sees)).toBeVisible();
    // The first tab was on a trip list. An address without a route shows that it started again
    // instead of staying on a page of the former user or company.
    await expect(page).toHaveURL(/\/$/);
    await openTab(page, '我的');
    await expect(page.getByRole('heading', { name: what === 'person' ? '周明轩' : '沈知远' })).toBeVisible();
  });
}

for (const [mobile, finds] of [
  [traveller, '杭州'],
  [colleague, '周明轩'],
] as const) {
  test(`if two tabs lose their login, a new login in one tab counts for both: ${mobile}`, async ({
    page,
    context,
    signIn,
    control,
  }) => {
    await signIn(traveller);
    await openForm(page);
    await choose(page, '添加出发地', '杭州');
    const other = await context.newPage();
    await other.goto('./');
    await expectInside(other, traveller);
    await loseLogin(control);
    await expect(userName(page)).toBeVisible();
    await login(other, mobile);
    await expectInside(other, mobile);
    // Nothing was typed in the first tab, so it must have taken over the login from the other one.
    await expectInside(page, mobile);
    if (mobile !== traveller) await openTab(page, '我的');
    await expect(shownText(page, finds).first()).toBeVisible();
    // The tab in which the user logged in must also be able to load data, not just show a page.
    await openTab(other, '行程');
    await expect(shown(other, '.cf-card').first()).toBeVisible();
  });
}

for (const [way, address, call] of [
  ['a link', `./?usrId=${traveller}`, 'auth.loginForAgent'],
  ['DingTalk', './?corpid=ding123', 'ddtalk.loginByDdTalkCode'],
  ['the office messenger', './', 'wangXin.loginByWangXin'],
] as const) {
  test(`after a logout, ${way} does not sign the user in again`, async ({ page, server, context, control }) => {
    if (address.includes('corpid')) await inDingTalk(page, server, traveller);
    const value = server.platformCode('wangXin', traveller);
    // The other two ways are recognised by their address. This one has a plain address and depends
    // on the cookie, which stays in the browser after the logout.
    if (address === './') await context.addCookies([{ name: 'LtpaToken', value, url: server.url }]);
    await page.goto(address);
    await expectInside(page, traveller);
    // The automatic login may already have called the server, so the number of calls is noted
    // before the logout. It must be the same at the end, although the reload starts the app again
    // under the same conditions.
    const asked = (await control.calls(call)).length;
    await logOut(page);
    await expect(userName(page)).toBeVisible();
    await page.reload();
    await login(page, colleague);
    await expectInside(page, colleague);
    expect(await control.calls(call)).toHaveLength(asked);
  });
}

test('after a change of company, the trips are shown as loading, and not as missing', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(owner);
  await page.goto('./');
  await openTab(page, '行程');
  // The trips of the first company must be loaded before the change, so that there is an old list
  // which could wrongly remain or be taken for an empty one.
  await expect(shown(page, '.cf-card').getByText('杭州-深圳-杭州').first()).toBeVisible();
  await openTab(page, '首页');
  await button(page, yunling).click();
  await button(page.locator('ion-action-sheet'), hemu).click();
  await expect(heading(page, hemu)).toBeVisible();
  // Set after the heading has changed, so the rule doesn't hold back the earlier requests for the
  // first company.
  await control.rules([{ match: 'model.call staff.getApproves', hold: true }]);
  await openTab(page, '行程');
  await expect.poll(() => control.calls('model.call staff.getApproves')).not.toHaveLength(0);
  await expect(page.getByRole('status', { name: '加载中' })).toBeVisible();
});

test('a shared link does not contain the parameters with which the app was opened', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(owner);
  await page.goto('./?corpid=ding123');
  await expectInside(page, owner);
  await openManagement(page, ['员工管理', '添加员工', '分享员工链接']);
  await button(page, '生成链接').click();
  await expect.poll(() => control.calls('model.call staff.createInvitedLinkV2')).toHaveLength(1);
  const [call] = await control.calls('model.call staff.createInvitedLinkV2');
  // Resolving "." against the current address drops the file name, the query and the fragment, and
  // leaves the folder in which the app lies.
  expect(JSON.stringify(call.arguments)).toContain(new URL('.', page.url()).href);
  expect(JSON.stringify(call.arguments)).not.toContain('corpid');
});

for (const late of ['**/workWechat/login', 'https://res.wx.qq.com/**', 'https://g.alicdn.com/dingding/**']) {
  test(`a typed login stays valid when ${late} answers late`, async ({ page, server }) => {
    const isDingTalk = late.includes('dingding');
    if (isDingTalk) await inDingTalk(page, server, traveller);
    // Playwright asks the route registered last first. `hold` therefore has to come after this
    // line and after `inDingTalk`: it delays the request and then falls back to these substitutes,
    // so no real script is loaded.
    await page.route('https://res.wx.qq.com/**', (route) => route.fulfill({ body: '' }));
    const automatic = await hold(page, late);
    const address = isDingTalk ? './?corpid=ding123' : `./?code=${server.platformCode('workWechat', traveller)}`;
    // Don't wait until the page has finished loading, because the browser waits for this late script.
    await page.goto(address, { waitUntil: 'commit' });
    await automatic.isAsked();
    await login(page, rider);
    await expectInside(page, rider);
    await leaveBy(button(page, '我要出差'));
    await choose(page, '添加出发地', '杭州');
    // Released between two choices in the same form. If the late automatic login took effect, it
    // would replace the rider's record or discard the departure chosen before.
    await automatic.release();
    await choose(page, '添加目的地', '北京');
    expect(await stored(page, 'cur_staff')).toContain(rider);
    await expect(shown(page, 'button').getByText('杭州', { exact: true }).first()).toBeVisible();
  });
}

test('a change of company takes effect when the server has accepted it, and not before', async ({
  page,
  signIn,
  control,
}) => {
  // Uses the projects on offer to tell for which company the form works. The dialog is cancelled
  // and must be closed before the next tap, or it would cover the form.
  const expectPayersOf = async (project: string) => {
    await row(page, '部门 / 项目').click();
    await expect(modal(page).getByRole('button', { name: project, exact: true })).toBeVisible();
    await modal(page).getByRole('button', { name: '取消' }).click();
    await closed(page);
  };
  await signIn(owner);
  await page.goto('./');
  await expectInside(page, owner);
  await openProfile(page);
  // The rule combines both: the call first waits, and on release it fails with this message. The
  // test can thus look at the form before the answer and after the refusal.
  await control.rules([{ match: 'auth.setCurrentStaffId', hold: true, error: { code: -1, msg: '系统维护中' } }]);
  const change = button(page, /^切换企业/);
  await change.click();
  await button(page.locator('ion-action-sheet'), hemu).click();
  await expect(change).toHaveAttribute('aria-busy', 'true');
  await back(page);
  await openTab(page, '首页');
  await leaveBy(button(page, '我要出差'));
  await expectPayersOf('智慧园区平台');
  await control.release();
  await expectToast(page, '系统维护中');
  await back(page);
  await leaveBy(button(page, '我要出差'));
  await expectPayersOf('智慧园区平台');
});

test('a change of company without an answer times out, and can be tried again', async ({ page, signIn, control }) => {
  await signIn(owner);
  // The clock must be replaced before the app loads, so that the app's timers run on it and can be
  // moved forward.
  await page.clock.install();
  await page.goto('./');
  await expectInside(page, owner);
  await openProfile(page);
  const change = button(page, /^切换企业/);
  const changeToHemu = async () => {
    await change.click();
    await button(page.locator('ion-action-sheet'), hemu).click();
  };
  // Only the first call gets no answer. The second attempt below reaches the server normally.
  await control.rules([{ match: 'auth.setCurrentStaffId', drop: true, times: 1 }]);
  await changeToHemu();
  // The time may only jump once the call is under way. A timeout that starts after the jump would
  // not expire.
  await expect.poll(() => control.calls('auth.setCurrentStaffId')).toHaveLength(1);
  await page.clock.fastForward(20_000);
  await expect(change).not.toHaveAttribute('aria-busy', 'true');
  await expect(change).toContainText(yunling);
  await changeToHemu();
  await expect(change).toContainText(hemu);
});

test.describe('exactly one login page', () => {
  test('opens when a link is opened with an expired login, and then leads to the linked page', async ({
    page,
    signIn,
    control,
  }) => {
    await signIn(traveller);
    // Resets the server without disconnecting the page, unlike `loseLogin`. The app learns that
    // its login has expired only when a server refuses a request.
    await control.reset();
    await page.goto('./#/trip/trip-list/1');
    await expect(userName(page)).toBeVisible();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await expect(loginPages(page)).toHaveCount(1);
    await login(page, traveller);
    await expectInside(page, traveller);
    await expect(shown(page, '[data-page=TripListPage] .cf-card').first()).toBeVisible();
    await expect(page).toHaveURL(/#\/trip\/trip-list\/1$/);
  });

  test('opens when the app starts with an expired login', async ({ page, signIn, control }) => {
    await signIn(traveller);
    await control.reset();
    await page.goto('./');
    await login(page, traveller);
    await expectInside(page, traveller);
    await expect(heading(page, yunling)).toBeVisible();
  });

  test('opens when the servers refuse a call', async ({ page, signIn, control }) => {
    await signIn(traveller);
    await page.goto('./');
    await expectInside(page, traveller);
    await control.reset();
    await tab(page, '行程').click();
    await expect(userName(page)).toBeVisible();
    await expect(loginPages(page)).toHaveCount(1);
    await login(page, traveller);
    await expectInside(page, traveller);
    await expect(shown(page, '.cf-card').first()).toBeVisible();
  });

  for (const [service, entry] of [
    ['the token service', '机票'],
    ['the car service', '用车订单'],
  ] as const) {
    test(`opens when ${service} is the first to refuse the login, and the user can continue`, async ({
      page,
      signIn,
      control,
    }) => {
      await signIn(traveller);
      await openForm(page);
      // Choosing a city also leaves an entry in the stored history, which is checked at the end.
      // It must survive because the same person logs in again.
      await choose(page, '添加出发地', '杭州');
      await back(page);
      await openTab(page, '我的');
      await control.reset();
      await button(page, entry).click();
      await expectToast(page, '登录已失效，请重新登录');
      await expect(loginPages(page)).toHaveCount(1);
      await login(page, traveller);
      await expectInside(page, traveller);
      await expect(shown(page, '.cf-card').first()).toBeVisible();
      expect(await stored(page, 'history_city')).toContain('杭州');
    });
  }

  test('opens again when the user has closed it, and then taps 点击重试', async ({ page, signIn, control }) => {
    await signIn(owner);
    await page.goto('./');
    await leaveBy(button(page, /待我审批/));
    await expect(shown(page, '.cf-card').first()).toBeVisible();
    await loseLogin(control);
    await expect(userName(page)).toBeVisible();
    await pressBrowserBack(page);
    // Two quick taps could open two login pages. The count of zero at the end shows that none is
    // left below the list after the login.
    await doubleTap(button(page, '加载失败，点击重试'));
    await login(page, owner);
    await expectInside(page, owner);
    await expect(shown(page, 'list-end')).toContainText('加载更多');
    await expect(loginPages(page)).toHaveCount(0);
  });

  test('opens after a lost login if the app was started at its address', async ({ page, control }) => {
    // Here the login address is the app's first page, not one opened on top of another. A later
    // loss of the login must still open a login page.
    await page.goto('./#/login/');
    await button(page, '去登录').click();
    await login(page, traveller);
    await expectInside(page, traveller);
    await expect(tab(page, '首页')).toBeVisible();
    await loseLogin(control);
    await expect(userName(page)).toBeVisible();
    await expect(loginPages(page)).toHaveCount(1);
  });
});
