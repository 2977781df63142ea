import { type Page } from '@playwright/test';
import { yunling } from '../../local-server/samples/people';
import { type Control, expect, test } from '../app';
import { shortenTimeouts } from '../shorten-timeouts';
import { pressBrowserBack } from '../navigation/browser-back';
import { choose, openForm } from '../application/form';
import { button, expectToast, heading, newToasts, row } from '../screen';
import { expectInside, inDingTalk, login, loseLogin, password, stored, userName } from './screen';

const [traveller, colleague] = ['13800000002', '13800000003'];

test.beforeEach(({ page }) => page.route('https://res.wx.qq.com/**', (route) => route.abort()));

/** Closes the app before this call is answered. */
async function closeDuring(call: string, page: Page, control: Control): Promise<void> {
  await expect.poll(() => control.calls(call)).not.toHaveLength(0);
  await page.goto('./config.json');
  await page.evaluate(() => sessionStorage.clear());
  await control.rules([]);
}

async function expectHome(page: Page, mobile: string): Promise<void> {
  await expectInside(page, mobile);
  await expect(heading(page, yunling)).toBeVisible();
  expect(await newToasts(page)).toEqual([]);
}

for (const call of ['staff.getStaffsByAccountId', 'auth.setCurrentStaffId']) {
  test(`a login continues after the app was closed during ${call}`, async ({ page, control }) => {
    await control.rules([{ match: call, drop: true }]);
    await page.goto('./');
    await login(page, traveller);
    await closeDuring(call, page, control);
    await page.goto('./');
    await expectHome(page, traveller);
    expect(await control.calls('auth.login')).toHaveLength(1);
  });
}

test('the login of a messaging client continues, although the client opens the app with a new code', async ({
  page,
  server,
  control,
}) => {
  const newAddress = () => `./?code=${server.platformCode('workWechat', traveller)}`;
  await control.rules([{ match: 'auth.setCurrentStaffId', drop: true }]);
  await page.goto(newAddress());
  await closeDuring('auth.setCurrentStaffId', page, control);
  await page.goto(newAddress());
  await expectHome(page, traveller);
});

test('a link signs its user in again if the servers have forgotten the interrupted login', async ({
  page,
  control,
}) => {
  await control.rules([{ match: 'auth.setCurrentStaffId', drop: true }]);
  await page.goto(`./?usrId=${traveller}`);
  await closeDuring('auth.setCurrentStaffId', page, control);
  await control.reset();
  await page.goto(`./?usrId=${traveller}`);
  await expectHome(page, traveller);
});

test('going back after the password was checked does not end the login, and shows no message', async ({
  page,
  control,
}) => {
  const call = 'staff.getStaffsByAccountId';
  await control.rules([{ match: call, hold: true }]);
  await page.goto('./');
  await login(page, traveller);
  await expect.poll(() => control.calls(call)).not.toHaveLength(0);
  await pressBrowserBack(page);
  await expect(password(page)).toHaveValue('');
  await expect(button(page, '登录')).toHaveAttribute('aria-busy', 'true');
  await control.release();
  await expectHome(page, traveller);
});

test('going back before the password is checked ends the login', async ({ page, control }) => {
  await control.rules([{ match: 'auth.login', hold: true, times: 1 }]);
  await page.goto('./');
  await login(page, traveller);
  await expect.poll(() => control.calls('auth.login')).toHaveLength(1);
  await pressBrowserBack(page);
  await expect(password(page)).toHaveValue('');
  await control.release();
  // An answer to this later call shows that the first login was answered, too.
  await login(page, colleague, 'wrong');
  await expectToast(page, '账号或密码不正确');
  await expect(userName(page)).toHaveValue(colleague);
  await expect(button(page, '登录')).toHaveAttribute('aria-busy', 'false');
  expect([await stored(page, 'auth_data'), await stored(page, 'last_login_user')]).toEqual([null, null]);
});

test('a form stays as it is if the user goes back to it before the password is checked', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(traveller);
  await openForm(page);
  await choose(page, '添加出发地', '杭州');
  await loseLogin(control);
  await control.rules([{ match: 'auth.login', hold: true, times: 1 }]);
  await login(page, traveller);
  await expect.poll(() => control.calls('auth.login')).toHaveLength(1);
  await pressBrowserBack(page);
  await expect(userName(page)).toBeHidden();
  await control.release();
  await button(page, '重新加载').click();
  await login(page, traveller);
  await expect(row(page, '出发地')).toContainText('杭州');
});

test('a user who logs in while the app continues the login of somebody else gets their own account', async ({
  page,
  control,
}) => {
  await control.rules([{ match: 'auth.setCurrentStaffId', drop: true }]);
  await page.goto('./');
  await login(page, traveller);
  await closeDuring('auth.setCurrentStaffId', page, control);
  // After `release()`, the new login (`auth.login`) is answered one second later than the old one.
  await control.rules([
    { match: 'POST /cloud-auth/login', hold: true },
    { match: 'auth.login', hold: true, delay: 1000 },
  ]);
  await page.goto('./');
  await expect.poll(() => control.calls('POST /cloud-auth/login')).toHaveLength(1);
  await login(page, colleague);
  await expect.poll(() => control.calls('auth.login')).toHaveLength(2);
  await control.release();
  await expectHome(page, colleague);
});

test('after going back, a typed login counts, and not the automatic login of somebody else', async ({
  page,
  server,
  control,
}) => {
  const calls = ['ddtalk.loginByDdTalkCode', 'auth.login'];
  await control.rules([
    { match: calls[0], hold: true },
    { match: calls[1], hold: true, delay: 1000 },
  ]);
  await inDingTalk(page, server, traveller);
  await page.goto('./?corpid=ding123');
  await expect.poll(() => control.calls(calls[0])).toHaveLength(1);
  await pressBrowserBack(page);
  await expect.poll(() => control.calls(calls[0])).toHaveLength(2);
  await login(page, colleague);
  await expect.poll(() => control.calls(calls[1])).toHaveLength(1);
  await control.release();
  await expectHome(page, colleague);
});

test('an automatic login continues although the answer to auth.setCurrentStaffId is lost', async ({
  page,
  control,
}) => {
  await page.addInitScript(shortenTimeouts);
  await control.rules([{ match: 'auth.setCurrentStaffId', drop: 'answer', times: 1 }]);
  await page.goto(`./?usrId=${traveller}`);
  await expectHome(page, traveller);
});

for (const call of ['staff.getStaffsByAccountId', 'company.getCompany']) {
  test(`an automatic login without an answer to ${call} ends with a message`, async ({ page, control }) => {
    await page.addInitScript(shortenTimeouts);
    await control.rules([{ match: call, drop: true }]);
    await page.goto(`./?usrId=${traveller}`);
    await expectToast(page, '连接超时，请重试');
    await expect(button(page, '登录')).toHaveAttribute('aria-busy', 'false');
  });
}
