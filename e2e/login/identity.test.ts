import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { hemu, people, yunling } from '../../local-server/samples/people';
import { type LocalServer } from '../../local-server/server';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, test } from '../app';
import { fillInRoute, openForm, stay } from '../application/form';
import { pressBrowserBack } from '../navigation/browser-back';
import { button, doubleTap, expectToast, heading, leaveBy, openTab, row, shown, tab } from '../screen';
import { expectInside, login, loginAsNewcomer, loseLogin, openProfile, password, stored, userName } from './screen';

const [owner, traveller, newcomer] = ['13800000001', '13800000002', '13800000004'];
const tokenLogin = 'POST /cloud-auth/login';

const storedToken = async (page: Page) => JSON.parse((await stored(page, 'token_data')) ?? '{}').token;

/** The token of the request that the tab 我的 sends when it opens. */
async function sentToken(page: Page): Promise<string | undefined> {
  const request = page.waitForRequest(/coin\/account/);
  await openTab(page, '我的');
  return (await request).headers()['x-auth-token'];
}

/**
 * Holds back the token service's next answer until the returned function is called. The app may request another token
 * meanwhile.
 */
async function holdTokenReply(page: Page) {
  let release!: () => void;
  let end!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  const answered = new Promise<void>((resolve) => (end = resolve));
  await page.route(
    '**/cloud-auth/login',
    async (route) => {
      const response = await route.fetch();
      await released;
      await route.fulfill({ response });
      end();
    },
    { times: 1 },
  );
  return () => {
    release();
    return answered;
  };
}

test('a token that arrives after a logout is not used for the next user', async ({ page, signIn }) => {
  await signIn(owner);
  const release = await holdTokenReply(page);
  await page.goto('./');
  await openProfile(page);
  await doubleTap(button(page, '退出登录'));
  await login(page, traveller);
  await expectInside(page, traveller);
  const own = await storedToken(page);
  await release();
  expect([await sentToken(page), await storedToken(page)]).toEqual([own, own]);
});

test('an automatic login never uses the stored token of the former user', async ({ page, signIn, control }) => {
  await signIn(owner);
  await page.goto('./');
  await expectInside(page, owner);
  // When the servers no longer accept a login, the app removes only this key.
  await page.evaluate(() => localStorage.removeItem('auth_data'));
  await control.rules([{ match: tokenLogin, status: 503 }]);
  await page.goto(`./?usrId=${traveller}`);
  await expectToast(page, /系统错误/);
  await page.goto('./');
  await expectInside(page, traveller);
  expect(await sentToken(page)).toBeUndefined();
});

test('an error of the token service does not log the user out', async ({ page, signIn, control }) => {
  await signIn(traveller);
  await page.evaluate(() => localStorage.setItem('trip', '{}'));
  await control.rules([{ match: tokenLogin, status: 500, body: { message: 'Internal Server Error' } }]);
  await page.goto('./');
  await expectInside(page, traveller);
  expect(await stored(page, 'trip')).toBe('{}');
  await expect(tab(page, '首页')).toBeVisible();
});

test('after a refusal by the token service or its gateway, the user logs in again and finds the unfinished application', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(traveller);
  await openForm(page);
  await fillInRoute(page);
  await page.evaluate(() => localStorage.removeItem('token_data'));
  await control.rules([{ match: tokenLogin, times: 1, status: 403, body: '<html>Forbidden</html>' }]);
  await button(page, '提交审批').click();
  await expectToast(page, '登录已失效，请重新登录');
  await login(page, traveller);
  await expectInside(page, traveller);
  await expect(stay(page)).toContainText('拜访客户并洽谈明年的合同');
});

test('a change of company takes effect everywhere, although the app reconnects meanwhile', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(owner);
  await page.goto('./');
  await expectInside(page, owner);
  await openProfile(page);
  const release = await holdTokenReply(page);
  const askedBefore = (await control.calls(tokenLogin)).length;
  await page.getByRole('button', { name: '切换企业' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: hemu }).click();
  await expect.poll(async () => (await control.calls(tokenLogin)).length).toBeGreaterThan(askedBefore);

  await page.evaluate(() =>
    document.addEventListener('CONNECT_SUCCESS', () => (document.body.dataset['link'] = 'again')),
  );
  await control.disconnect();
  await expect(page.locator('body')).toHaveAttribute('data-link', 'again');
  await release();
  await expectToast(page, '切换成功');
  await expect(page.getByRole('button', { name: '切换企业' })).toContainText(hemu);
  const staffId = sampleId('staff', hemu, '沈知远');
  expect(await stored(page, 'CF_CURRENT_STAFF_ID')).toBe(staffId);
  const switches = await control.calls('auth.setCurrentStaffId');
  expect(switches.map((call) => call.arguments)).toEqual([[{ staffId }], [{ staffId }]]);
});

test('the login page opens after a lost login, although the app was started at a login address', async ({
  page,
  control,
}) => {
  await page.goto('./#/login/index');
  await button(page, '去登录').click();
  // The login page stays open until the login is complete, however long that takes.
  await control.rules([{ match: 'auth.setCurrentStaffId', hold: true }]);
  await login(page, traveller);
  await expect.poll(() => control.calls('auth.setCurrentStaffId')).toHaveLength(1);
  await expect(password(page)).toHaveValue('abc123');
  await control.release();
  await expectInside(page, traveller);
  await expect(heading(page, yunling)).toBeVisible();
  await loseLogin(control);
  await login(page, traveller);
  await expect(tab(page, '首页')).toBeVisible();
});

for (const [overlay, taps] of [
  ['ion-modal', ['我要反馈', /\d{4}-\d\d-\d\d/]],
  ['ion-alert', ['用车']],
  ['ion-action-sheet', ['个人信息', /^切换企业/]],
] as const) {
  test(`a lost login closes the ${overlay} that would cover the login page`, async ({ page, signIn, control }) => {
    await signIn(owner);
    await page.goto('./');
    await expectInside(page, owner);
    await openTab(page, '我的');
    for (const name of taps) await button(page, name).click();
    await expect(page.locator(overlay)).toBeVisible();
    await loseLogin(control);
    await expect(page.locator(overlay)).toHaveCount(0);
    await expect(button(page, '登录')).toBeVisible();
  });
}

test('a user who goes back from the forced password change can open the login page again', async ({ page }) => {
  await page.goto('./');
  await login(page, newcomer);
  // The login page appears twice, because the app opens it again when the user goes back.
  for (const sign of [page.getByText('第一次登录系统请修改初始密码'), userName(page), userName(page)]) {
    await expect(sign).toBeVisible();
    const present = await sign.elementHandle();
    await pressBrowserBack(page);
    await present!.waitForElementState('hidden');
  }
  await expect(button(page, '去登录')).toBeVisible();
  await expect(userName(page)).toBeHidden();
});

test('with the initial password, links open no page; after the password change, the last linked page opens', async ({
  page,
}) => {
  const change = page.getByText('第一次登录系统请修改初始密码');
  await page.goto('./');
  await login(page, newcomer);
  await expect(change).toBeVisible();
  await page.goto('./config.json');
  await page.goto('./#/trip/create');
  await login(page, newcomer);
  await expect(change).toBeVisible();
  await page.evaluate(() => (location.hash = '#/trip/trip-list/1'));
  await button(page, '退出登录').click();
  await expect(userName(page)).toBeVisible();
  expect(await stored(page, 'auth_data')).toBeNull();
  await expect(button(page, '登录')).toBeEnabled();
  await loginAsNewcomer(page, newcomer);
  await expect(shown(page, '[data-page=TripListPage]')).toBeVisible();
  await expect(page.locator('[data-page=CreatePage]')).toHaveCount(0);
});

test('after the phone has deleted the stored data, a tap opens the login page, and the user can continue', async ({
  page,
  signIn,
}) => {
  await signIn(traveller);
  await page.goto('./#/trip/trip-list/1');
  await expectInside(page, traveller);
  // This button only exists after its card has loaded.
  const trip = shown(page, '[data-page=TripListPage] .cf-card').getByRole('button').first();
  await trip.evaluate(() => (localStorage.clear(), sessionStorage.clear()));
  await trip.click();
  await expectToast(page, '登录已失效，请重新登录');
  await expect(userName(page)).toBeVisible();
  await pressBrowserBack(page);
  await trip.click();
  await login(page, traveller);
  await expectInside(page, traveller);
  await expect(trip).toBeVisible();
});

async function dismiss(server: LocalServer, name: string, company: string): Promise<void> {
  const manager = await TestApp.connect(server, people.find((person) => person.company === company)!.mobile);
  await manager.call('staff.deleteStaff', { id: sampleId('staff', company, name) });
  manager.close();
}

/** Simulates the user's return to the app, after which pages load their data again. */
const comeBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

test.describe('a user who was removed from the company', () => {
  test('sees the reason on the login page, at once or at the next visit', async ({ page, signIn, server, control }) => {
    await signIn(traveller);
    await page.goto('./');
    await expectInside(page, traveller);
    const storage = await page.evaluate(() => ({ ...localStorage }));
    await dismiss(server, '林晓舟', yunling);
    await comeBack(page);
    await expectToast(page, '您所在的企业不允许登录，请联系企业管理员');
    await expect(userName(page)).toBeVisible();
    expect(await stored(page, 'auth_data')).toBeNull();

    await page.goto('./config.json');
    await page.evaluate((items) => Object.assign(localStorage, items), storage);
    await page.goto('./');
    await expectToast(page, '您所在的企业不允许登录，请联系企业管理员');
    await expect(userName(page)).toBeVisible();
    expect(await control.calls('auth.setCurrentStaffId')).toEqual([]);
  });

  test('finds the unfinished application after getting access again', async ({ page, signIn, control }) => {
    await signIn(traveller);
    await openForm(page);
    await fillInRoute(page);
    await control.rules([
      { match: 'company.getSelfCompanies', reply: [] },
      { match: '*', error: { code: -58, msg: '该账号不允许登录' } },
    ]);
    await row(page, '部门 / 项目').click();
    await expectToast(page, '您所在的企业不允许登录，请联系企业管理员');
    await control.rules([]);
    await login(page, traveller);
    await leaveBy(button(page, '我要出差'));
    await expect(stay(page)).toContainText('拜访客户并洽谈明年的合同');
  });

  test('is switched to another of their companies', async ({ page, signIn, server, control }) => {
    const actInHemu = (id: string) => localStorage.setItem('CF_CURRENT_STAFF_ID', id);
    const expectYunling = async () => {
      await expectToast(page, `您已不能进入原来的企业，已切换到${yunling}`);
      await expect(button(page, yunling)).toBeVisible();
      expect(await stored(page, 'CF_CURRENT_STAFF_ID')).toBe(sampleId('staff', yunling, '沈知远'));
    };
    await signIn(owner);
    await page.evaluate(actInHemu, sampleId('staff', hemu, '沈知远'));
    await page.goto('./');
    await expect(button(page, hemu)).toBeVisible();
    await expectInside(page, owner);
    await dismiss(server, '沈知远', hemu);
    await comeBack(page);
    await expectYunling();
    expect(await control.calls('auth.setCurrentStaffId'), 'once for all refusals').toHaveLength(1);

    await page.goto('./config.json');
    await page.evaluate(actInHemu, sampleId('staff', hemu, '沈知远'));
    await page.goto('./');
    await expectYunling();
  });
});
