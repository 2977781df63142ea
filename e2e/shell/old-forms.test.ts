/*
 * Opens a form in one session, lets a second session save the same record, then saves the form and
 * compares the arguments that reached the server with the expected ones. The first test drives
 * both sessions through the browser. The others come from the `forms` table, where a direct server
 * call plays the second user. The order open, save elsewhere, change matters: the form must hold
 * the old values before the other save happens, otherwise a passing test would prove nothing. The
 * expected ids are computed from the sample data, so they need no lookup in the running app.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/samples/people';
import { sampleClaim } from '../../local-server/testing/sample-claims';
import { TestApp } from '../../local-server/testing/test-app';
import { codeOf } from '../../local-server/world/cities';
import { ETripType } from '@models/trip/trip.enums';
import { type SignIn, expect, sentTo, test } from '../app';
import { manage, openManagement, owner } from '../company/management';
import { applicant } from '../approval/screen';
import { field, pickStaff, save } from '../booking-travellers/dialogs';
import { card, openExpenses, openInvoices } from '../expenses/invoice-page';
import { answer, button, expectToast, heading, leaveBy, modal, row, shownText } from '../screen';
import { storedLogin } from '../stored-login';
import { openLine } from '../workshop/line';

// Another user saves a record while it is open in a form. The form must only send the changed fields.

test("changing a colleague's other data doesn't restore administrator rights that another user has removed", async ({
  page,
  browser,
  signIn,
  server,
  control,
}) => {
  const colleague = ['员工管理', '人力资源部', '郑可欣', '编辑'];
  await manage(page, signIn, colleague);
  // A new browser context has its own storage and connection, so this session shares no state with
  // `page`.
  const other = await (await browser.newContext()).newPage();
  // Storage belongs to an origin, so a page of the app's origin must be open before the login can
  // be written. The JSON file provides that origin without starting the app, which then finds the
  // login when './' loads.
  await other.goto('./config.json');
  await other.evaluate((items) => Object.assign(localStorage, items), storedLogin(server, owner));
  await other.goto('./');
  await openManagement(other, colleague);
  await row(other, '角色').click();
  await answer(other, '员工');
  await row(other, '部门').click();
  await modal(other).getByRole('checkbox', { name: '法务部' }).click();
  await leaveBy(button(other, '确定'));
  await button(other, '保存').click();
  await answer(other, '确定');
  await expect(heading(other, '编辑员工')).toHaveCount(0);

  await row(page, '差旅标准').click();
  await answer(page, '高管差旅标准');
  await button(page, '保存').click();
  await expectToast(page, '保存成功');
  await expect(heading(page, '编辑员工')).toHaveCount(0);
  const id = sampleId('staff', yunling, '郑可欣');
  // The first request comes from the other session and the second from this form. An old `roleId`
  // in the second would make the comparison fail, because `toEqual` accepts no extra fields.
  expect(await sentTo(control, 'staff.updateStaff')).toEqual([
    { id, roleId: 1 },
    { id, travelPolicyId: expect.any(String) },
  ]);
  // The colleague gets one notification for each change.
  const [, told] = await control.calls('model.call staff.notifyUpdateStaff');
  // This is the notification for the form's own save, because the pattern skips the first call. It
  // must still carry the role and both departments that the other session has saved.
  expect(told.arguments?.[3]).toMatchObject([{ roleId: 1, departmentNames: '人力资源部,法务部' }, 2]);
  for (const each of [page, other]) {
    await expect(shownText(each, '人力资源部、法务部')).toBeVisible();
    await expect(shownText(each, '管理员')).toHaveCount(0);
  }
  await other.context().close();
});

/**
 * This must be the same kind of claim that the invoice form below opens. With another status or
 * trip type, `ids.invoice` would belong to a record that the form doesn't show.
 */
const { invoices, detail } = sampleClaim('INVOICE_NOT_PASS', ETripType.OUT_TRIP);
const branch = `${yunling}北京分公司`;
const ids = {
  department: sampleId('department', yunling, '财务部'),
  invoice: invoices.find(({ tripDetailId }) => tripDetailId === detail.id)!.id!,
  title: sampleId('invoiceTitle', branch),
  price: sampleId('accordHotel', yunling, codeOf('天津')),
  passport: sampleId('identityInfo', sampleId('staff', yunling, '林晓舟'), 'PASSPORT'),
};

/**
 * The steps of both users for one record, and the request that must result. `open` must end with
 * the form loaded, because `elsewhere` runs right after it.
 */
interface Form {
  /** The user's mobile number. Without it, the company's owner is the user. */
  who?: string;
  open(page: Page, signIn: SignIn): Promise<unknown>;
  /** The request with which another user saves the record. */
  elsewhere: [operation: string, ...args: unknown[]];
  /** Changes a field that the other user hasn't changed, and saves the form. */
  change(page: Page): Promise<unknown>;
  /** The arguments that the server must get after `change`. */
  sent: unknown[];
}

/**
 * The keys complete the test titles, as in "saving a department keeps the changes of another
 * user".
 */
const forms: Record<string, Form> = {
  'a department': {
    open: async (page, signIn) => {
      await manage(page, signIn, ['员工管理', '财务部']);
      await button(page, '部门管理').click();
    },
    elsewhere: ['department.updateDepartment', { id: ids.department, name: '财务中心' }],
    // The other user renames 财务部 to 财务中心 and this step touches just the manager, so a `name` in
    // the request would undo the new name.
    change: async (page) => {
      await row(page, '部门主管').click();
      await leaveBy(row(modal(page), '常青'));
      await button(page, '确认').click();
    },
    sent: [{ id: ids.department, managerId: sampleId('staff', yunling, '常青') }],
  },
  'an invoice': {
    who: applicant,
    open: async (page, signIn) => {
      await openExpenses(page, signIn, 'INVOICE_NOT_PASS', ETripType.OUT_TRIP);
      await openInvoices(page, ETripType.OUT_TRIP);
      await button(card(page), '修改').click();
    },
    elsewhere: ['tripPlan.updateTripDetailInvoice', { id: ids.invoice, totalMoney: 888 }],
    // Although the remark is the one field filled in, the expected request also has `status: 0`
    // and an empty `auditRemark`. It must not have `totalMoney`, which the other user has set to
    // 888.
    change: async (page) => {
      await card(page).getByLabel('备注').fill('已换清晰的照片');
      await button(card(page), '确认').click();
    },
    sent: [{ id: ids.invoice, remark: '已换清晰的照片', status: 0, auditRemark: '' }],
  },
  'an invoice title': {
    open: (page, signIn) => manage(page, signIn, ['发票抬头', branch, '修改']),
    elsewhere: ['company.updateInvoiceTitle', { id: ids.title, tel: '057188260000' }],
    change: async (page) => {
      await page.getByLabel('单位地址').fill('杭州市创新路 1 号');
      await button(page, '保存').click();
    },
    sent: [{ id: ids.title, address: '杭州市创新路 1 号' }],
  },
  'an agreed price': {
    open: async (page, signIn) => {
      await manage(page, signIn, ['协议酒店']);
      await row(page, '天津').click();
    },
    elsewhere: ['accordHotel.updateAccordHotel', { id: ids.price, cityName: '昆明', cityCode: codeOf('昆明') }],
    // The price is typed as text, but the request must contain the number 400. The city must be
    // missing from it, since the other user has moved the price to 昆明.
    change: async (page) => {
      await page.getByLabel('协议价格').fill('400');
      await button(page, '保存').click();
    },
    sent: [{ id: ids.price, accordPrice: 400 }],
  },
  'an identity document': {
    open: async (page, signIn) => {
      await openLine(page, signIn, '预订弹窗');
      await leaveBy(button(page, '出差人'));
      await pickStaff(page, '林晓舟');
      await button(page, /^林晓舟/).click();
      await button(page, /^证件类型/).click();
      await answer(page, '护照');
    },
    elsewhere: ['staff.updateIdentityInfo', ids.passport, { idNo: 'E99999999' }],
    // The form was opened before the number became E99999999. That number in the request shows
    // that the form's change was combined with the newer record instead of the loaded one.
    change: async (page) => {
      await field(page, '名(拼音)').fill('xiao zhou');
      await save(page);
    },
    // For documents, the server needs all fields.
    sent: [ids.passport, expect.objectContaining({ idNo: 'E99999999', lastName: 'LIN', firstName: 'xiao zhou' })],
  },
};

for (const [name, { who = owner, open, elsewhere, change, sent }] of Object.entries(forms)) {
  test(`saving ${name} keeps the changes of another user`, async ({ page, signIn, server, control }) => {
    await open(page, signIn);
    const other = await TestApp.connect(server, who);
    await other.call(...elsewhere);
    await change(page);
    // The first recorded call is the one from `elsewhere`, so `slice(1)` leaves those of the form.
    // The list is read again until the request arrives, because `change` may return earlier.
    const saves = async () => (await control.calls(elsewhere[0])).slice(1).map((call) => call.arguments);
    await expect.poll(saves).toEqual([sent]);
  });
}
