/*
 * Delays or loses single answers while the user goes on tapping, and checks that a late answer
 * doesn't open, replace or hide the wrong page. The usual pattern is to hold a call, tap, wait
 * until the call has arrived, act again and only then release it. Without the wait in the middle,
 * the second action could come before the request, and the test would pass without testing
 * anything. Where a time limit matters, a fake clock is installed before the page loads.
 */
import { expect, test } from '../app';
import { takePhoto } from '../photo';
import { FakeShell } from '../fake-shell';
import { login, openProfile, userName } from '../login/screen';
import { answer, back, button, heading, leaveBy, openTab, scrollToEnd, tab } from '../screen';

const traveller = '13800000002';
const ridePolicy = /ridePolicy/;

test('a slow page does not open after the user has selected another tab', async ({ page, signIn }) => {
  await signIn(traveller);
  await page.goto('./');
  await openTab(page, '我的');
  // The function that resolves the promise is taken out of it, so the test can decide when the
  // page gets its answer. A promise runs its callback at once, so the variable is set before it is
  // used.
  let answerNow!: () => void;
  const tapped = new Promise<void>((resolve) => (answerNow = resolve));
  await page.route(ridePolicy, (route) => tapped.then(() => route.continue()));
  // Both waits of this test are started before the action that triggers them, because they notice
  // only later events.
  const asked = page.waitForRequest(ridePolicy);
  await button(page, '用车').click();
  await asked;
  await openTab(page, '首页');
  const answered = page.waitForResponse(ridePolicy);
  answerNow();
  await answered;
  // A page that opened late would now cover the tabs, so this tab must still be reachable.
  await openTab(page, '行程');
  await expect(tab(page, '行程')).toBeVisible();

  // The promise stays resolved, so requests now pass without delay. The second tap shows that the
  // page does open if the user stays on the tab.
  await openTab(page, '我的');
  await leaveBy(button(page, '用车'));
  await expect(tab(page, '我的')).toBeHidden();
});

test('a password change without an answer leads to the login page', async ({ page, signIn, control }) => {
  await page.clock.install();
  await signIn(traveller);
  await page.goto('./');
  await openProfile(page);
  await leaveBy(button(page, '修改密码'));
  await page.getByPlaceholder('请输入原登录密码').fill('abc123');
  await page.getByPlaceholder('请输入6-20位字母或数字').fill('New123');
  await page.getByPlaceholder('再输入一遍').fill('New123');
  await control.rules([{ match: 'staff.modifyPwd', hold: true }]);
  await button(page, '确认').click();
  await expect(page.locator('.page-cover')).toBeVisible();
  // The back button must not leave the form while the change is under way and its outcome is
  // unknown.
  await page.goBack();
  await expect(heading(page, '修改密码')).toBeVisible();
  // Moves the fake clock on by 20 seconds and fires the timers on the way, so the time limit is
  // reached without a real wait.
  await page.clock.runFor(20_000);
  await expect(page.getByText('如果登录不了，请用原密码')).toBeVisible();
  await answer(page, '查看登录页');
  await control.release();
  await expect(userName(page)).toBeVisible();
  // The login succeeds with the new password, so the change took effect although the app never got
  // an answer in time.
  await login(page, traveller, 'New123');
  await expect(tab(page, '首页')).toBeVisible();
});

test('if the connection breaks while the mobile number is changed, the profile then shows the new number', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(traveller);
  await page.goto('./');
  await openProfile(page);
  await leaveBy(button(page, /^手机号/));
  await page.getByPlaceholder('请输入登录密码确认身份').fill('abc123');
  await page.getByPlaceholder('请输入11位新手机号').fill('13900009999');
  await button(page, '获取验证码').click();
  await expect(button(page, /^\d+s$/)).toBeVisible();
  await page.getByPlaceholder('请输入验证码').fill('123456');
  await control.rules([{ match: 'staff.modifyMobile', hold: true }]);
  await button(page, '确认').click();
  // The change must have reached the server before the connection is cut. Otherwise the new number
  // might never be stored.
  await expect.poll(() => control.calls('staff.modifyMobile')).toHaveLength(1);
  // The cut comes before the release. In the other order, the answer could still reach the app,
  // and the outcome would not be in doubt.
  await control.disconnect();
  await control.release();
  await answer(page, '查看个人资料');
  await expect(button(page, /^手机号/)).toContainText('13900009999');
});

test('if a new avatar is not stored, an alert appears and all pages keep the old one', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await signIn(traveller);
  await page.goto('./');
  await openProfile(page);
  await page.getByLabel('头像').setInputFiles(await takePhoto(page, 200, 200));
  // Only the change of the profile is held. The upload of the photo before it is answered as
  // usual.
  await control.rules([{ match: 'staff.updateStaff', hold: true }]);
  await button(page, '确定').click();
  await expect.poll(() => control.calls('staff.updateStaff')).toHaveLength(1);
  await page.clock.runFor(20_000);
  await expect(page.getByRole('alertdialog', { name: '错误' })).toBeVisible();
  await answer(page, '确定');
  await back(page);
  // This user had no photo before, so the page behind the profile must not contain an image
  // either.
  await expect(page.locator('.person avatar img')).toHaveCount(0);
});

test('a travel policy that is still loading is not shown as missing', async ({ page, signIn, control }) => {
  await signIn(traveller);
  await page.goto('./');
  // The rule is set before the tab opens, so it also catches a request that is made ahead of the
  // tap.
  await control.rules([{ match: 'model.call staff.getTravelPolicy', hold: true }]);
  await openTab(page, '我的');
  await button(page, '差旅标准').click();
  // While the policy is held, the page has its general title. The name of the policy replaces it
  // after the release.
  await expect(heading(page, '差旅标准')).toBeVisible();
  await control.release();
  await expect(heading(page, '标准差旅标准')).toBeVisible();
});

test('after two quick taps in the list of notifications, the last one opens', async ({ page, signIn, control }) => {
  await signIn('13800000001');
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, /^通知/));
  await leaveBy(button(page, /系统通知/));
  await scrollToEnd(page);
  // Holds only the call of the first tap. The second notification opens at once, before the first
  // one has its answer.
  await control.rules([{ match: 'notice.updateNoticeAccount', times: 1, hold: true }]);
  await button(page, /差旅标准调整说明/).click();
  await leaveBy(button(page, /请完善个人信息/));
  await control.release();
  await expect(heading(page, '个人资料')).toBeVisible();
  // One step back must lead to the list. If the late answer had opened the first notification as
  // well, that page would be in between.
  await back(page);
  await expect(button(page, /差旅标准调整说明/)).toBeVisible();
});

test('the login page also opens if the user goes back during the logout', async ({ page, signIn, control }) => {
  await FakeShell.install(page);
  await signIn(traveller);
  await page.goto('./');
  await openProfile(page);
  await control.rules([{ match: 'auth.destroyJpushId', hold: true }]);
  await button(page, '退出登录').click();
  // The logout is now waiting for this answer, so the step back falls in the middle of it.
  await expect.poll(() => control.calls('auth.destroyJpushId')).toHaveLength(1);
  await back(page);
  await control.release();
  await expect(userName(page)).toBeVisible();
});
