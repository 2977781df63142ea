/*
 * Drives the department pages of the sample company through Playwright: listing and searching
 * staff, creating, changing and deleting departments, and moving staff between them. Tests enter
 * through `manage`, which signs in and taps down a path of rows, and then check the screen and,
 * where the number or content of requests matters, what `sentTo` returns. Rules on `control`
 * refuse, hold or replace replies, while a second `TestApp` connection changes data as another
 * client would. A closing modal can swallow taps, so modals have to be gone before a test goes on
 * with the page below.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { people, yunling } from '../../local-server/samples/people';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, sentTo, test } from '../app';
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
  row,
  shown,
  shownText,
} from '../screen';
import { administrator, expectModals, follow, manage, owner } from './management';

const root = '云岭智能科技';
const sales = ['员工管理', '市场营销中心', '华东销售部'];

/**
 * Call this on the page of the department to delete. The root opens afterwards, not the parent,
 * even if the department was three levels down.
 */
async function deleteDepartment(page: Page): Promise<void> {
  await button(page, '部门管理').click();
  await button(page, '删除部门').click();
  await answer(page, '确定');
  await expectModals(page, 0);
  await expect(heading(page, root)).toBeVisible();
}

test('the staff of a department are listed in pages, with sorting and tags, and the search covers the whole company', async ({
  page,
  signIn,
}) => {
  await manage(page, signIn, sales);
  // A locator is looked up again at each use, so this one still fits after more entries load or
  // the order changes.
  const staff = page.getByRole('region', { name: '员工' }).getByRole('button');
  await expect(staff.first()).toContainText(/江小满.*差旅标准.*未激活/);
  // The index counts from zero, so this is the twentieth entry. Bringing it into view makes the
  // list load its next page, up to 26 entries.
  await staff.nth(19).scrollIntoViewIfNeeded();
  await expect(staff).toHaveCount(26);
  await lookOver(page);

  await button(page, '最近加入').click();
  await answer(page, '姓名（Z-A）');
  // The option has full-width brackets but the button showing the chosen order has half-width
  // ones, so the two texts are not interchangeable.
  await expect(button(page, '姓名(Z-A)')).toBeVisible();
  await expect(staff.first()).toContainText('朱婷婷');

  await button(page, '请输入员工姓名').click();
  await page.getByRole('searchbox').fill('江');
  await page.keyboard.press('Enter');
  // With an array, `toHaveText` also checks number and order: exactly these two, although the
  // search began in 华东销售部.
  await expect(modal(page).getByRole('button', { name: '差旅标准' })).toHaveText([/江小满/, /江涛/]);
  await row(modal(page), '江涛').click();
  await expect(shownText(page, '质量管理部').last()).toBeVisible();
});

test('a search finds all matching staff while the user scrolls, and nobody twice', async ({ page, signIn, server }) => {
  // Former staff are left out, because the length of this list is the exact number of results
  // expected below.
  const staff = people.filter(({ company, hasLeft }) => company === yunling && !hasLeft);
  const manager = await TestApp.connect(server, owner);
  // The added 同 gives everybody a common character, so one keyword matches the whole staff and the
  // results need scrolling. The id is derived from the name in the samples, not from the new one.
  const rename = (name: string) =>
    manager.call('staff.updateStaff', { id: sampleId('staff', yunling, name), name: `${name}同` });
  await Promise.all(staff.map(({ name }) => rename(name)));
  manager.close();
  await manage(page, signIn, sales);
  await button(page, '请输入员工姓名').click();
  await page.getByRole('searchbox').fill('同');
  await page.keyboard.press('Enter');
  const found = modal(page).getByRole('button', { name: '差旅标准' });
  // Each attempt scrolls to the entry that is last at that moment, which loads more. The short
  // timeout ends an attempt quickly, so that the next can scroll further; a long one would just
  // wait without scrolling. The count must match exactly, so a person listed twice would keep this
  // from passing.
  await expect(async () => {
    await found.last().scrollIntoViewIfNeeded();
    await expect(found).toHaveCount(staff.length, { timeout: 500 });
  }).toPass();
  await expect(shown(modal(page), 'list-end')).toHaveCount(0);
});

test('former staff are listed at the end of the root department, and are read-only', async ({ page, signIn }) => {
  await manage(page, signIn, ['员工管理', '离职员工 2人']);
  await expect(heading(page, '离职部门')).toBeVisible();
  await expect(row(page, '毛小路')).toBeVisible();
  // A check for absence passes at once on a page that is still loading, so it has to come after a
  // staff row is visible.
  await expect(page.getByRole('button', { name: /请输入员工姓名|最近加入|批量移动/ })).toHaveCount(0);
  await follow(page, '陶然');
  await expect(heading(page, '员工管理')).toBeVisible();
  await expect(button(page, '编辑')).toBeHidden();
});

test('in DingTalk, departments and staff are read-only', async ({ page, signIn }) => {
  // The empty path stops before the department pages, so that the mark on `window` is set before
  // the first of them opens. It can't be set earlier, because loading the app would discard it.
  await manage(page, signIn, []);
  await lookOver(page);
  await page.evaluate(() => Object.assign(window, { ddtalk: {} }));
  await follow(page, '员工管理');
  await expect(row(page, '财务部')).toBeVisible();
  await expect(button(page, '同步通讯录')).toBeVisible();
  await expect(page.getByRole('button', { name: /添加员工|部门管理/ })).toHaveCount(0);
});

test('a double tap creates a department once, and after it is deleted the root department opens', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['员工管理']);
  await button(page, '添加子部门').click();
  await button(page, '完成').click();
  await expectToast(page, '请填写部门名称');
  await page.getByLabel('部门名称').fill('移动组');
  await row(page, '上级部门').click();
  // Goes down one branch, back up and down another, to show that the picker can be left at any
  // level before a parent is chosen.
  await button(page, '市场营销中心的下级部门').click();
  await expect(button(modal(page), '海外业务部')).toBeVisible();
  await lookOver(page);
  await button(page, '返回上级').click();
  await button(page, '产品研发中心的下级部门').click();
  await leaveBy(button(modal(page), '软件研发部'));
  await expect(row(page, '上级部门')).toContainText('软件研发部');
  await lookOver(page);
  const refusal = { code: -500, msg: '部门名称重复' };
  // Refuses one request only, so the same form can be sent again without being filled in again.
  await control.rules([{ match: 'department.createDepartment', times: 1, error: refusal }]);
  await button(page, '完成').click();
  await expectToast(page, refusal.msg);
  await expect(page.getByLabel('部门名称')).toHaveValue('移动组');
  await doubleTap(button(page, '完成'));
  await expectModals(page, 0);

  await follow(page, '产品研发中心', '软件研发部', '移动组 0人');
  // One refused request and one from the double tap. If both taps counted, there would be three.
  expect(await sentTo(control, 'department.createDepartment')).toHaveLength(2);
  await expect(shownText(page, '暂无员工')).toBeVisible();
  await deleteDepartment(page);
  // The root page that opened after the deletion must work like any other: it leads to a
  // department and can be returned to.
  await follow(page, '财务部');
  await expect(heading(page, '财务部')).toBeVisible();
  await back(page);
  await expect(heading(page, root)).toBeVisible();
  await expect(row(page, '财务部')).toBeVisible();
});

test('a page shows the root if its department was deleted on a later page', async ({ page, signIn }) => {
  await manage(page, signIn, ['员工管理']);
  // The second round runs on the page of the first new department, so 筹备一组 becomes a child of 筹备组.
  for (const name of ['筹备组', '筹备一组']) {
    await button(page, '添加子部门').click();
    await page.getByLabel('部门名称').fill(name);
    await leaveBy(button(page, '完成'));
    await follow(page, name);
  }
  await deleteDepartment(page);
  await follow(page, '筹备组');
  await deleteDepartment(page);
  // The history still holds pages that were opened for the deleted departments. Going back to them
  // must show the root instead.
  await back(page);
  await back(page);
  await expect(row(page, '财务部')).toBeVisible();
  // Both deleted names start with 筹备, so this covers the two of them.
  await expect(row(page, '筹备')).toHaveCount(0);
});

test('the settings of a department are checked and saved, and the back key drops the changes', async ({
  page,
  signIn,
  control,
}) => {
  const phone = await FakeShell.install(page);
  await manage(page, signIn, ['员工管理', '财务部']);
  const name = page.getByLabel('部门名称');
  await expect(heading(page, '财务部')).toBeVisible();
  await button(page, '部门管理').click();
  // An empty name, then one with eleven characters, one more than allowed.
  for (const [text, complaint] of [
    ['', '部门名称不能为空'],
    ['一二三四五六七八九十一', '部门名称不能超过10个字'],
  ]) {
    await name.fill(text);
    await button(page, '确认').click();
    await expectToast(page, complaint);
  }
  await name.fill('财务共享中心');
  await row(page, '上级部门').click();
  // Chooses the department as its own parent, which has to be refused.
  await leaveBy(button(modal(page), '财务部'));
  await button(page, '确认').click();
  await expectToast(page, '不能设置该部门为上级部门');
  await phone.pressBack();
  await expectModals(page, 0);
  // The old name shows that the new one, typed before the back key, was dropped. The parent is
  // checked after reopening the form.
  await expect(heading(page, '财务部')).toBeVisible();

  await button(page, '部门管理').click();
  await expect(row(page, '上级部门')).toContainText(root);
  await button(page, '确认').click();
  await expectModals(page, 0);
  await button(page, '部门管理').click();
  await row(page, '部门主管 罗文静').click();
  await expect(row(modal(page), '常青')).toBeVisible();
  await lookOver(page);
  await leaveBy(row(modal(page), '常青'));
  await expect(row(page, '部门主管')).toContainText('常青');
  await lookOver(page);
  await button(page, '确认').click();
  await expectModals(page, 0);
  // Skips the one request that an earlier confirmation sent. The last one holds only the new
  // manager, without the name and parent, which did not change.
  expect((await sentTo(control, 'department.updateDepartment')).slice(1)).toEqual([
    { id: expect.any(String), managerId: expect.any(String) },
  ]);
});

test('a department with a name that is too long can still get a new parent', async ({ page, signIn, control }) => {
  // Eleven characters: creating a department accepts this, though the settings form refuses a
  // newly typed name of that length.
  const name = '华东大区战略客户服务部';
  await manage(page, signIn, ['员工管理']);
  await button(page, '添加子部门').click();
  await page.getByLabel('部门名称').fill(name);
  await button(page, '完成').click();
  await expectModals(page, 0);
  await follow(page, name);
  await button(page, '部门管理').click();
  await row(page, '上级部门').click();
  await leaveBy(button(modal(page), '财务部'));
  await button(page, '确认').click();
  await expectModals(page, 0);
  // The unchanged name is neither complained about nor sent. Otherwise the limit of ten characters
  // would block the new parent.
  expect(await sentTo(control, 'department.updateDepartment')).toEqual([
    { id: expect.any(String), parentId: expect.any(String) },
  ]);
});

test('several staff are moved together, except the manager of the department', async ({ page, signIn, control }) => {
  const phone = await FakeShell.install(page);
  await manage(page, signIn, ['员工管理', '财务部']);
  // A click toggles, so a second call with the same name takes the tick away again.
  const tick = (name: string) => modal(page).getByRole('checkbox', { name }).click();
  await expect(row(page, '常青')).toBeVisible();
  await button(page, '批量移动').click();
  await button(page, '移动到').click();
  await expectToast(page, '请选择要移动的员工');
  await tick('全选');
  await button(page, '移动到').click();
  await expectToast(page, '部门主管不能被移动到其他部门');

  // 全选 had ticked the manager too, and one manager in the selection blocks the whole move. This
  // unticks her and keeps the others.
  await tick('罗文静');
  await lookOver(page);
  await button(page, '移动到').click();
  await tick('行政部');
  // The back key closes only the list of departments; the modal with the selected staff stays,
  // hence the count of one.
  await phone.pressBack();
  await expectModals(page, 1);
  await button(page, '移动到').click();
  await tick('行政部');
  // Cancelling counts as choosing no department, even though 行政部 was ticked.
  await leaveBy(button(modal(page), '取消'));
  await expectToast(page, '目标部门不能为空');

  await button(page, '移动到').click();
  // The list opens without the cancelled choice. If it had been kept, this click would untick 行政部
  // and there would be nothing to remove below.
  await tick('行政部');
  await tick('法务部');
  await lookOver(page);
  await button(page, '行政部 x').click();
  const refusal = { code: -500, msg: '部门人数已满' };
  await control.rules([{ match: 'model.call staff.moveStaffsDepartment', times: 1, error: refusal }]);
  await button(page, '确定').click();
  await expectToast(page, refusal.msg);
  await expectModals(page, 1);
  // A refused move keeps the selected staff, so only the department has to be chosen again.
  await expect(modal(page).getByRole('checkbox', { name: '常青' })).toBeChecked();
  await button(page, '移动到').click();
  await tick('法务部');
  await button(page, '确定').click();
  await expect(heading(page, '法务部')).toBeVisible();
  await follow(page, '常青');
  await expect(heading(page, '员工管理')).toBeVisible();
  // One step back from the staff member leads to 财务部, where the move began, and not to 法务部.
  await back(page);
  await expect(heading(page, '财务部')).toBeVisible();
  // An array with one pattern also demands a single entry: the manager, who stayed behind.
  await expect(page.getByRole('region', { name: '员工' }).getByRole('button')).toHaveText([/罗文静/]);
});

test('staff whom somebody else has already moved disappear from the selection', async ({ page, signIn, server }) => {
  await manage(page, signIn, ['员工管理', '财务部']);
  await button(page, '批量移动').click();
  const tick = (name: string) => modal(page).getByRole('checkbox', { name }).click();
  await tick('常青');
  await button(page, '移动到').click();
  await tick('行政部');

  // The other client moves 常青 after he was ticked here and before the move is confirmed, so this
  // page works with an outdated list.
  const other = await TestApp.connect(server, administrator);
  const department = (name: string) => sampleId('department', yunling, name);
  const batch = { fromDepartmentId: department('财务部'), departmentIds: [department('法务部')] };
  const staffIds = [sampleId('staff', yunling, '常青')];
  const { staffId } = server.signIn(administrator);
  // The arguments are the model, the method, the id of the administrator's staff record and the
  // list of arguments for the method.
  await other.call('model.call', 'staff', 'moveStaffsDepartment', staffId, [{ ...batch, staffIds }]);
  other.close();

  await button(page, '确定').click();
  await expectToast(page, '常青已不在财务部，请重新选择');
  await expect(modal(page).getByRole('checkbox', { name: '罗文静' })).toBeVisible();
  await expect(modal(page).getByRole('checkbox', { name: '常青' })).toHaveCount(0);
  // Shows that the selection itself is empty, and that 常青 was not merely hidden while still being
  // counted.
  await button(page, '移动到').click();
  await expectToast(page, '请选择要移动的员工');
});

test('the page that moves staff opens while the list of staff is still loading', async ({ page, signIn, control }) => {
  // Set before the department opens, or its staff would load before the reply could be held.
  await control.rules([{ match: 'model.call department.getStaffs', hold: true }]);
  await manage(page, signIn, ['员工管理', '财务部']);
  await button(page, '批量移动').click();
  await expect(modal(page).getByRole('status', { name: '加载中' })).toBeVisible();
  await control.release();
  await expect(modal(page).getByRole('checkbox', { name: '常青' })).toBeVisible();
});

test('a department without staff shows that there is nobody to move', async ({ page, signIn, control }) => {
  // Replaces the real staff of 财务部, including the manager, with an empty list.
  await control.rules([{ match: 'model.call department.getStaffs', reply: [] }]);
  await manage(page, signIn, ['员工管理', '财务部']);
  await expect(page.getByText('暂无员工')).toBeVisible();
  await button(page, '批量移动').click();
  await expect(modal(page)).toContainText('该部门没有可以移动的员工');
  await expect(button(page, '移动到')).toHaveCount(0);
});
