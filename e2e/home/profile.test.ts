/*
 * Changes the mobile number, email address, password, company and avatar of a signed-in user, and
 * checks both what the profile displays and which calls reach the server. Each test starts on the
 * profile page through one helper. The forms are first submitted with bad input, so the tests also
 * fix the order in which the app checks the fields. Entries stay in a form after a refusal, and
 * later steps build on them.
 */
import { type Page } from '@playwright/test';
import { type SignIn, expect, test } from '../app';
import { login, openProfile, userName } from '../login/screen';
import { takePhoto } from '../photo';
import { answer, back, button, expectToast, heading, leaveBy, tab } from '../screen';

const traveller = '13800000002';
const hemu = '上海禾木设计咨询有限公司';

const confirm = (page: Page) => button(page, '确认').click();

/**
 * Waits for the heading, so a test can use the profile at once. Tests that need the fake clock
 * must install it before this call, because the page is loaded here.
 */
async function startAtProfile(page: Page, signIn: SignIn, mobile = traveller): Promise<void> {
  await signIn(mobile);
  await page.goto('./');
  await openProfile(page);
  await expect(page.getByRole('heading', { name: '个人资料' })).toBeVisible();
}

test('a user changes the mobile number', async ({ page, signIn, control }) => {
  await page.clock.install();
  await startAtProfile(page, signIn);
  await leaveBy(button(page, /^手机号/));
  const mobile = page.getByPlaceholder('请输入11位新手机号');
  const password = page.getByPlaceholder('请输入登录密码确认身份');
  const code = page.getByPlaceholder('请输入验证码');

  // With an empty form, the submit button complains about the password, but the button for the
  // code complains about the number. The two buttons check different fields.
  await confirm(page);
  await expectToast(page, '登录密码不能为空');
  await button(page, '获取验证码').click();
  await expectToast(page, '手机号不能为空');
  await mobile.fill('13800000003');
  await button(page, '获取验证码').click();
  await expectToast(page, '手机号已注册');
  // The registered number was refused before a code was requested, so no message would go to its
  // owner.
  expect(await control.calls('checkcode.getMsgCheckCode')).toHaveLength(0);

  await mobile.fill('13900009999');
  await button(page, '获取验证码').click();
  await expect(page.getByRole('button', { name: /^\d+s$/ })).toBeDisabled();
  // The phone sleeps for a minute. The countdown is still right, because it doesn't count the timer's ticks.
  await page.clock.fastForward(60_000);
  // The pattern accepts 10 to 29 seconds. Even from 29, the next step of 31 seconds passes the end
  // of the countdown, and the button gets its first label back.
  await expect(page.getByRole('button', { name: /^[12]\ds$/ })).toBeVisible();
  await page.clock.fastForward(31_000);
  await expect(button(page, '获取验证码')).toBeVisible();

  await password.fill('abc123');
  await code.fill('654321');
  await confirm(page);
  await expectToast(page, '验证码错误');
  // Only the code is replaced. The number and the password are still in the form after the
  // refusal.
  await code.fill('123456');
  await confirm(page);
  await expectToast(page, '修改成功');
  await expect(page.getByRole('heading', { name: '个人资料' })).toBeVisible();
  await expect(page.getByRole('button', { name: '手机号' })).toContainText('13900009999');
  // The form is closed, so the back button doesn't return to it.
  await back(page);
  await expect(tab(page, '我的')).toBeVisible();
});

test('a user changes the email address and activates it', async ({ page, signIn, control, server }) => {
  await startAtProfile(page, signIn);
  const row = page.getByRole('button', { name: '邮箱' });
  // The address is verified at first, so the unverified mark at the end must come from the change.
  await expect(row.getByRole('img', { name: '已验证' })).toBeVisible();
  await leaveBy(row);
  const [password, email] = [page.getByPlaceholder('请输入登录密码确认身份'), page.getByPlaceholder('邮箱地址')];
  // Both entries are wrong here. The message about the address comes first, and the one about the
  // password appears only when the address is well-formed.
  await password.fill('wrong1');
  await email.fill('lin@new');
  await confirm(page);
  await expectToast(page, '邮箱不能为空且格式须正确');
  await email.fill('lin@new.example');
  await confirm(page);
  await expectToast(page, '密码不正确');
  expect(await control.calls('auth.reSendActiveLink')).toEqual([]);

  await password.fill('abc123');
  // Only the first request for the mail fails. The second tap on the same form must get through
  // without new entries.
  await control.rules([{ match: 'auth.reSendActiveLink', times: 1, error: { code: -500, msg: '邮件发送失败' } }]);
  await confirm(page);
  await expectToast(page, '邮件发送失败');
  await confirm(page);
  await expect(page.getByRole('alertdialog')).toContainText(
    '为保障您的权益和能够及时收到通知消息，请尽快到lin@new.example邮箱进行激活！',
  );
  // Failed calls are recorded too, so the first entry is the refused attempt. It was sent from the
  // same form as the second one.
  const [{ arguments: sent }] = await control.calls('auth.reSendActiveLink');
  const accountId = await page.evaluate(() => localStorage['CF_CURRENT_STAFF_ID']);
  expect(sent).toEqual([{ email: 'lin@new.example', accountId, origin: new URL(server.url).origin, version: 2 }]);
  // The call alone doesn't prove that a mail went out, so the server is also asked for the link
  // that it mailed to this address.
  expect(server.mailedLink('lin@new.example')).toBeTruthy();
  await answer(page, '确定');
  await expect(heading(page, '修改邮箱')).toBeHidden();
  await expect(row).toContainText('lin@new.example');
  await expect(row.getByRole('img', { name: '未验证' })).toBeVisible();
});

test('a user changes the password, and logs in again with the new one', async ({ page, signIn }) => {
  await startAtProfile(page, signIn);
  await leaveBy(button(page, '修改密码'));
  // The order is old password, new password, repetition. The entries of each row below are filled
  // in by the same positions.
  const fields = ['请输入原登录密码', '请输入6-20位字母或数字', '再输入一遍'].map((text) =>
    page.getByPlaceholder(text),
  );
  // Several rows contain two mistakes, which fixes the order of the checks. In the fourth row the
  // new password equals the old one and also differs from its repetition, but the first of these
  // is reported. In the fifth row "a b" is badly formed, but the mismatch is reported. The space
  // in "abc 1234" is a format error. In the last row only the server's check of the old password
  // is left to fail.
  const tries: [entries: string[], message: string][] = [
    [['', '', ''], '登录密码不能为空'],
    [['abc123', '', 'x'], '新密码不能为空'],
    [['abc123', 'abc123', ''], '确认密码不能为空'],
    [['abc123', 'abc123', 'x'], '原密码与新密码不能相同'],
    [['abc123', 'a b', 'x'], '新密码与确认密码不一致'],
    [['abc123', 'abc 1234', 'abc 1234'], '密码格式应为6-20位字母或数字'],
    [['abc124', 'New123', 'New123'], '密码不正确'],
  ];
  for (const [entries, message] of tries) {
    for (const [at, entry] of entries.entries()) await fields[at].fill(entry);
    await confirm(page);
    await expectToast(page, message);
  }
  await expect(fields[0]).toHaveAttribute('type', 'password');
  await page.getByRole('checkbox', { name: '显示密码' }).click();
  for (const field of fields) await expect(field).toHaveAttribute('type', 'text');

  // The last row left "New123" in the other two fields, so correcting the old password is enough
  // to make the form valid.
  await fields[0].fill('abc123');
  await confirm(page);
  await expect(page.getByText('密码修改成功，需要您重新登录')).toBeVisible();
  // The user must log in with the new password even if they close the alert without its button.
  await page.locator('ion-alert').press('Escape');
  await login(page, traveller, 'New123');
  await expect(tab(page, '首页')).toBeVisible();
});

test('the profile shows the data of the selected company, and has a button to log out', async ({ page, signIn }) => {
  await startAtProfile(page, signIn, '13800000001');
  const department = page.getByRole('button', { name: '部门' });
  await expect(department).toContainText('总经理办公室等1个');
  await expect(page.getByText('创建者')).toBeVisible();

  // The stored entry stands for data of the company that the user leaves. The switch must remove
  // it, or it would still be there under the next company.
  await page.evaluate(() => localStorage.setItem('trip_history', '[]'));
  await page.getByRole('button', { name: '切换企业' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: hemu }).click();
  await expectToast(page, '切换成功');
  expect(await page.evaluate(() => localStorage.getItem('trip_history'))).toBeNull();
  await expect(page.getByRole('button', { name: '切换企业' })).toContainText(hemu);
  // This user is marked as creator in the first company but not in the second one, so a label that
  // remained would be stale.
  await expect(page.getByText('创建者')).toBeHidden();

  await button(page, '退出登录').click();
  await expect(userName(page)).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('auth_data'))).toBeNull();

  // Without a "#" part in the address, the next user starts on the first page, even after a reload.
  await expect(page).toHaveURL(/^[^#]*$/);
});

test('a user changes the avatar', async ({ page, signIn, control }) => {
  await startAtProfile(page, signIn);
  const choosePhoto = async () => {
    await page.getByLabel('头像').setInputFiles(await takePhoto(page, 200, 200));
    await button(page, '确定').click();
  };
  const upload = 'POST /upload/ajax-upload-file';
  // The rule is used up by one upload, so the same steps succeed when the photo is chosen again.
  await control.rules([{ match: upload, times: 1, status: 500 }]);
  await choosePhoto();
  await expect(page.getByText('上传失败')).toBeVisible();
  await answer(page, '确定');
  await choosePhoto();
  await expect(page.locator('avatar img')).toHaveAttribute('src', /\/attachments\//);

  // Holds the answer to the next upload only. The upload after it is answered at once and so
  // overtakes it.
  await control.rules([{ match: upload, times: 1, hold: true }]);
  await choosePhoto();
  // Failed, stored and held uploads make three. Without this wait, the rule could catch the newer
  // photo instead of the older one.
  await expect.poll(() => control.calls(upload)).toHaveLength(3);
  // The wait starts before the photo is chosen, so a quick answer isn't missed. The held upload
  // can't answer it, because it is released only later.
  const stored = page.waitForResponse(/ajax-upload-file/);
  await choosePhoto();
  const { fileId } = await (await stored).json();
  await expect(page.locator('avatar img')).toHaveAttribute('src', new RegExp(fileId));
  await control.release();
  await expect(page.getByRole('status', { name: '正在上传' })).toHaveCount(0);
  // Four uploads lead to two changes of the profile. The failed upload adds none, and neither does
  // the older photo whose answer comes after the newer one.
  await expect.poll(() => control.calls('staff.updateStaff')).toHaveLength(2);
});
