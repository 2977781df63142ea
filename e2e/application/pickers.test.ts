/*
 * Checks how the pickers of the application form load, search, limit, cancel and remember choices.
 * Before a test starts, a user signs in and opens the form. The steps go through choose and
 * search, and wait for closed before they read a result from the form. Where the timing or a
 * failure of the server matters, a rule is set in control ahead of the tap that causes the
 * request, and release lets the held answers go.
 */
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { answer, expectToast, modal, openTab, row, tab, tapTwice } from '../screen';
import { choose, closed, openForm, search, stay } from './form';

test.beforeEach(async ({ page, signIn }) => {
  await signIn('13800000002');
  await openForm(page);
});

test('the approver and the cost centres depend on the payer', async ({ page, control }) => {
  await expect(row(page, '结算中心')).toHaveCount(0);
  await choose(page, '部门 / 项目', '医疗影像云');
  await expect(row(page, '审批人')).toHaveText(/审批人\s*\(不可修改\)\s*沈知远/);
  await expect(row(page, '审批人')).toBeDisabled();

  await row(page, '部门 / 项目').click();
  await expect(modal(page).getByRole('heading')).toHaveText(['费用归属', '已选择:', '部门', '项目']);
  await lookOver(page);
  await search(page, '华东');
  // The name matches any button that contains 华东, while the array demands exactly these two
  // results in this order.
  await expect(modal(page).getByRole('button', { name: '华东' })).toHaveText(['华东渠道拓展', '华东销售部']);
  await modal(page).getByRole('button', { name: '华东销售部' }).click();
  await closed(page);
  // The anchor at the start matters. The name has to follow the label directly, so a leftover
  // (不可修改) from the payer chosen before would fail here.
  await expect(row(page, '审批人')).toHaveText(/^审批人\s*周明轩/);
  await expect(row(page, '结算中心')).toContainText('请选择结算中心');
  // The first payer asks with type 1, the department with type 0. The arrays must also have the
  // same length, so opening the picker again and searching in it may not add a third request.
  expect((await control.calls('POST /api/v1/approveuser/get')).map(({ body }) => body)).toMatchObject([
    { type: 1 },
    { type: 0 },
  ]);

  await choose(page, '结算中心', '云岭智能科技', 'radio');
  // Opens the picker again just to see the stored choice as the checked radio. Leaving it with 取消
  // must not clear the cost centre.
  await row(page, '结算中心').click();
  await expect(page.getByRole('radio', { checked: true })).toHaveText('云岭智能科技');
  await lookOver(page);
  await modal(page).getByRole('button', { name: '取消' }).click();
  await closed(page);
  await expect(row(page, '结算中心')).toContainText('云岭智能科技');
});

test('the user finds an approver by search or in the organisation', async ({ page, control }) => {
  await choose(page, '部门 / 项目', '华东销售部');
  await row(page, '审批人').click();
  await expect(modal(page).getByRole('button', { name: /周明轩.*部门主管/ })).toBeVisible();
  await lookOver(page);
  // The keyword consists of the pinyin initials of the person's name, so the search has to match
  // more than the written characters.
  await search(page, 'GQY');
  await modal(page).getByRole('button', { name: '顾清扬' }).click();
  await expect(row(page, '审批人')).toContainText('顾清扬');
  await closed(page);

  await row(page, '审批人').click();
  await expect(modal(page).getByRole('button', { name: /已选择 顾清扬.*沈知远 管理员/ })).toBeVisible();
  await modal(page).getByRole('button', { name: '华东销售部' }).click();
  const title = modal(page).getByRole('heading', { level: 1 });
  // The pattern wants some text, a space and a travel standard. That tells the buttons of people
  // from the buttons of departments, which stand in the same modal.
  const people = modal(page).getByRole('button', { name: /.+ .+差旅标准/ });
  // The button of this department shows 26人 further down, so these 20 entries are fewer than its
  // full count.
  await expect(people).toHaveCount(20);
  await lookOver(page);
  await row(page, '最近加入').click();
  await answer(page, '姓名（Z-A）');
  await expect(people.first()).toContainText('朱婷婷');

  // The failed step back must show the error and stay in 华东销售部. The rule ends after two failures,
  // so the next tap on 返回 can reach 市场营销中心 without the rule being removed.
  await control.rules([{ match: 'model.call department.getStaffs', times: 2, error: { code: -500, msg: '系统繁忙' } }]);
  await modal(page).getByRole('button', { name: '返回' }).click();
  await expectToast(page, '系统繁忙');
  await expect(title).toHaveText('华东销售部');
  await modal(page).getByRole('button', { name: '返回' }).click();
  await expect(title).toHaveText('市场营销中心');
  // The order chosen in the child department has to stay in force in its parent.
  await expect(row(page, '姓名\\(Z-A\\)')).toBeVisible();
  await expect(people.first()).toContainText('钟国栋');
  await expect(modal(page).getByRole('button', { name: '华东销售部' })).toContainText('26人');
  await modal(page).getByRole('button', { name: '返回' }).click();
  await modal(page).getByRole('button', { name: '总经理办公室' }).click();
  await modal(page).getByRole('button', { name: '沈知远 高管差旅标准 创建者' }).click();
  await closed(page);
  await expect(row(page, '审批人')).toContainText('沈知远');
  const asked = await control.calls('model.call department.getStaffs');
  // The third argument tells the departments apart, and the Set drops repeated requests for the
  // same one. The walk goes through 华东销售部, 市场营销中心, the level above it and 总经理办公室, which makes 4.
  expect(new Set(asked.map(({ arguments: call }) => call![2])).size, 'only the departments that were entered').toBe(4);
});

test('the user chooses up to nine travellers in lists and by search', async ({ page, control }) => {
  await choose(page, '部门 / 项目', '智慧园区平台');
  await expect(row(page, '结算中心')).toContainText('智慧园区平台');
  // The user opens the list of travellers before the server has answered. The list still shows the new department.
  await control.rules([{ match: 'POST /api/v1/approveuser/get', hold: true }]);
  await choose(page, '部门 / 项目', '华东销售部');
  await row(page, '出差人').click();
  await control.release();
  await expect(tab(page, '华东销售部')).toBeVisible();
  const person = (name: string) => page.getByRole('checkbox', { name });
  const done = modal(page).getByRole('button', { name: '确定' });
  for (const name of ['周明轩', '陈思雨', '何欣悦', '王建国', '李娜娜', '张伟', '刘明洋']) await person(name).click();
  await lookOver(page);

  await openTab(page, '组织架构');
  await row(page, '产品研发中心').click();
  await row(page, '软件研发部').click();
  await person('许诺').click();
  await page.getByRole('navigation', { name: '部门路径' }).getByRole('button', { name: '产品研发中心' }).click();
  await expect(page.getByRole('navigation', { name: '部门路径' }).getByRole('button')).toHaveCount(2);
  await person('叶知秋').click();
  // The limit is checked on 确定 and not at the tick. Ten people can be ticked, and the modal stays
  // open so that the user can remove some.
  await done.click();
  await expectToast(page, '出差人数不得多于9人');

  // The ten are one person who was chosen from the start, the seven ticked in the first list and
  // the two from the organisation. A 移除 button exists for nine of them.
  await row(page, '已选择：10').click();
  await expect(row(page, '移除')).toHaveCount(9);
  // The second tap must not remove whoever moves up into the freed place. 10 - 2 removed + 1 found
  // by search gives the 9 expected below; one removal too many would give 8.
  await tapTwice(row(page, '移除张伟'), () => expect(row(page, '移除张伟')).toHaveCount(0));
  await row(page, '移除许诺').click();
  // The browser's back closes just the list of chosen people. The modal stays, because the search
  // that follows still runs in it. The same holds for the search page further down.
  await pressBrowserBack(page);
  await expect(row(page, '移除')).toHaveCount(0);
  await search(page, 'luowen');
  await person('罗文静').click();
  await pressBrowserBack(page);
  await expect(page.getByRole('searchbox')).toHaveCount(0);
  await expect(row(page, '已选择：9')).toBeVisible();
  await done.click();
  await closed(page);
  await expect(row(page, '出差人')).toContainText('9人');
  await expect(row(page, '出差人').locator('avatar')).toHaveCount(6);

  await row(page, '出差人').click();
  await person('周明轩').click();
  // Unticking a person is a change, so 取消 asks first. After the answer 确定 the change is dropped
  // and the form still counts nine.
  await modal(page).getByRole('button', { name: '取消' }).click();
  await answer(page, '确定');
  await closed(page);
  await expect(row(page, '出差人')).toContainText('9人');
});

test('a reason is saved only by a tap on 确定, if its text has the right length', async ({ page }) => {
  await choose(page, '添加目的地', '北京');
  const reason = stay(page).getByRole('button', { name: '出差事由' });
  const text = page.getByRole('textbox', { name: '具体出差事由' });
  const done = modal(page).getByRole('button', { name: '确定' });
  await reason.click();
  await expect(page.getByRole('radio')).toHaveCount(24);
  // There is no 确定 before a kind of reason is chosen, so an empty choice can't be saved.
  await expect(done).toHaveCount(0);
  await page.getByRole('radio', { name: '项目实施' }).click();
  // This text has nine characters, one fewer than the lower limit of 10. The text that is accepted
  // further down has exactly ten, so the two sit on either side of the limit.
  await text.fill('只有九个字的事由呀');
  await lookOver(page);
  await done.click();
  await expectToast(page, '事由内容需要在10～20字以内');
  await page.getByRole('radio', { name: '其他事由' }).click();
  await expect(text).toBeInViewport({ ratio: 1 });
  // Changing the kind of reason must keep what the user has typed, even after a refused attempt to
  // save.
  await expect(text).toHaveValue('只有九个字的事由呀');
  await text.fill('正好十个字的出差事由');
  await done.click();
  await closed(page);

  await reason.click();
  await expect(page.getByRole('radio', { checked: true })).toHaveText('其他事由');
  // Clearing the text works on the open modal alone. 返回 leaves without saving, so the form must
  // still show the ten characters saved before.
  await row(page, '清空').click();
  await modal(page).getByRole('button', { name: '返回' }).click();
  await closed(page);
  await expect(reason).toHaveText(/^出差事由\s*正好十个字的出差事由\s*$/);
});

test('a popular city that fails to load shows an error and can be loaded again', async ({ page, control }) => {
  // The requests for all ten cities fail, and the app repeats them. One fails again, so its city shows an error.
  await control.rules([{ match: 'place.getCityInfo', times: 11, error: { code: -500, msg: '系统繁忙' } }]);
  await row(page, '添加目的地').click();
  const popular = modal(page).getByRole('group', { name: '热门城市' }).getByRole('button');
  await expect(popular).toHaveCount(10);
  // The click waits until a city shows the error, so it needs no separate wait for the repeated
  // requests. After the retry, the city has to load in place, without adding or losing a button.
  await popular.filter({ hasText: '加载失败，点击重试' }).click();
  await expect(popular.first()).toHaveText('北京');
  await expect(popular).toHaveCount(10);
  await expect(popular.filter({ hasText: '加载失败' })).toHaveCount(0);
});

test('the user adds up to three destinations, and removes them in the editor', async ({ page }) => {
  await choose(page, '添加出发地', '杭州');
  await choose(page, '返回地', '上海');
  // Switching 往返 on locks the return place to the departure. Switching it off again unlocks the
  // row but leaves 杭州 there; the earlier 上海 doesn't come back.
  await page.getByRole('switch', { name: '往返' }).click();
  await expect(row(page, '返回地')).toBeDisabled();
  await page.getByRole('switch', { name: '往返' }).click();
  await expect(row(page, '返回地')).toContainText('杭州');
  for (const city of ['北京', '成都', '武汉']) await choose(page, '添加目的地', city);
  await expect(row(page, '添加目的地')).toHaveCount(0);

  await row(page, '编辑目的地').click();
  await expect(row(page, '删除目的地')).toHaveCount(3);
  // With three destinations the departure has no delete button. It has one further down, when a
  // single destination is left.
  await expect(row(page, '删除出发地')).toHaveCount(0);
  await lookOver(page);
  // The remaining destinations are numbered anew after a deletion, so the button for number 1
  // serves twice. It removes 北京 and then 成都, the count goes from 3 to 2 to 1, and 武汉 stays.
  for (const left of [2, 1]) {
    await row(page, '删除目的地1').click();
    await answer(page, '确认删除');
    await expect(row(page, '删除目的地')).toHaveCount(left);
  }
  await row(page, '删除出发地').click();
  await row(page, '删除目的地1').click();
  // Deleting the last destination brings a different question. The answer 取消 must keep 武汉, while
  // the departure deleted just before stays deleted.
  await expect(page.getByText('目的地为空无法获取预算，确认删除么？')).toBeVisible();
  await answer(page, '取消');
  await modal(page).getByRole('button', { name: '返回' }).click();
  await expect(stay(page)).toContainText('武汉');
  await expect(row(page, '添加出发地')).toBeVisible();
});
