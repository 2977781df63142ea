import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { answer, back, button, expectToast, leaveBy, openTab } from '../screen';

const yunling = '杭州云岭智能科技有限公司';
const hemu = '上海禾木设计咨询有限公司';

const waiting = (page: Page) => page.getByRole('button', { name: '待我审批' });

test('the home page reloads whenever it appears, and keeps the old data if that fails', async ({
  page,
  signIn,
  control,
}) => {
  const number = 'model.call staff.getWaitApproveTripNumber';
  await control.rules([
    { match: 'company.getCompany', times: 1, error: { code: -500, msg: '系统错误' } },
    { match: number, reply: 5 },
  ]);
  await signIn('13800000003');
  await page.goto('./');
  await expect(page.getByRole('heading', { name: yunling })).toBeVisible();
  await expect(waiting(page)).toHaveText('待我审批5');

  await control.rules([{ match: number, reply: 0 }]);
  await leaveBy(waiting(page));
  await back(page);
  await expect(waiting(page)).toHaveText('待我审批');

  await control.rules([{ match: number, reply: 7 }]);
  await openTab(page, '行程');
  await openTab(page, '首页');
  await expect(waiting(page)).toHaveText('待我审批7');

  const failing = ['company.getSelfCompanies', number].map((match) => ({
    match,
    error: { code: -500, msg: '系统错误' },
  }));
  await control.rules(failing);
  const before = (await control.calls('company.getSelfCompanies')).length;
  await openTab(page, '行程');
  await openTab(page, '首页');
  await expect.poll(async () => (await control.calls('company.getSelfCompanies')).length).toBeGreaterThan(before + 1);
  await expect(page.getByRole('heading', { name: yunling })).toBeVisible();
  await expect(waiting(page)).toHaveText('待我审批7');
});

test('the title of the home page is the name of its tab if the company fails to load', async ({
  page,
  signIn,
  control,
}) => {
  const error = { code: -500, msg: '系统错误' };
  await control.rules([{ match: 'company.getCompany', error }]);
  await signIn('13800000003');
  await page.goto('./');
  await expect(page.getByRole('heading', { name: '首页', exact: true })).toBeVisible();
  await control.rules([]);
  await openTab(page, '行程');
  await openTab(page, '首页');
  await expect(page.getByRole('heading', { name: yunling })).toBeVisible();
});

test('the tabs 首页 and 我的 load the data of the user again if no answer arrives', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await signIn('13800000003');
  for (const [tab, shown] of [
    ['首页', page.getByRole('heading', { name: yunling })],
    ['我的', page.getByRole('heading', { name: '周明轩' })],
  ] as const) {
    await page.goto('about:blank');
    await page.goto('./#/tabs');
    await control.rules([{ match: 'staff.getStaff', drop: true }]);
    const asked = async () => (await control.calls('staff.getStaff')).length;
    const before = await asked();
    await page.reload();
    await openTab(page, tab);
    await expect.poll(asked).toBeGreaterThan(before);
    await control.rules([]);
    await page.clock.runFor(6000);
    await expect(shown).toBeVisible();
  }
});

test('after a switch to another company, the user no longer has the rights of the old one', async ({
  page,
  signIn,
}) => {
  await signIn('13800000001');
  await page.goto('./');
  const title = page.getByRole('heading').getByRole('button');
  await expect(title).toHaveText(yunling);
  await openTab(page, '我的');
  await expect(page.getByRole('button', { name: '企业管理' })).toBeVisible();
  await openTab(page, '首页');

  const sheet = page.locator('ion-action-sheet');
  await page.evaluate(() => localStorage.setItem('trip_history', '[]'));
  for (const choice of ['取消', hemu]) {
    await title.click();
    // The user's third company doesn't allow a login, so it isn't listed.
    await expect(sheet.getByRole('button')).toHaveText([yunling, hemu, '取消']);
    await answer(page, choice);
  }
  await expectToast(page, '切换成功');
  expect(await page.evaluate(() => localStorage.getItem('trip_history'))).toBeNull();
  await expect(title).toHaveText(hemu);
  await openTab(page, '我的');
  await expect(page.getByRole('heading', { name: '沈知远' })).toBeVisible();
  await expect(page.getByRole('button', { name: '企业管理' })).toBeHidden();
});

test('a user who must change the first password is sent to the login page', async ({ page, signIn, control }) => {
  await signIn('13800000002');
  await page.evaluate(() => {
    const login = JSON.parse(localStorage['auth_data']);
    localStorage['auth_data'] = JSON.stringify({ ...login, is_need_change_pwd: true });
  });
  await page.goto('./');
  await expect(page.getByPlaceholder('密码')).toBeVisible();
  expect(await control.calls('company.getSelfCompanies')).toEqual([]);
});

test('the tab 我的 shows the data of the user, and keeps the old number of coins if that fails to load', async ({
  page,
  signIn,
  control,
}) => {
  const number = 'model.call staff.getWaitApproveTripNumber';
  await control.rules([{ match: number, reply: 100 }]);
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  const requests = page.getByRole('button', { name: '出差请示' });
  await expect(requests).toHaveText('出差请示 99+');
  await expect(page.getByRole('heading', { name: '林晓舟' })).toBeVisible();
  await expect(page.getByRole('button', { name: '帆币 1.2万+' })).toBeVisible();
  await lookOver(page);

  const coins = /coin\/account/;
  await control.rules([{ match: number, reply: 0 }]);
  await page.route(coins, (route) => route.fulfill({ json: { code: -1 } }));
  const answered = page.waitForResponse(coins);
  await openTab(page, '首页');
  await openTab(page, '我的');
  await answered;
  await expect(requests).toHaveText('出差请示');
  await expect(page.getByRole('button', { name: '帆币 1.2万+' })).toBeVisible();
});

test('after a switch to another company, the tab 我的 shows no number of the old one', async ({
  page,
  signIn,
  control,
}) => {
  const number = 'model.call staff.getWaitApproveTripNumber';
  await control.rules([{ match: number, reply: 7 }]);
  await signIn('13800000001');
  await page.goto('./');
  await openTab(page, '我的');
  const requests = page.getByRole('button', { name: '出差请示' });
  await expect(requests).toHaveText('出差请示 7');

  await page.route(/coin\/account/, (route) => route.abort());
  await control.rules([{ match: number, hold: true }]);
  await openTab(page, '首页');
  await page.getByRole('button', { name: yunling }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: hemu }).click();
  await expectToast(page, '切换成功');
  await openTab(page, '我的');
  await expect(requests).toHaveText('出差请示');
  await expect(page.getByRole('button', { name: '帆币 –' })).toBeVisible();
});

test('a tap on the card in the tab 我的 opens the profile, and its buttons open their own pages', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  const path = () => new URL(page.url()).hash;

  await expect(page.getByRole('heading', { name: '林晓舟' })).toBeVisible();
  const { x, y } = (await page.getByText('出行(次)').boundingBox())!;
  await page.mouse.click(x, y);
  await expect.poll(path).toBe('#/home/staff-info');
  await expect(button(page, '我的卡包')).toBeHidden();
  await pressBrowserBack(page);
  await page.getByRole('button', { name: '我的卡包' }).click();
  await expect.poll(path).toBe('#/card-coupons/card-coupons');
});

for (const [mobile, reason] of [
  ['13800000001', '请设置用车制度'],
  ['13800000003', '用车制度已停用'],
]) {
  test(`a user who can't call a car reads the reason: ${reason}`, async ({ page, signIn }) => {
    await signIn(mobile);
    await page.goto('./');
    await openTab(page, '我的');
    await expect(page.getByRole('heading', { name: '我的订单' })).toBeVisible();
    await button(page, '用车').click();
    await expect(page.getByRole('alertdialog')).toContainText(reason);
  });
}
