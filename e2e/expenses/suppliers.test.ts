/*
 * Drives the screens where a user binds a login for the supplier 携程商旅 and links that supplier's
 * orders as invoices. Every test enters through `openSuppliers` and then taps the supplier, which
 * opens the login form while no login is bound and the list of orders once one is. Rules set
 * through `control` make chosen server calls fail or wait, and `sentTo` shows what the app sent.
 */
import { type Page } from '@playwright/test';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, sentTo, type SignIn, test } from '../app';
import { applicant } from '../approval/screen';
import { lookOver } from '../look-over';
import { answer, back, button, expectToast, leaveBy, openTab, row } from '../screen';
import { openLine } from '../workshop/line';
import { card, closeModal, itemOf, openExpenses, openInvoices, refusal } from './invoice-page';

const supplier = (page: Page) => row(page, '携程商旅');
const order = (page: Page, text: string) => page.getByRole('checkbox', { name: text });

/**
 * Starts on the invoices page, so a test can call it again after it has linked orders. The popover
 * must be gone first, or a later tap could hit it instead of the list.
 */
async function toSuppliers(page: Page): Promise<void> {
  await button(page, '选择添加方式').click();
  await button(page, '关联订单').click();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(supplier(page)).toBeVisible();
}

/**
 * Doesn't wait for a result, so the caller decides what must follow: a refusal, a success or a
 * check that is still on hold.
 */
async function saveLogin(page: Page, pwd: string): Promise<void> {
  await page.getByPlaceholder('输入携程商旅用户名').fill('xiaozhou');
  await page.getByPlaceholder('输入密码').fill(pwd);
  await button(page, '保存').click();
}

async function openSuppliers(page: Page, signIn: SignIn): Promise<void> {
  await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await openInvoices(page);
  await toSuppliers(page);
}

test('a login is stored only after the supplier has accepted it, and is neither kept on the phone nor logged', async ({
  page,
  signIn,
  server,
  control,
}) => {
  // The listener must be in place before the first page opens, because earlier console messages
  // aren't delivered later.
  const logged: string[] = [];
  page.on('console', (line) => logged.push(line.text()));
  await openSuppliers(page, signIn);
  await lookOver(page);
  // The refusals are used up by the first tap, so the second tap reaches the login form.
  await control.rules([{ match: 'staff.getStaffSupplierInfos', times: 2, error: refusal }]);
  await supplier(page).click();
  await expectToast(page, refusal.msg);

  await supplier(page).click();
  await saveLogin(page, 'wrong');
  await expectToast(page, '验证失败');
  await lookOver(page);
  await closeModal(page, '返回');
  await expect(supplier(page)).toContainText('未绑定');

  await supplier(page).click();
  await saveLogin(page, 'abc123');
  await expectToast(page, '绑定成功');
  await expect(supplier(page)).toContainText('已绑定');
  // Exactly one entry proves that the password "wrong", which failed the check, never got this
  // far. `loginInfo` is compared as a string, so the order of its keys matters too.
  expect(await sentTo(control, 'staff.createStaffSupplierInfo')).toEqual([
    {
      loginInfo: '{"userName":"xiaozhou","pwd":"abc123"}',
      isVerified: true,
      staffId: expect.any(String),
      supplierId: expect.any(String),
    },
  ]);
  // Both storages turn into JSON with their entries, so one search covers them and all console
  // text since the start.
  const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
  expect(stored + logged.join()).not.toContain('abc123');

  await openLine(page, signIn, '绑定或解绑供应商');
  await expect(page.getByPlaceholder('输入携程商旅用户名')).toHaveValue('xiaozhou');
  await expect(page.getByPlaceholder('输入密码')).toHaveValue('');
  // The user deletes the supplier's login on another phone, and then saves it again on this phone.
  const other = await TestApp.connect(server, applicant);
  const { ids } = await other.call<{ ids: string[] }>('staff.getStaffSupplierInfos', {});
  await other.call('staff.deleteStaffSupplierInfo', { id: ids[0] });
  // The form was opened while the login still existed. Saving must create the login again, which
  // makes two create calls: the first binding and this one.
  await saveLogin(page, 'abc123');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(await control.calls('staff.createStaffSupplierInfo')).toHaveLength(2);
  await openLine(page, signIn, '绑定或解绑供应商');
  // Cancelling must keep the login, because the second round needs the unbind button again.
  for (const choice of ['取消', '确定解除']) {
    await button(page, '解除绑定').click();
    await answer(page, choice);
  }
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // One deletion came from the other phone and one from the confirmed answer. A request sent on
  // cancel would make three.
  expect(await sentTo(control, 'staff.deleteStaffSupplierInfo')).toHaveLength(2);
});

test('orders that became invoices appear at once, even if others failed', async ({ page, signIn, control }) => {
  await openSuppliers(page, signIn);
  await supplier(page).click();
  await saveLogin(page, 'abc123');
  await expectToast(page, '绑定成功');
  await control.rules([{ match: 'model.call staff.getOrders', times: 2, error: refusal }]);
  await supplier(page).click();
  await expectToast(page, refusal.msg);

  await leaveBy(supplier(page));
  await expect(order(page, '国贸')).toContainText(
    /个人账户支付\s*\d\d-\d\d \d\d:\d\d 入住\s*¥1360元\s*入住人：林晓舟,张伟/,
  );
  // The `s` flag lets `.*` run across line breaks between the payer and the departure.
  await expect(order(page, 'MU5132')).toContainText(
    /北京\s*杭州 MU5132\s*公司账户支付.*出发\s*¥875\.5元\s*出行人：林晓舟/s,
  );
  await order(page, '国贸').click();
  await lookOver(page);
  await button(page, '完成').click();
  await expectToast(page, '关联成功');
  await expect(card(page)).toContainText('¥1360');
  await expect(card(page).getByRole('img', { name: '携程商旅' })).toBeVisible();
  await expect(card(page).getByRole('button')).toHaveCount(0);

  await toSuppliers(page);
  await leaveBy(supplier(page));
  // One order is ticked on each tab, and the tick on the first tab must survive the switch. Saving
  // therefore handles two orders, of which one succeeds and one fails.
  await order(page, 'G7304').click();
  await openTab(page, '已关联');
  await expect(page.getByRole('checkbox')).toHaveCount(1);
  await order(page, '国贸').click();
  await openTab(page, '未关联');
  await button(page, '完成').click();
  await expect(page.getByRole('alertdialog', { name: '提示' })).toContainText('1条关联成功, 1条关联失败');
  await answer(page, '确定');
  await expect(order(page, 'G7304')).toBeChecked();
  // Going back passes the suppliers, the invoices and the expense in turn. The count of 2 is one
  // invoice from the first round plus the one that succeeded in the second, shown without a
  // reload.
  for (const below of [supplier(page), page.getByText('2张票据'), itemOf(page).getByText('查看票据')]) {
    await back(page);
    await expect(below).toBeVisible();
  }
});

test('a login is not stored if the user goes back during its check', async ({ page, signIn, control }) => {
  await openSuppliers(page, signIn);
  await control.rules([{ match: 'model.call staff.checkStaffSupplierInfo', hold: true }]);
  await supplier(page).click();
  await saveLogin(page, 'abc123');
  await closeModal(page, '返回');
  // The check gets its answer only now, when the form is already closed.
  await control.release();
  await supplier(page).click();
  await expect(page.getByPlaceholder('输入携程商旅用户名')).toHaveValue('');
  await closeModal(page, '返回');
  await expect(supplier(page)).toContainText('未绑定');
  // Comes last, so that a create request wrongly triggered by the late answer has had time to show
  // up.
  expect(await sentTo(control, 'staff.createStaffSupplierInfo')).toEqual([]);
});
