import { type Page } from '@playwright/test';
import { expect } from '../app';
import { lookOver } from '../look-over';
import { modal, tap, test, toast } from './dialogs';

const refusal = { code: -500, msg: '暂时无法保存' };
const person = (page: Page, name: string) => modal(page).getByRole('checkbox', { name });
const radio = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
const card = (page: Page, name: string) => page.getByRole('region', { name });
const field = (page: Page, name: string) => modal(page).getByRole('textbox', { name });

async function pickStaff(page: Page, ...names: string[]) {
  await tap(page, '添加出差人');
  await tap(page, '搜索');
  for (const name of names) {
    await page.getByRole('searchbox').fill(name);
    await page.keyboard.press('Enter');
    await person(page, name).click();
  }
  await tap(page, '确认');
  await expect(modal(page)).toHaveCount(0);
}

async function pickPayerAndReason(page: Page) {
  await tap(page, /^项目\/部门/);
  await radio(page, '云岭智能科技').click();
  await tap(page, /^事由/);
  await radio(page, '客户拜访').click();
  await page.getByPlaceholder('请输入事由10～20字内').fill('去上海拜访两家老客户');
  await tap(page, '确认');
}

async function chooseType(page: Page, type: string) {
  await tap(page, /^证件类型/);
  await tap(page, type);
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
}

async function save(page: Page) {
  await tap(page, '完成');
  await tap(page, '确认正确');
}

test.beforeEach(({ page }) => tap(page, '出差人'));

test('payer and reason are chosen, and are there when their pickers open again', async ({ page }) => {
  await expect(page.getByPlaceholder('请输入姓名')).toHaveValue('林晓舟');
  await tap(page, '提交');
  await expect(toast(page, '请选择部门/项目')).toBeVisible();

  await tap(page, /^项目\/部门/);
  await tap(page, '云岭智能科技的下级');
  await tap(page, '市场营销中心的下级');
  await expect(page.getByRole('navigation', { name: '所在层级' })).toHaveText(/组织架构\s+云岭智能科技\s+市场营销中心/);
  await lookOver(page);
  await radio(page, '华东销售部').click();
  await tap(page, /^项目\/部门 华东销售部/);
  await expect(modal(page).getByText('华东销售部')).toBeVisible();
  await page.getByRole('tab', { name: '项目' }).click();
  await radio(page, '智慧园区平台').click();
  await expect(page.getByRole('button', { name: /^项目\/部门 智慧园区平台/ })).toBeVisible();
  await tap(page, '提交');
  await expect(toast(page, '请选择事由')).toBeVisible();

  const text = page.getByPlaceholder('请输入事由10～20字内');
  await tap(page, /^事由/);
  await radio(page, '客户拜访').click();
  await text.fill('换了分类就没有了的事由');
  await radio(page, '项目实施').click();
  await expect(text).toHaveValue('');
  await tap(page, '确认');
  await expect(toast(page, '事由内容需要在10～20字内')).toBeVisible();
  await text.fill('到客户现场完成二期设备的安装与调试');
  await radio(page, '项目实施').click();
  await expect(text).toHaveCount(0);
  await tap(page, '确认');
  await tap(page, /^事由 项目实施 到客户现场完成二期设备的安装与\.\.\./);
  await expect(radio(page, '项目实施')).toBeChecked();
  await expect(text).toHaveValue('到客户现场完成二期设备的安装与调试');
});

test('a colleague without a document stops the search until one is stored', async ({ page, control }) => {
  await pickPayerAndReason(page);
  await pickStaff(page, '方子墨', '林晓舟');
  const staff = card(page, '出差人信息');
  await expect(staff).toContainText(/方子墨.*添加证件信息.*林晓舟.*身份证\s330106/);
  await lookOver(page);
  await tap(page, '提交');
  await expect(toast(page, '请输入出差人证件号信息')).toBeVisible();

  await tap(staff, /^方子墨/);
  await expect(field(page, '姓名')).toHaveValue('方子墨');
  await field(page, '证件号码').pressSequentially('11010519491231002x');
  await control.rules([{ match: 'staff.createIdentityInfo', error: refusal, times: 1 }]);
  await tap(page, '完成');
  await expect(page.getByRole('alertdialog')).toContainText(
    /请确认乘车人信息\s*姓名 方子墨\s+身份证 11010519491231002X/,
  );
  await tap(page, '确认正确');
  await expect(toast(page, refusal.msg)).toBeVisible();
  await save(page);
  await expect(staff).toContainText('11010519491231002X');

  // A stored document that is only chosen becomes the one in use.
  await tap(staff, /^林晓舟/);
  await chooseType(page, '护照');
  await expect(field(page, '姓(拼音)')).toHaveValue('LIN');
  await lookOver(page);
  await save(page);
  await expect(staff).toContainText(/林晓舟.*护照\sE\d+/);

  await tap(page, '提交');
  await expect(page.getByRole('heading', { name: '联系人信息' })).toBeHidden();
  await tap(page, '返回');
  await expect(staff).toContainText(/方子墨.*002X.*林晓舟.*护照/);
});

test('submitting waits for those just chosen, and does not go on when they were lost', async ({ page, control }) => {
  await pickPayerAndReason(page);
  await pickStaff(page, '林晓舟');
  await expect(card(page, '出差人信息')).toContainText('林晓舟');
  const byIds = 'POST /api/v1/staff/byIds';
  await control.rules([{ match: byIds, delay: 2000, status: 503, body: { msg: '服务繁忙' }, times: 1 }]);
  await pickStaff(page, '周明轩');
  await tap(page, '提交');
  await expect(toast(page, '服务繁忙')).toBeVisible();
  await expect(page.getByRole('button', { name: '提交' })).toHaveAttribute('aria-busy', 'false');
  await expect(card(page, '出差人信息').getByRole('button', { name: /^移除/ })).toHaveCount(1);

  await control.rules([{ match: byIds, delay: 2000 }]);
  await pickStaff(page, '方子墨');
  await tap(page, '提交');
  await expect(toast(page, '请输入出差人证件号信息')).toBeVisible();
  await tap(page, '移除林晓舟');
  await expect(card(page, '出差人信息')).toHaveText(/^出差人信息\s*方子墨 \d+\s*添加证件信息$/);
});

test('who goes back while a tap waits for the host is not followed by its outcome', async ({ page, control }) => {
  await pickPayerAndReason(page);
  await pickStaff(page, '林晓舟');
  await expect(card(page, '出差人信息')).toContainText('林晓舟');
  const documents = 'staff.getIdentityInfoBy';
  await control.rules([{ match: documents, delay: 1500 }]);
  await tap(card(page, '出差人信息'), /^林晓舟/);
  await tap(page, '完成');
  await tap(modal(page), '返回');
  await pickStaff(page, '周明轩');
  await tap(page, '提交');
  await tap(page, '返回');

  // A document that is asked for now comes after all that the two taps have waited for.
  await tap(page, '出差人');
  await pickStaff(page, '林晓舟', '周明轩');
  await expect(card(page, '出差人信息')).toContainText(/林晓舟.*周明轩/, { timeout: 10_000 });
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  expect(await control.calls('POST /chengfan-tmc/train/list')).toEqual([]);
});

test('the staff list goes on by pages, and refuses a tenth tick', async ({ page }) => {
  await tap(page, '添加出差人');
  const rows = modal(page).getByRole('checkbox');
  await expect(rows).toHaveCount(20);
  for (let at = 0; at < 9; at++) await rows.nth(at).click();
  const alerts: string[] = [];
  page.on('dialog', (dialog) => void (alerts.push(dialog.message()), dialog.dismiss()));
  await rows.nth(19).click();
  expect(alerts).toEqual(['出差人数不得多于9人']);
  await expect(rows).toHaveCount(40);
  await expect(page.getByText('已选：9')).toBeVisible();
  await tap(modal(page), '返回');
  await expect(modal(page)).toHaveCount(0);
  await expect(card(page, '出差人信息')).toHaveCount(0);
});

test('an external contact is made, changed and deleted', async ({ page }) => {
  await tap(page, '添加外部联系人');
  await person(page, '钱塘').click();
  await tap(modal(page), '添加外部联系人');
  await field(page, '姓名').fill('韩梅');
  await chooseType(page, '护照');
  await field(page, '姓(拼音)').fill('han');
  await field(page, '名(拼音)').fill('mei');
  await field(page, '证件号码').fill('e1234567');
  await field(page, '手机号').fill('13800000003');
  await tap(page, '完成');
  await expect(toast(page, '请选择出生日期')).toBeVisible();
  await tap(page, /^出生日期/);
  await page.getByRole('spinbutton', { name: '年', exact: true }).getByText('1981').click();
  await expect(page.getByText('1981年1月1日')).toBeVisible();
  await tap(page, '确定');
  await save(page);
  await expect(toast(page, '外部联系人手机号已被目标公司的员工使用')).toBeVisible();
  await field(page, '手机号').fill('13700009999');
  await save(page);
  await expect(person(page, '韩梅')).not.toBeChecked();
  await expect(page.getByText('已选：0')).toBeVisible();

  await person(page, '韩梅').click();
  await person(page, '钱塘').click();
  await tap(page, '查看韩梅');
  await expect(modal(page)).toContainText(/HAN.*MEI.*1981年01月01日.*护照.*E1234567.*13700009999/);
  await lookOver(page);
  await tap(page, '编辑');
  await expect(field(page, '手机号')).toHaveValue('13700009999');
  await field(page, '手机号').fill('13700009998');
  await save(page);
  await expect(modal(page)).toContainText('13700009998');
  await tap(page, '删除');
  await expect(toast(page, '删除成功')).toBeVisible();
  await expect(person(page, '钱塘')).toBeChecked();
  await expect(person(page, '韩梅')).toHaveCount(0);
  await tap(page, '确认');
  await expect(card(page, '外部联系人')).toHaveText(/^外部联系人\s*钱塘 \d+\s*添加证件信息$/);
});
