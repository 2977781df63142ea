/*
 * Follows a company from its registration to its first two paid trips, with two people who take
 * turns in one browser. The founder registers and creates an invitation link, the colleague joins
 * through it, and each approves the other's trip before both book a train. The helpers take the
 * person's data as arguments, so the same code serves both. The steps pass the login on: a step
 * starts with the user whom the step before it left logged in.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { choose, closed, fillInRoute, search } from '../application/form';
import { openManagement } from '../company/management';
import { FakeShell } from '../fake-shell';
import { submitForm } from '../flight/flights';
import { expectInside, handOverTo, login } from '../login/screen';
import { payWith } from '../pay/screen';
import { answer, back, button, expectToast, heading, leaveBy, modal, openTab, row, shown } from '../screen';
import { chooseSeat } from '../train/screen';

const company = '宁波远帆贸易有限公司';
/**
 * The reasons differ because `book` finds a person's trip by its reason. The names serve to find
 * the requests and the travellers.
 */
const founder = { name: '江远', mobile: '13700000001', reason: '到北京签下第一份合同', card: '11010519491231002X' };
const colleague = { name: '陆小路', mobile: '13700000002', reason: '到北京布置第一间展厅', card: '330106199203150027' };
const password = 'first123';

/**
 * Skips hidden fields with the same placeholder, which would otherwise make the locator ambiguous
 * and `fill` fail.
 */
const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder).filter({ visible: true });

async function proveMobile(page: Page, mobile: string): Promise<void> {
  await field(page, '请输入11位手机号').fill(mobile);
  await button(page, '获取验证码').click();
  // The button turns into a countdown such as "59s". Waiting for it makes sure that the code was
  // requested before one is entered.
  await expect(button(page, /^\d+s$/)).toBeVisible();
  await field(page, '请输入验证码').fill('123456');
}

/**
 * Without `approver`, the row 审批人 is left as the form shows it. The colleague applies in this way,
 * while the founder names the colleague.
 */
async function apply(page: Page, reason: string, approver?: string): Promise<void> {
  await leaveBy(button(page, '我要出差'));
  await choose(page, '部门 / 项目', company);
  // The settlement centre isn't chosen here: it must follow from the department.
  await expect(row(page, '结算中心')).toContainText(company);
  if (approver) {
    await row(page, '审批人').click();
    await search(page, approver);
    await modal(page).getByRole('button', { name: approver }).click();
    await closed(page);
  }
  await fillInRoute(page, reason);
  await row(page, '提交审批').click();
  await leaveBy(button(page, '返回首页'));
}

async function approveTripOf(page: Page, name: string): Promise<void> {
  await leaveBy(button(page, /^待我审批/));
  await leaveBy(page.locator('trip-approve').filter({ hasText: name }));
  await button(page, '同意').click();
  await answer(page, '直接同意');
  // The approval must show in the progress list before the page is left, so the next user doesn't
  // log in while it is still on its way.
  await expect(page.getByRole('list', { name: '审批进度' })).toContainText('审批通过');
  // Two pages were opened, the list and the request, so it takes two steps back to return to the
  // start.
  await back(page);
  await back(page);
}

async function book(page: Page, { name, reason, card }: typeof founder, account: string): Promise<void> {
  await openTab(page, '行程');
  const trip = shown(page, 'section').filter({ hasText: reason });
  await leaveBy(trip.getByRole('button').first());
  await leaveBy(button(page, /^预订交通/).first());
  await openTab(page, '火车');
  await chooseSeat(page, '二等座');
  // The button of the traveller asks for a document as long as none is known. Its text changes
  // after the entry, so the check below needs a pattern with the card number.
  await button(page, new RegExp(`^${name} .*添加证件信息`)).click();
  await modal(page).getByRole('textbox', { name: '证件号' }).fill(card);
  await button(page, '完成').click();
  await answer(page, '确认正确');
  await expect(button(page, new RegExp(`^${name} .*${card}`))).toBeVisible();
  await submitForm(page);
  await payWith(page, account);
  await expect(heading(page, '支付成功')).toBeVisible();
  await leaveBy(button(page, '返回首页'));
}

test('the founder of a new company invites a colleague, and both book a trip', async ({ page }) => {
  // The founder pays with Alipay, which only works in the app on a phone.
  await FakeShell.install(page);

  await test.step('the founder registers and logs in', async () => {
    await page.goto('./');
    await leaveBy(button(page, '企业注册'));
    await proveMobile(page, founder.mobile);
    await field(page, '请输入6-20位字母或数字').fill(password);
    await field(page, '请输入企业名称').fill(company);
    await field(page, '请输入您的姓名').fill(founder.name);
    await button(page, '完成').click();
    await button(page, '确认').click();
    await login(page, founder.mobile, password);
    await expectInside(page, founder.mobile);
  });

  // The link is carried to the next step as a value, because the page that shows it is left and
  // the storage is emptied.
  const link = await test.step('the founder invites a colleague', async () => {
    await openManagement(page, ['员工管理', '添加员工', '分享员工链接']);
    await button(page, '生成链接').click();
    return page.getByLabel('邀请链接').inputValue();
  });

  await test.step('the colleague joins', async () => {
    // `config.json` doesn't start the app, so nothing writes to the storage after it is cleared.
    await page.goto('./config.json');
    // Ends the founder's session in this browser, so that the invitation is opened as by a new
    // visitor. Storage belongs to an origin, so a page of the app's own origin must be open at
    // this moment.
    await page.evaluate(() => (localStorage.clear(), sessionStorage.clear()));
    await page.goto(link);
    await leaveBy(button(page, '接受邀请，立即注册'));
    await proveMobile(page, colleague.mobile);
    await leaveBy(button(page, '下一步'));
    await field(page, '请输入6-20位密码').fill(password);
    await field(page, '请输入真实姓名').fill(colleague.name);
    await page.getByRole('radio', { name: '女' }).click();
    await button(page, '完成').click();
    await expectToast(page, '注册成功');
    await login(page, colleague.mobile, password);
    await expectInside(page, colleague.mobile);
  });

  // This sequence needs just two changes of user. The colleague applies first, then the founder
  // applies and approves, and the colleague comes back to approve the founder's trip.
  await test.step('both apply for a trip, and approve the trip of the other', async () => {
    await apply(page, colleague.reason);
    await handOverTo(page, founder.mobile, password);
    await apply(page, founder.reason, colleague.name);
    await approveTripOf(page, colleague.name);
    await handOverTo(page, colleague.mobile, password);
    await approveTripOf(page, founder.name);
  });

  await test.step('both book a train', async () => {
    // The colleague is still logged in from the approvals, so this booking comes first and saves a
    // change of user.
    await book(page, colleague, '差旅授信');
    await handOverTo(page, founder.mobile, password);
    await book(page, founder, '支付宝支付');
  });
});
