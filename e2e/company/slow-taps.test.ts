/*
 * Checks that staff and department management stays correct while an answer from the server is
 * slow, lost or refused. The usual path is that a rule holds a call, a tap triggers it, and the
 * test looks at the page before and after control.release lets the call go on. A rule has to be
 * set before the tap it is meant for. Tests that skip the 20-second wait install the page's clock
 * before manage opens the app, because fastForward only moves the timers of that clock.
 */
import { type Page } from '@playwright/test';
import { type Control, type SignIn, expect, test } from '../app';
import { FakeShell } from '../fake-shell';
import { answer, back, button, expectToast, heading, leaveBy, modal, openTab, row, shownText } from '../screen';
import { approvalSwitch, enter, expectModals, flipApproval, follow, manage } from './management';

const refused = { code: -500, msg: '系统错误' };

test('a user who adds or deletes something can only leave after the answer, and then sees the new list', async ({
  page,
  signIn,
  control,
}) => {
  const phone = await FakeShell.install(page);
  await manage(page, signIn, ['员工管理']);
  /** The back key must not close the page before the server has answered. */
  const whileHeld = async (match: string, tap: () => Promise<void>) => {
    // Used up by one call, so a later call of the same name goes through.
    await control.rules([{ match, times: 1, hold: true }]);
    await tap();
    // The cover has to be there before the back key is pressed. Otherwise the presses could arrive
    // before the call has started, and would rightly close the form.
    await expect(page.locator('.page-cover')).toBeVisible();
    for (let times = 0; times < 3; times++) await phone.pressBack();
    await expect(page.locator('.page-cover')).toBeVisible();
    await control.release();
    await expectModals(page, 0);
  };

  await button(page, '添加子部门').click();
  await page.getByLabel('部门名称').fill('移动组');
  await whileHeld('department.createDepartment', () => button(page, '完成').click());
  await follow(page, '移动组');
  await button(page, '部门管理').click();
  // Deleting asks for confirmation, so the held call only starts with the second tap in here.
  await whileHeld('department.deleteDepartment', async () => {
    await button(page, '删除部门').click();
    await answer(page, '确定');
  });
  // This row exists in any case, so it shows that the list is loaded. Without it, the count of 0
  // below would also pass on a list that is still empty.
  await expect(row(page, '财务部')).toBeVisible();
  await expect(row(page, '移动组')).toHaveCount(0);
  await back(page);
  await button(page, '添加员工').click();
  await follow(page, '手动添加');
  await enter(page, '阮青', '13512345678');
  await whileHeld('staff.createStaff', () => button(page, '保存').click());
  await expectToast(page, '保存成功');
  await back(page);
  await follow(page, '阮青');
  await whileHeld('staff.deleteStaff', async () => {
    await button(page, '删除').click();
    await answer(page, '确定');
  });
  await expectToast(page, '删除成功');
  await expect(row(page, '财务部')).toBeVisible();
  await expect(row(page, '阮青')).toHaveCount(0);
});

/** `call` gets no answer. After the timeout, the user opens the list of staff. */
async function addUntilTimeout(page: Page, signIn: SignIn, control: Control, call: string): Promise<void> {
  await page.clock.install();
  await manage(page, signIn, ['员工管理']);
  await button(page, '添加员工').click();
  await follow(page, '手动添加');
  await enter(page, '阮青', '13512345678');
  // Without a limit on its uses, the rule holds the call until a test releases it.
  await control.rules([{ match: call, hold: true }]);
  await button(page, '保存').click();
  // The call must be on its way before the clock jumps. Otherwise the app's timeout would only
  // start after the jump, and the alert would not appear.
  await expect.poll(() => control.calls(call)).toHaveLength(1);
  await page.clock.fastForward(20_000);
  await answer(page, '查看员工管理');
}

test('a new staff member gets a department even if the user no longer waits for the answer', async ({
  page,
  signIn,
  control,
}) => {
  await addUntilTimeout(page, signIn, control, 'staff.createStaff');
  await control.release();
  // The department is added by a separate call after the first answer. It must still be sent
  // although the form was left before that answer came.
  await expect.poll(() => control.calls('model.call staff.addDepartment')).toHaveLength(1);
});

test('after a timeout, a late invitation shows no message in the staff list', async ({ page, signIn, control }) => {
  await addUntilTimeout(page, signIn, control, 'model.call company.addStaffManual');
  await expect(row(page, '财务部')).toBeVisible();
  const read = async () => (await control.calls('model.call company.getRootDepartment')).length;
  // Counted before the release, so the reads that opened the list don't count as the new one.
  const before = await read();
  await control.release();
  await expect.poll(read, 'the list is read again').toBeGreaterThan(before);
  await follow(page, '财务部', '常青');
  // Checked only after the list was read again and two more pages were opened, so that a late
  // message has had time to appear. The empty array covers a page where toasts was not set.
  expect(await page.evaluate('window.toasts ?? []')).toEqual([]);
});

test('if no answer arrives for a new department, the user is sent to the list, and no overlay stays open', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await manage(page, signIn, ['员工管理']);
  await control.rules([{ match: 'department.createDepartment', hold: true }]);
  await button(page, '添加子部门').click();
  await page.getByLabel('部门名称').fill('移动组');
  await button(page, '完成').click();
  await expect(page.locator('.page-cover')).toBeVisible();
  await page.clock.fastForward(20_000);
  await expect(button(page, '查看员工管理')).toBeVisible();
  // The alert closes when the late answer arrives.
  await control.release();
  await expectModals(page, 0);
  await expect(row(page, '移动组')).toBeVisible();
  // These steps tap through the pages to the tab bar, so they also fail if an overlay is left on
  // top.
  await back(page);
  await back(page);
  await openTab(page, '首页');
});

test('if the connection breaks while something is added, the user is sent to the list', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['员工管理']);
  /** Breaks the connection before the server handles the call, so the app gets no answer. */
  const cutOff = async (match: string, tap: () => Promise<void>) => {
    await control.rules([{ match, times: 1, hold: true }]);
    await tap();
    // The call must have arrived before the connection breaks, or there would be nothing on hold
    // that the server can still handle.
    await expect.poll(() => control.calls(match)).toHaveLength(1);
    await control.disconnect();
    await expect(page.getByRole('alertdialog', { name: '还没有收到结果' })).toBeVisible();
    await control.release();
    await answer(page, '查看员工管理');
    await expectModals(page, 0);
  };

  await button(page, '添加子部门').click();
  await page.getByLabel('部门名称').fill('移动组');
  await cutOff('department.createDepartment', () => button(page, '完成').click());
  // The new department is in the list although the app got no answer to its call, so the list was
  // read again from the server.
  await expect(row(page, '移动组')).toBeVisible();
  await button(page, '添加员工').click();
  await follow(page, '手动添加');
  await enter(page, '阮青', '13512345678');
  await cutOff('staff.createStaff', () => button(page, '保存').click());
  await expect(row(page, '移动组')).toBeVisible();
});

test('after a timeout, all pages show the data of the server, and the open form keeps what the user has typed', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await manage(page, signIn, ['审批设置']);
  /** The app's call times out. The server only handles it after `control.release()`. */
  const giveUp = async (match: string, tap: () => Promise<void>) => {
    await control.rules([{ match, times: 1, hold: true }]);
    await tap();
    await expect.poll(() => control.calls(match)).toHaveLength(1);
    await page.clock.fastForward(20_000);
    await expectToast(page, '连接超时，请重试');
  };

  await giveUp('model.call company.changeOA', async () => {
    await approvalSwitch(page).click();
    await answer(page, '确定');
  });
  // The server has not handled the change yet, so the switch must show the old state again and not
  // the one that the user asked for.
  await expect(approvalSwitch(page)).toBeChecked();
  // The app still offers to turn approval off, which shows that it takes approval as turned on.
  // Cancelling leaves the held call as the only change.
  await flipApproval(page, '关闭审批功能', '取消');
  await control.release();
  await expect(approvalSwitch(page)).not.toBeChecked();

  await back(page);
  await follow(page, '员工管理', '财务部');
  await button(page, '部门管理').click();
  await page.getByLabel('部门名称').fill('财务共享中心');
  await giveUp('department.updateDepartment', () => button(page, '确认').click());
  await expect(page.getByLabel('部门名称')).toHaveValue('财务共享中心');
  // The heading behind the open form keeps the old name, because the server has not renamed the
  // department. It is covered by the form, so hidden elements have to be included.
  await expect(page.getByRole('heading', { name: '财务部', includeHidden: true })).toHaveCount(1);
  await page.goBack();
  await expectModals(page, 0);
  await back(page);
  await expect(row(page, '财务部')).toBeVisible();
  await control.release();
  // The late change reaches the list without any tap by the user.
  await expect(row(page, '财务共享中心')).toBeVisible();
});

test('a slow page does not open on top of a page that the user has opened later', async ({ page, signIn, control }) => {
  await manage(page, signIn, ['员工管理', '财务部']);
  await button(page, '部门管理').click();
  // Holds the data for the page of the manager, so that the tap on the next row overtakes it.
  await control.rules([{ match: 'model.call department.getStaffs', times: 1, hold: true }]);
  await row(page, '部门主管').click();
  await row(page, '上级部门').click();
  await expect(heading(page, '选择部门')).toBeVisible();
  await control.release();
  await leaveBy(button(modal(page), '取消'));
  await expect(heading(page, '部门管理')).toBeVisible();
  // The one modal left is the form of the department. A second one would be the late page of the
  // manager.
  await expectModals(page, 1);
});

test('if a staff member fails to load again after going back, the old data stays', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['员工管理', '财务部']);
  // Limited to two refusals, so that the reload by the user can succeed.
  await control.rules([{ match: 'model.call staff.getDepartments', times: 2, error: refused }]);
  await follow(page, '常青');
  await button(page, '重新加载').click();
  // The data must have been shown once. Otherwise there would be no old data to keep when the next
  // load fails.
  await expect(page.getByText('财务部').last()).toBeVisible();
  await leaveBy(button(page, '编辑'));
  await control.rules([{ match: 'model.call staff.getDepartments', error: refused }]);
  await back(page);
  await expect(shownText(page, '常青').first()).toBeVisible();
  await expect(button(page, '编辑')).toBeVisible();
});
