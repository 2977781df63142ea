/*
 * Checks how staff members are added by hand, edited, deleted and invited by link, both on the
 * page and in the calls that reach the server. The paths byHand and byLink lead manage to the two
 * ways of adding people. Where data has to change outside the page, a TestApp connects to the same
 * server as a second client. Rules are set before the tap they are meant for, and sentTo and
 * control.calls show afterwards what was sent, in order, so a repeated or superfluous call makes a
 * test fail.
 */
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/samples/people';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, sentTo, test } from '../app';
import { choose } from '../application/form';
import { FakeShell } from '../fake-shell';
import { lookOver } from '../look-over';
import {
  answer,
  back,
  button,
  doubleTap,
  expectToast,
  heading,
  leaveBy,
  modal,
  openTab,
  row,
  shownText,
} from '../screen';
import { administrator, enter, expectModals, follow, manage, owner } from './management';

const byHand = ['员工管理', '添加员工', '手动添加'];
const byLink = ['员工管理', '添加员工', '分享员工链接'];

test('a staff member is added, invited again and deleted', async ({ page, signIn, control }) => {
  // Signs in as an administrator, because the refusal to change a role is only shown to somebody
  // who is not the creator.
  await manage(page, signIn, byHand, administrator);
  await row(page, '角色').click();
  await expectToast(page, '你不是创建者，无法修改角色');
  await enter(page, '林晓舟', '13800000002');
  await button(page, '保存').click();
  await expectToast(page, '该员工已加入本企业！');

  // The name and the number are typed in a form that the app has to tidy. The bullet • becomes the
  // middle dot · that is expected in the list, and 135 1234 5678 is sent as 13512345678.
  await enter(page, '古丽•阮青', '135 1234 5678');
  await page.getByRole('radio', { name: '女' }).click();
  await doubleTap(button(page, '保存'));
  await expectToast(page, '保存成功');
  await expect(button(page, '批量添加员工')).toBeVisible();
  await expectModals(page, 0);
  await leaveBy(button(page, '批量添加员工'));
  await expectToast(page, '请在中台员工管理批量导入');
  // The lengths of the arrays must match too. So one entry proves that neither the second tap nor
  // the attempt with the number of an existing member has created anybody.
  expect(await sentTo(control, 'staff.createStaff')).toMatchObject([
    { mobile: '13512345678', sex: 2, roleId: 1, isNeedChangePwd: true, avatarColor: expect.stringMatching(/^#/) },
  ]);

  await follow(page, '古丽·阮青');
  await expect(shownText(page, '古丽·阮青（未激活）')).toBeVisible();
  await button(page, '重新邀请').click();
  await expectToast(page, '激活短信发送成功');
  await button(page, '删除').click();
  await answer(page, '确定');
  await expectToast(page, '删除成功');
  await expect(row(page, '离职员工')).toContainText('3人');
  await expect(row(page, '古丽·阮青')).toBeHidden();
});

test('the form keeps its values after a refusal, and is emptied for the next person after a save', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, byHand);
  await control.rules([{ match: 'staff.createStaff', times: 1, error: { code: -500, msg: '名额已满' } }]);
  const name = page.getByLabel('姓名');
  // With 9 digits instead of 11, the number is refused by the app itself. The list of sent calls
  // below has no entry for this attempt.
  await enter(page, '阮青', '135123456');
  await button(page, '保存并添加下一个').click();
  await expectToast(page, '手机号格式不正确');
  await enter(page, '阮青', '13512345678');
  await button(page, '保存并添加下一个').click();
  await expectToast(page, '名额已满');
  await expectModals(page, 0);
  await expect(name).toHaveValue('阮青');
  // The first round saves 阮青 after the refusal and then fills in 阮红, and the second round saves
  // 阮红. What is filled in at the end of the second round is not saved. With the refused attempt,
  // this makes three calls: 阮青, 阮青, 阮红.
  for (const next of ['保存并添加下一个', '保存']) {
    await button(page, next).click();
    await expect(name).toHaveValue('');
    await expectModals(page, 0);
    await enter(page, '阮红', '13512345679');
  }
  expect(await sentTo(control, 'staff.createStaff')).toMatchObject([
    { name: '阮青' },
    { name: '阮青' },
    { name: '阮红' },
  ]);
  // Each of the two people gets a single invitation.
  expect(await control.calls('model.call company.addStaffManual')).toHaveLength(2);
});

test('a new staff member gets into the selected department even if requests fail', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, byHand);
  const joining = 'model.call staff.addDepartment';
  await enter(page, '阮青', '13512345678');
  await row(page, '部门').click();
  await modal(page).getByRole('checkbox', { name: '法务部' }).click();
  await leaveBy(button(page, '确定'));
  // The staff member has already been created when this call is refused, so the next save must
  // carry on from there and not create a second person.
  await control.rules([{ match: joining, times: 1, error: { code: -500, msg: '系统繁忙' } }]);
  await button(page, '保存').click();
  await expectToast(page, '系统繁忙');
  await expectModals(page, 0);
  // The person exists under the old name by now. The new name has to reach the server by another
  // call than staff.createStaff, which is counted below.
  await page.getByLabel('姓名').fill('阮小青');

  await control.rules([{ match: joining, times: 1, drop: true }]);
  await button(page, '保存').click();
  // The refused call was the first and the dropped one is the second. The connection may only be
  // cut after the second has been sent.
  await expect.poll(() => control.calls(joining)).toHaveLength(2);
  await control.disconnect();
  // No tap comes after the disconnect, so the app has to finish the save by itself once it is
  // connected again.
  await expectToast(page, '保存成功');
  expect(await control.calls('staff.createStaff')).toHaveLength(1);
  await back(page);
  await follow(page, '法务部', '阮小青');
  await expect(shownText(page, '法务部').last()).toBeVisible();
});

test('the page of a push notification only opens after a save has ended', async ({ page, signIn, control }) => {
  const phone = await FakeShell.install(page);
  await manage(page, signIn, ['员工管理', '添加员工']);
  await lookOver(page);
  await follow(page, '手动添加');
  await control.rules([{ match: 'model.call company.addStaffManual', hold: true }]);
  await enter(page, '阮青', '13512345678');
  await button(page, '保存').click();
  // The notice is tapped while the invitation is still on hold. The heading checked next shows
  // that the form stays in front until the save has ended.
  await phone.tapNotice('https://example.com/#/home/staff-info/');
  await expect(heading(page, '添加员工')).toBeVisible();
  await control.release();
  await expectToast(page, '保存成功');
  await expect(heading(page, '个人资料')).toBeVisible();
  await back(page);
  await follow(page, '分享员工链接');
  await expect(button(page, '生成链接')).toBeVisible();
});

test('the form for a staff member only opens after all of its data is loaded', async ({
  page,
  signIn,
  control,
  faults,
}) => {
  await manage(page, signIn, ['员工管理', '人力资源部', '郑可欣']);
  const error = { code: -500, msg: '系统繁忙' };
  await control.rules([{ match: 'model.call company.getDefaultTravelPolicy', times: 2, error }]);
  await button(page, '编辑').click();
  await expectToast(page, '系统繁忙');
  // Exactly one fault is expected. Taking it out leaves the array empty, so that only unexpected
  // faults remain in it.
  expect(faults.splice(0)).toHaveLength(1);
  await expect(heading(page, '员工管理')).toBeVisible();
  // The rule is used up by now, so the same button opens the form with the person's values filled
  // in.
  await follow(page, '编辑');
  await expect(page.getByLabel('姓名')).toHaveValue('郑可欣');
});

test('a row of the form fits into one line on the narrowest iPhones, where text is 17 px high', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await manage(page, signIn, ['员工管理', '人力资源部', '郑可欣', '编辑']);
  // Set after the form is open, because loading another document would discard a style that is set
  // by script.
  await page.evaluate(() => (document.documentElement.style.fontSize = '17px'));
  const departments = row(page, '部门');
  const label = (await departments.getByText('部门', { exact: true }).boundingBox())!;
  const count = (await departments.getByText('1个').boundingBox())!;
  // Both texts share a line if the count starts above the bottom of the label. If the label begins
  // at 100 and is 24 high, a count that wraps starts at 124 or lower, and the check fails.
  expect(count.y).toBeLessThan(label.y + label.height);
});

test('role, policy and departments are changed together, and nothing else is sent', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['员工管理', '人力资源部', '郑可欣', '编辑']);
  await expect(button(page, '保存并添加下一个')).toBeHidden();
  await lookOver(page);
  await row(page, '角色').click();
  await answer(page, '员工');
  await row(page, '差旅标准').click();
  await answer(page, '高管差旅标准');
  await row(page, '部门').click();
  await modal(page).getByRole('checkbox', { name: '法务部' }).click();
  await leaveBy(button(page, '确定'));
  // Taking away the administrator role needs a confirmation. The first save is cancelled and must
  // send nothing, so the single update below comes from the second.
  await button(page, '保存').click();
  await expect(shownText(page, '确认要取消TA的管理员身份吗?')).toBeVisible();
  await answer(page, '取消');
  await button(page, '保存').click();
  await answer(page, '确定');

  await expect(heading(page, '编辑员工')).toHaveCount(0);
  await expect(shownText(page, '人力资源部等2个')).toBeVisible();
  await expect(shownText(page, '人力资源部、法务部')).toBeVisible();
  await lookOver(page);
  // With toEqual, an additional field such as the unchanged name would fail the test. The
  // departments are not part of this call, so the two texts above are the check for them.
  expect(await sentTo(control, 'staff.updateStaff')).toEqual([
    { id: expect.any(String), roleId: 1, travelPolicyId: expect.any(String) },
  ]);
});

test('a staff member whose name is too long and whose number is missing can still be edited', async ({
  page,
  signIn,
  control,
  server,
}) => {
  const name = '阿卜杜热合曼';
  const values = { id: sampleId('staff', yunling, '常青'), name, mobile: '' };
  // Another client stores these values directly, because the test needs a person whom the form
  // itself would not accept.
  await (await TestApp.connect(server, owner)).call('staff.updateStaff', values);
  await manage(page, signIn, ['员工管理', '财务部', name, '编辑']);
  // The form offers no field for the number, so the user could not add the missing one. It must
  // not prevent the save.
  await expect(page.getByLabel('手机号')).toHaveCount(0);
  await page.getByRole('radio', { name: '女' }).click();
  await button(page, '保存').click();
  await expectToast(page, '保存成功');
  await expect(heading(page, '编辑员工')).toHaveCount(0);
  // The setup above uses the same call, so only the last entry belongs to the form. It contains
  // the changed sex alone, and the overlong name is not sent again.
  expect((await sentTo(control, 'staff.updateStaff')).at(-1)).toEqual({ id: values.id, sex: 2 });
});

test('after the manager of a department is renamed, other pages show the new name', async ({ page, signIn }) => {
  await manage(page, signIn, ['员工管理', '总经理办公室'], administrator);
  await button(page, '部门管理').click();
  await row(page, '部门主管').click();
  await leaveBy(row(modal(page), '方子墨'));
  await button(page, '确认').click();
  await expectModals(page, 0);
  await follow(page, '方子墨', '编辑');
  await page.getByLabel('姓名').fill('方墨');
  await button(page, '保存').click();
  await expect(heading(page, '编辑员工')).toHaveCount(0);
  // Goes back four times, with below running from 4 to 1, until the tabs can be reached.
  for (let below = 4; below; below--) await back(page);

  await openTab(page, '首页');
  await leaveBy(button(page, '我要出差'));
  await choose(page, '部门 / 项目', '总经理办公室');
  await row(page, '审批人').click();
  // 方墨 is not a part of 方子墨, so a list of approvers that still has the old name does not match.
  await expect(modal(page).getByRole('button', { name: /方墨.*部门主管/ })).toBeVisible();
});

test('a refused save keeps the old role, and staff without a department get the root department', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['员工管理', '财务部', '常青', '编辑']);
  // Only the first save is refused. The second goes through and shows which changes the form still
  // holds.
  await control.rules([{ match: 'staff.updateStaff', times: 1, error: { code: -1, msg: '不能修改角色' } }]);
  await page.getByLabel('姓名').fill('常长青');
  await row(page, '角色').click();
  await answer(page, '管理员');
  await row(page, '部门').click();
  await button(page, '财务部 x').click();
  await leaveBy(button(page, '确定'));
  // The only department was removed, and the root department takes its place, so the count is
  // still 1.
  await expect(row(page, '部门')).toContainText(/云岭智能科技\s*1个/);
  await button(page, '保存').click();
  await expectToast(page, '不能修改角色');
  await expectModals(page, 0);
  await expect(button(page, '角色 员工')).toBeVisible();
  await button(page, '保存').click();
  await expect(heading(page, '员工管理')).toBeVisible();
  // Entry 0 is the refused call. The second one only contains the name, because the role went back
  // to the old value after the refusal and is no longer a change.
  expect((await sentTo(control, 'staff.updateStaff'))[1]).toEqual({ id: expect.any(String), name: '常长青' });
});

test('a double tap creates one invitation link, which is copied, and stays until it is really stopped', async ({
  page,
  context,
  signIn,
  control,
}) => {
  // The test reads the clipboard itself to compare it with the address, which the browser only
  // allows with this permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await manage(page, signIn, byLink);
  // Set early, but it does nothing until the first attempt to stop the link.
  await control.rules([{ match: 'staff.updateInvitedLink', times: 1, error: { code: -500, msg: '停用失败' } }]);
  await doubleTap(button(page, '生成链接'));
  // The link is valid for 24 hours, and the countdown has already begun. The seconds depend on how
  // fast the test runs, so they are left open.
  await expect(page.getByRole('timer')).toHaveText(/^23:59:\d\d$/);
  await expect(page.getByRole('img', { name: '二维码' })).toBeVisible();
  await lookOver(page);
  expect(await control.calls('model.call staff.createInvitedLinkV2')).toHaveLength(1);
  const address = await page.getByLabel('邀请链接').inputValue();
  await button(page, '分享链接').click();
  await expect(button(page, '复制链接')).toBeVisible();
  await lookOver(page);
  await leaveBy(button(page, '复制链接'));
  await expectToast(page, '链接已复制');
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(address);

  await button(page, '立即停用').click();
  await expectToast(page, '停用失败');
  await expect(page.getByLabel('邀请链接')).toHaveValue(address);
  // Opens the page anew, so what it shows can't be left over from the tap before.
  const reopen = async () => {
    await back(page);
    await follow(page, '分享员工链接');
  };
  await reopen();
  await button(page, '立即停用').click();
  await expect(button(page, '生成链接')).toBeVisible();
  await reopen();
  await expect(button(page, '生成链接')).toBeVisible();
});

test('the page follows another phone that stops or creates invitation links', async ({
  page,
  signIn,
  control,
  server,
}) => {
  const otherPhone = await TestApp.connect(server, '13800000001');
  const { staffId } = otherPhone.root.authenticated as { staffId: string };
  // Creates a link for this staff member directly on the server, without the page taking part.
  const makeLink = () =>
    otherPhone.call<{ id: string }>('model.call', 'staff', 'createInvitedLinkV2', staffId, [server.url]);
  const stopOnOtherPhone = (id: string) => otherPhone.call('staff.updateInvitedLink', { id, status: 0 });
  const address = page.getByLabel('邀请链接');
  const link = (id: string) => expect(address).toHaveValue(new RegExp(id));

  await manage(page, signIn, byLink);
  await button(page, '生成链接').click();
  // Takes the id out of the address: the part between one/ and the next slash, so one/abc/x gives
  // abc. Without a match, the test fails here.
  const own = /one\/([^/]+)/.exec(await address.inputValue())![1];
  // The two links are created one after the other, so others[1] is the newer one.
  const others = [await makeLink(), await makeLink()].map(({ id }) => id);
  await stopOnOtherPhone(own);
  await expect(button(page, '生成链接')).toBeVisible();
  await stopOnOtherPhone(others[0]);
  // Tells the page that its visibility has changed, as if the user had come back to it. It then
  // has to find others[1], the only link that is still active.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await link(others[1]);

  // A third link is created while the page still shows others[1]. After that one is stopped,
  // others[2] is the only one left to show.
  others.push((await makeLink()).id);
  await button(page, '立即停用').click();
  await link(others[2]);
  // The answer is lost, so the page must ask the server whether the link was stopped.
  await page.clock.install();
  // The server still stops the link, and only its answer gets lost.
  await control.rules([{ match: 'staff.updateInvitedLink', drop: 'answer' }]);
  await button(page, '立即停用').click();
  // Calls of both phones count: two by the other phone, one by the page for others[1], and this
  // one for others[2].
  await expect.poll(() => control.calls('staff.updateInvitedLink')).toHaveLength(4);
  const looks = async () => (await control.calls('staff.getInvitedLinks')).length;
  const before = await looks();
  await page.clock.runFor(20_000);
  await expect.poll(looks).toBeGreaterThan(before);
  // The last active link was stopped although its answer was lost, so the page must offer to
  // create one.
  await expect(button(page, '生成链接')).toBeVisible();
  otherPhone.close();
});

test('after an invitation link expires, the user can create a new one', async ({ page, signIn }) => {
  await page.clock.install();
  await manage(page, signIn, byLink);
  await button(page, '生成链接').click();
  await expect(page.getByRole('img', { name: '二维码' })).toBeVisible();
  // A full day is more than the remaining time of the countdown, which starts below 24 hours.
  await page.clock.fastForward('24:00:00');
  await expect(button(page, '生成链接')).toBeVisible();
});

test('the installed app sends the invitation to a WeChat chat', async ({ page, signIn, server }) => {
  const phone = await FakeShell.install(page);
  await manage(page, signIn, byLink);
  await button(page, '生成链接').click();
  await button(page, '分享链接').click();
  // The pattern accepts both ways of adding the text to an sms link, ?body= and ?&body=.
  await expect(page.getByRole('link', { name: '通过短信发送' })).toHaveAttribute('href', /^sms:\?&?body=%E6%B2%88/);
  await button(page, '分享到微信').click();
  await expectToast(page, '分享成功');
  // Turned into one string, so the checks don't depend on how the arguments of the call are
  // nested.
  const shared = JSON.stringify(phone.callsOf('share'));
  expect(shared).toContain(`"${server.url}#/login/invited-staff-one/`);
  expect(shared).toMatch(/沈知远邀请您注册澄帆商旅.*加入杭州云岭智能科技有限公司,共同开启智能商旅!/);
});
