/*
 * These tests cover the page where travellers, payer and reason are chosen before a search. They
 * check its dialogs and the conditions for submitting: a payer, a reason, loaded travellers and a
 * document for each of them. Several tests hold, drop or refuse answers to see what happens when
 * the user acts before the data has arrived. The page is opened anew for each test, so a test
 * starts without chosen travellers.
 */
import { type Page } from '@playwright/test';
import { expect } from '../app';
import { lookOver } from '../look-over';
import { answer, back, button, expectToast, leaveBy, modal, tab } from '../screen';
import { field, person, pickPayerAndReason, pickStaff, radio, save, test } from './dialogs';

/**
 * The answer to a refused document. Its message must appear to the user unchanged.
 */
const refusal = { code: -500, msg: '暂时无法保存' };
const card = (page: Page, name: string) => page.getByRole('region', { name });

async function chooseType(page: Page, type: string) {
  await button(page, /^证件类型/).click();
  await answer(page, type);
}

test.beforeEach(({ page }) => leaveBy(button(page, '出差人')));

test('the chosen payer and reason are still selected when their dialogs open again', async ({ page }) => {
  await expect(page.getByPlaceholder('请输入姓名')).toHaveValue('林晓舟');
  await button(page, '提交').click();
  // The payer is checked before the reason, whose message appears once a payer has been chosen.
  await expectToast(page, '请选择部门/项目');

  await button(page, /^项目\/部门/).click();
  // This button opens the level below without choosing the department itself. The path at the top
  // grows by one entry with each step.
  await button(page, '云岭智能科技的下级').click();
  await button(page, '市场营销中心的下级').click();
  await expect(page.getByRole('navigation', { name: '所在层级' })).toHaveText(/组织架构\s+云岭智能科技\s+市场营销中心/);
  await lookOver(page);
  await leaveBy(radio(page, '华东销售部'));
  // The chosen department lies two levels down, and the dialog must show it at once when it opens
  // again.
  await button(page, /^项目\/部门 华东销售部/).click();
  await expect(modal(page).getByText('华东销售部')).toBeVisible();
  // A project takes the place of the department, as the field holds a single payer.
  await tab(page, '项目').click();
  await leaveBy(radio(page, '智慧园区平台'));
  await expect(page.getByRole('button', { name: /^项目\/部门 智慧园区平台/ })).toBeVisible();
  await button(page, '提交').click();
  await expectToast(page, '请选择事由');

  const text = page.getByPlaceholder('请输入事由10～20字内');
  await button(page, /^事由/).click();
  await radio(page, '客户拜访').click();
  // This text has 11 characters and would be valid, so the empty field below is due to the change
  // of category alone.
  await text.fill('换了分类就没有了的事由');
  await radio(page, '项目实施').click();
  await expect(text).toHaveValue('');
  await button(page, '确认').click();
  await expectToast(page, '事由内容需要在10～20字内');
  await text.fill('到客户现场完成二期设备的安装与调试');
  // A second tap on the chosen category folds the text field away, but the category and the text
  // stay and can be confirmed.
  await radio(page, '项目实施').click();
  await expect(text).toHaveCount(0);
  await leaveBy(button(page, '确认'));
  // The text has 17 characters. The row shows the first 15 and three dots, while the dialog still
  // has the full text.
  await button(page, /^事由 项目实施 到客户现场完成二期设备的安装与\.\.\./).click();
  await expect(radio(page, '项目实施')).toBeChecked();
  await expect(text).toHaveValue('到客户现场完成二期设备的安装与调试');
  await lookOver(page);
});

test('the search only starts when all travellers have a document', async ({ page, control }) => {
  await pickPayerAndReason(page);
  await pickStaff(page, '方子墨', '林晓舟');
  const staff = card(page, '出差人信息');
  await expect(staff).toContainText(/方子墨.*添加证件信息.*林晓舟.*身份证\s330106/);
  await lookOver(page);
  await button(page, '提交').click();
  await expectToast(page, '请输入出差人证件号信息');

  await button(staff, /^方子墨/).click();
  await expect(modal(page).getByText('方子墨')).toBeVisible();
  // The lower-case "x" is typed key by key and must appear as "X" in the confirmation and the
  // list.
  await field(page, '证件号码').pressSequentially('11010519491231002x');
  await control.rules([{ match: 'staff.createIdentityInfo', error: refusal, times: 1 }]);
  await button(page, '完成').click();
  await expect(page.getByRole('alertdialog')).toContainText(
    /请确认乘车人信息\s*姓名 方子墨\s+身份证 11010519491231002X/,
  );
  await answer(page, '确认正确');
  await expectToast(page, refusal.msg);
  // After the refusal the form still has its data, so it can be saved again without typing.
  await save(page);
  await expect(staff).toContainText('11010519491231002X');

  // A stored document that the user only selects is used for the booking.
  await button(staff, /^林晓舟/).click();
  await chooseType(page, '护照');
  // Choosing the type fills in the stored passport, so the form can be saved without any input.
  await expect(field(page, '姓(拼音)')).toHaveValue('LIN');
  await lookOver(page);
  await save(page);
  await expect(staff).toContainText(/林晓舟.*护照\sE\d+/);

  await leaveBy(button(page, '提交'));
  await back(page);
  // The search page was opened and left again, and both documents are still the ones chosen here.
  await expect(staff).toContainText(/方子墨.*002X.*林晓舟.*护照/);
});

test('submitting waits until the new travellers have loaded, and stops if that fails', async ({ page, control }) => {
  await pickPayerAndReason(page);
  await pickStaff(page, '林晓舟');
  await expect(card(page, '出差人信息')).toContainText('林晓舟');
  const byIds = 'POST /api/v1/staff/byIds';
  // Needs a rule that holds the answer for the travellers. The busy button proves that the
  // submission is waiting before the answer is released.
  async function submitBeforeTheAnswer() {
    await button(page, '提交').click();
    await expect(button(page, '提交')).toHaveAttribute('aria-busy', 'true');
    await control.release();
  }

  await control.rules([{ match: byIds, hold: true, status: 503, body: { msg: '服务繁忙' } }]);
  await pickStaff(page, '周明轩');
  await submitBeforeTheAnswer();
  await expectToast(page, '服务繁忙');
  await expect(button(page, '提交')).toHaveAttribute('aria-busy', 'false');
  // The failed traveller isn't added, and the one who was loaded before stays.
  await expect(card(page, '出差人信息').getByRole('button', { name: /^移除/ })).toHaveCount(1);

  await control.rules([{ match: byIds, hold: true }]);
  await pickStaff(page, '方子墨');
  await submitBeforeTheAnswer();
  // Now the answer succeeds, so the waiting submission continues to the next check and finds a
  // traveller without a document.
  await expectToast(page, '请输入出差人证件号信息');
  await button(page, '移除林晓舟').click();
  await expect(card(page, '出差人信息')).toHaveText(/^出差人信息\s*方子墨 \d+\s*添加证件信息$/);
});

test('if the travellers never load, a message appears and the user can choose them again', async ({
  page,
  control,
}) => {
  // The fake clock must be in place before the request starts, or the app's timeout would run on
  // real time.
  await page.clock.install();
  await pickPayerAndReason(page);
  // Two requests get no answer at all. The later attempt to choose the traveller is no longer
  // affected.
  await control.rules([{ match: 'POST /api/v1/staff/byIds', times: 2, drop: true }]);
  await pickStaff(page, '林晓舟');
  await button(page, '提交').click();
  await page.clock.fastForward(20_000);
  await expectToast(page, '连接超时，请重试');
  await pickStaff(page, '林晓舟');
  await expect(card(page, '出差人信息')).toContainText('林晓舟');
  // The submission that failed must not block this one.
  await leaveBy(button(page, '提交'));
});

test('after the user has gone back, a tap that was still loading opens nothing', async ({ page, control }) => {
  await pickPayerAndReason(page);
  await pickStaff(page, '林晓舟');
  await expect(card(page, '出差人信息')).toContainText('林晓舟');
  const documents = 'staff.getIdentityInfoBy';
  await control.rules([{ match: documents, hold: true }]);
  await button(card(page, '出差人信息'), /^林晓舟/).click();
  // This tap comes before the document has loaded, so the app must not act on it once the form is
  // closed.
  await button(page, '完成').click();
  // The form has no fields until the stored document arrives, because the document would overwrite what the user types.
  await expect(field(page, '证件号码')).toHaveCount(0);
  await leaveBy(button(modal(page), '返回'));
  await pickStaff(page, '周明轩');
  // The documents of the new traveller are held as well, so this submission is still waiting when
  // the user goes back.
  await button(page, '提交').click();
  await back(page);
  await control.release();

  // The two earlier taps must open nothing. The server has answered them when it answers the next tap.
  await leaveBy(button(page, '出差人'));
  await pickStaff(page, '林晓舟', '周明轩');
  await expect(card(page, '出差人信息')).toContainText(/林晓舟.*周明轩/);
  // Neither the confirmation of the document nor the search for trains may follow from the earlier
  // taps.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  expect(await control.calls('POST /chengfan-tmc/train/list')).toEqual([]);
});

test('the staff list loads page by page, and allows at most nine travellers', async ({ page }) => {
  await button(page, '添加出差人').click();
  const rows = modal(page).getByRole('checkbox');
  await expect(rows).toHaveCount(20);
  // Indexes 0 to 8 are the nine travellers allowed.
  for (let at = 0; at < 9; at++) await rows.nth(at).click();
  const alerts: string[] = [];
  // The message is a dialog of the browser itself. Once a listener is registered, it has to close
  // the dialog, or the page stays blocked.
  page.on('dialog', (dialog) => void (alerts.push(dialog.message()), dialog.dismiss()));
  // The tenth choice is refused. Reaching this row, the last of the first 20, scrolls the list
  // down, and the next 20 load.
  await rows.nth(19).click();
  await expect.poll(() => alerts).toEqual(['出差人数不得多于9人']);
  await expect(rows).toHaveCount(40);
  await expect(page.getByText('已选：9')).toBeVisible();
  await lookOver(page);
  await leaveBy(button(modal(page), '返回'));
  // Leaving with the back button drops the nine choices.
  await expect(card(page, '出差人信息')).toHaveCount(0);
});

test('an external contact is created, changed and deleted', async ({ page }) => {
  await button(page, '添加外部联系人').click();
  // This contact must stay ticked while the other one is created, changed and deleted.
  await person(page, '钱塘').click();
  await lookOver(page);
  await button(modal(page), '添加外部联系人').click();
  await field(page, '姓名').fill('韩梅');
  await chooseType(page, '护照');
  // Names and number are typed in lower case, but the details show HAN, MEI and E1234567.
  await field(page, '姓(拼音)').fill('han');
  await field(page, '名(拼音)').fill('mei');
  await field(page, '证件号码').fill('e1234567');
  await field(page, '手机号').fill('13800000003');
  await lookOver(page);
  await button(page, '完成').click();
  // The missing date is reported before the data is shown for confirmation, so `save` can't be
  // used here.
  await expectToast(page, '请选择出生日期');
  await button(page, /^出生日期/).click();
  await page.getByRole('spinbutton', { name: '年', exact: true }).getByText('1981').click();
  // Choosing just the year already gives a complete date, the first of January.
  await expect(page.getByText('1981年1月1日')).toBeVisible();
  await leaveBy(button(page, '确定'));
  await save(page);
  // The form stays open with its data, so correcting the number is enough to save the contact.
  await expectToast(page, '外部联系人手机号已被目标公司的员工使用');
  await field(page, '手机号').fill('13700009999');
  await save(page);
  // A new contact is selected at once, without a tap in the list.
  await expect(person(page, '韩梅')).toBeChecked();
  await expect(person(page, '钱塘')).toBeChecked();
  await expect(page.getByText('已选：2')).toBeVisible();

  await button(page, '查看韩梅').click();
  await expect(modal(page)).toContainText(/HAN.*MEI.*1981年01月01日.*护照.*E1234567.*13700009999/);
  await lookOver(page);
  await button(page, '编辑').click();
  await expect(field(page, '手机号')).toHaveValue('13700009999');
  await field(page, '手机号').fill('13700009998');
  await save(page);
  await expect(modal(page)).toContainText('13700009998');
  await button(page, '删除').click();
  await expectToast(page, '删除成功');
  await expect(person(page, '钱塘')).toBeChecked();
  await expect(person(page, '韩梅')).toHaveCount(0);
  await button(page, '确认').click();
  // The deleted contact had been selected too, and must not reach the booking.
  await expect(card(page, '外部联系人')).toHaveText(/^外部联系人\s*钱塘 \d+\s*添加证件信息$/);
});
