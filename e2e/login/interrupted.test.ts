import { type Page } from '@playwright/test';
import { yunling } from '../../local-server/samples/people';
import { type Control, expect, test } from '../app';
import { shortenTimeouts } from '../shorten-timeouts';
import { pressBrowserBack } from '../navigation/browser-back';
import { button, expectToast, heading, newToasts } from '../screen';
import { expectInside, login, password } from './screen';

const traveller = '13800000002';

test.beforeEach(({ page }) => page.route('https://res.wx.qq.com/**', (route) => route.abort()));

/** Closes the app while this call has no answer yet. */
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
  test(`a login goes on when the app was closed during ${call} and opens again`, async ({ page, control }) => {
    await control.rules([{ match: call, drop: true }]);
    await page.goto('./');
    await login(page, traveller);
    await closeDuring(call, page, control);
    await page.goto('./');
    await expectHome(page, traveller);
    expect(await control.calls('auth.login')).toHaveLength(1);
  });
}

test('so does the login of a messaging client, which opens the app with another code', async ({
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

test('a link signs its user in anew where the servers have forgotten the login before', async ({ page, control }) => {
  await control.rules([{ match: 'auth.setCurrentStaffId', drop: true }]);
  await page.goto(`./?usrId=${traveller}`);
  await closeDuring('auth.setCurrentStaffId', page, control);
  await control.reset();
  await page.goto(`./?usrId=${traveller}`);
  await expectHome(page, traveller);
});

test('going back during a login does not end it, and nothing says that it is lost', async ({ page, control }) => {
  await control.rules([{ match: 'staff.getStaffsByAccountId', hold: true }]);
  await page.goto('./');
  await login(page, traveller);
  await expect.poll(() => control.calls('staff.getStaffsByAccountId')).not.toHaveLength(0);
  await pressBrowserBack(page);
  await expect(button(page, '登录')).toHaveAttribute('aria-busy', 'true');
  await expect(password(page)).toHaveValue('');
  await control.release();
  await expectHome(page, traveller);
});

test('the login of a messaging client goes on when the answer about the staff record is lost', async ({
  page,
  control,
}) => {
  await page.addInitScript(shortenTimeouts);
  await control.rules([{ match: 'auth.setCurrentStaffId', drop: 'answer', times: 1 }]);
  await page.goto(`./?usrId=${traveller}`);
  await expectHome(page, traveller);
});

for (const call of ['staff.getStaffsByAccountId', 'company.getCompany']) {
  test(`a link signs the user in, and no answer to ${call} arrives: the user is told`, async ({ page, control }) => {
    await page.addInitScript(shortenTimeouts);
    await control.rules([{ match: call, drop: true }]);
    await page.goto(`./?usrId=${traveller}`);
    await expectToast(page, '连接超时，请重试');
    await expect(button(page, '登录')).toHaveAttribute('aria-busy', 'false');
  });
}
