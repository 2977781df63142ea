/*
 * Tests the settings that change a company or the user's place in it: the approval switch, agreed
 * hotel prices, the transfer to a new owner and the switch to another company. Several provoke a
 * refusal first and then check that the old state is back and a second try works. Requests
 * recorded by `control` show what the screen can't, such as a double tap that was sent only once.
 */
import { expect, sentTo, test } from '../app';
import { lookOver } from '../look-over';
import { answer, button, doubleTap, expectToast, heading, leaveBy, modal, openTab, row, shownText } from '../screen';
import { openLine } from '../workshop/line';
import { approvalSwitch, expectModals, flipApproval, manage, owner } from './management';

test('the switch for approvals changes after a confirmation, and goes back if the server refuses', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['审批设置']);
  // The refusal is used up by one request. Cancelling sends none, so it meets the first confirmed
  // change.
  await control.rules([{ match: 'model.call company.changeOA', times: 1, error: { code: 403, msg: '禁止访问' } }]);
  const approval = approvalSwitch(page);
  await flipApproval(page, '关闭审批功能', '取消');
  await flipApproval(page, '关闭审批功能', '确定');
  await expectToast(page, '禁止访问');
  await expect(approval).toBeChecked();
  await flipApproval(page, '关闭审批功能', '确定');
  await expect(approval).not.toBeChecked();
  await expect(page.getByRole('heading', { name: '第三方审批' })).toBeHidden();
  await flipApproval(page, '开启审批功能', '确定');
  await expect(page.getByRole('heading', { name: '第三方审批' })).toBeVisible();
  await lookOver(page);
  // Index 1 of the call is the method and index 3 its list of arguments, which `flatMap` unpacks.
  const channels = async () =>
    (await control.calls('model.call')).flatMap(({ arguments: call }) => (call?.[1] === 'changeOA' ? call[3] : []));
  // The refused attempt, the one that succeeded and the one that switched approvals on again. The
  // cancelled one is absent.
  await expect.poll(channels).toEqual([{ oa: 3 }, { oa: 3 }, { oa: 1 }]);
});

test('a double tap adds one agreed price for a city, which can then be deleted', async ({ page, signIn, control }) => {
  await manage(page, signIn, ['协议酒店']);
  await expect(row(page, '北京')).toBeVisible();
  await lookOver(page);
  await button(page, '添加').click();
  await row(page, '出差地点').click();
  // A city that already has a price can't be chosen for a second one.
  await expect(button(page, '北京 已设置')).toBeDisabled();
  await lookOver(page);
  // Holds the reply to the search for "h", so that it arrives after the reply to the next search.
  await control.rules([{ match: 'place.queryPlace', times: 1, hold: true }]);
  await page.getByRole('searchbox').fill('h');
  const asked = () => sentTo(control, 'place.queryPlace');
  // Waits until this search was really sent. Otherwise the next keyword could replace it first,
  // and its own request would be the one held.
  await expect.poll(async () => (await asked()).at(-1)).toEqual({ keyword: 'h' });
  expect((await asked())[0]).toEqual({ keyword: null, isAbroad: false });
  await page.getByRole('searchbox').fill('昆明');
  await expect(modal(page).locator('.cf-row')).toHaveText(['昆明']);
  // The late reply must not push 昆明 out of the list, which the next tap relies on.
  await control.release();
  await leaveBy(button(page, '昆明'));

  const price = page.getByLabel('协议价格');
  // Full-width digits and point: the field turns them into 12.5, which is then refused for its
  // decimals.
  await price.fill('１２．５');
  await button(page, '保存').click();
  await expectToast(page, '不能输入小数');
  await expect(price).toHaveValue('12.5');
  await price.fill('1200');
  await doubleTap(button(page, '保存'));
  await expect(row(page, '昆明')).toContainText('￥1,200/天');
  // The refused 12.5 sent nothing, and the double tap sent one request.
  expect(await sentTo(control, 'accordHotel.createAccordHotel')).toHaveLength(1);

  await row(page, '昆明').click();
  await button(page, '删除协议酒店').click();
  await answer(page, '确认');
  await expect(row(page, '北京')).toBeVisible();
  await expect(row(page, '昆明')).toBeHidden();
});

test('an unchanged price keeps its decimals, and a failed save changes nothing', async ({ page, signIn, control }) => {
  await manage(page, signIn, ['协议酒店']);
  await row(page, '天津').click();
  // The field shows 357 although the price is 357.5.
  await expect(page.getByLabel('协议价格')).toHaveValue('357');
  await lookOver(page);
  await control.rules([{ match: 'accordHotel.updateAccordHotel', times: 1, error: { code: -500, msg: '系统错误' } }]);
  await page.getByLabel('协议价格').fill('400');
  await button(page, '保存').click();
  await expectToast(page, '系统错误');
  // The form still holds the 400 that was not saved, so leaving it asks for confirmation.
  await button(modal(page), '返回').click();
  await expect(shownText(page, '放弃操作？')).toBeVisible();
  await answer(page, '是');
  await expectModals(page, 0);

  await expect(row(page, '天津')).toContainText('￥357.5/天');
  await row(page, '天津').click();
  await row(page, '出差地点').click();
  await page.getByRole('searchbox').fill('昆明');
  await leaveBy(button(page, '昆明'));
  await button(page, '保存').click();
  // Only the city was changed. Saving the 357 from the field would have lost the half.
  await expect(row(page, '昆明')).toContainText('￥357.5/天');
});

test('the owner transfers the company and is then logged out', async ({ page, signIn }) => {
  await openLine(page, signIn, '转让创建人', owner);
  await button(page, '获取验证码').click();
  await expect(button(page, /\d+s/)).toBeVisible();
  await page.getByPlaceholder('请输入验证码').fill('123456');
  await button(page, '确认转让').click();
  await expectToast(page, /密码/);
  await page.getByPlaceholder('请输入登录密码确认身份').fill('abc123');
  // Puts an entry in the storage so that the check at the end can prove that logging out removes
  // it; `getItem` returns null only for a missing key.
  await page.evaluate(() => localStorage.setItem('token_data', '{}'));
  await button(page, '确认转让').click();
  await expect(shownText(page, '新的创建人为顾清扬，您现在的角色是管理员，请重新登录系统，谢谢！')).toBeVisible();
  await answer(page, '重新登录');
  await expect(button(page, '登录')).toBeVisible();
  expect(await page.evaluate(() => [localStorage.getItem('auth_data'), localStorage.getItem('token_data')])).toEqual([
    null,
    null,
  ]);
});

test('after a switch to one company fails, the user can switch to another', async ({ page, signIn }) => {
  await openLine(page, signIn, '切换企业', owner);
  const company = (name: string) => page.getByRole('radio', { name });
  await expect(company('云岭')).toBeChecked();
  await company('安澜').click();
  await expectToast(page, '切换失败，请重试');
  // The failed attempt must leave the list open and usable.
  await company('禾木').click();
  await expect(heading(page, '切换企业')).toBeHidden();
  // A closed list alone doesn't prove the switch, so the company is read from the user's profile.
  await openTab(page, '我的');
  await leaveBy(button(page, '个人信息'));
  await expect(row(page, '切换企业')).toContainText('上海禾木');
});
