/*
 * Checks what happens to invoices after a trip: entering them, handing them in, the auditor's
 * decision and the expense report. The auditor decides in the server's time, so tests stop
 * server.clock and advance it by some seconds when they want the decision. sentTo returns the data
 * of the calls with a given name, which shows that a step was sent once or not at all.
 */
import { expect, sentTo, test } from '../app';
import { enterInvoice, itemOf, openInvoices } from '../expenses/invoice-page';
import { lookOver } from '../look-over';
import { back, button, leaveBy } from '../screen';
import { codeOf } from '../../local-server/world/cities';
import { busy, handIn, openTrip, replaceTrip, reply, trips } from './screen';

test('an expired trip opens its invoices, and the way back leads to the trip', async ({ page, signIn }) => {
  await openTrip(page, signIn, trips.expired);
  await leaveBy(button(page, '我要报销'));
  await expect(page.getByText('报销金额')).toBeVisible();
  await leaveBy(button(page, /^上传住宿票据/));
  await expect(page.getByText('报销金额')).toBeHidden();
  await back(page);
  await expect(page.getByText('报销金额')).toBeVisible();
  await back(page);
  await expect(button(page, '我要报销')).toBeVisible();
});

test('a modified trip does not ask for the invoices of its former bookings', async ({ page, signIn, server }) => {
  // The new origin makes the existing bookings unsuitable for the trip. replaceTrip returns the id
  // of the new trip, which the rest of the test uses.
  const id = await replaceTrip(server, trips.booked, { originPlace: codeOf('昆明') });
  const [toCancel, isClaimed] = [page.getByText('请到“我的订单”改签或退订'), page.getByText('请勿再上传其票据')];
  await openTrip(page, signIn, id);
  await expect(toCancel).toBeVisible();
  await expect(isClaimed).toHaveCount(0);

  // Sixty days in seconds, 60 * 24 * 3600 = 5,184,000. The trip is over by then, so the notice no
  // longer asks to change the orders, but warns against uploading their invoices.
  server.clock.advance(60 * 24 * 3600);
  await openTrip(page, signIn, id, 2);
  await expect(button(page, /^上传交通票据/).first()).toBeVisible();
  await expect(isClaimed).toBeVisible();
  await expect(toCancel).toHaveCount(0);
  await lookOver(page);
  // Notices of the auditor open this page.
  await page.goto(`./#/trip/make-expense/${id}`);
  // The trip page opened before contains the same notice, so the search is limited to this page.
  await expect(page.locator('make-expense').getByText('请勿再上传其票据')).toBeVisible();
});

test('rejected invoices are counted once, and the plan is marked as read once', async ({ page, signIn, control }) => {
  await openTrip(page, signIn, trips.failedAudit, 2);
  await expect(page.getByText('5 张票据审核未通过')).toBeVisible();
  // Five buttons with one invoice each have to agree with the total of 5 in the message.
  await expect(button(page, /^查看票据 1/)).toHaveCount(5);
  await lookOver(page);
  await leaveBy(button(page, /^查看票据 1/).first());

  // From here on the server lists no invoices for the trip. Coming back reloads them, so the
  // message remains without a number.
  await control.rules([{ match: 'tripPlan.getTripDetailInvoices', reply: { ids: [], count: 0 } }]);
  await back(page);
  await expect(page.getByText('有票据审核未通过')).toBeVisible();
  // These buttons open the accepted invoices of the two hotel stays.
  await expect(button(page, /查看票据/)).toHaveText(['查看票据', '查看票据']);
  // The trip was shown twice, before and after the invoice, but is marked as read a single time.
  expect(await sentTo(control, 'tripPlan.updateTripPlan')).toEqual([{ id: trips.failedAudit, readNumber: 1 }]);
});

test("invoices are submitted after a question, and the auditor's decision appears at once", async ({
  page,
  signIn,
  control,
  server,
}) => {
  // Otherwise the auditor could decide before the test has seen the state after handing in.
  server.clock.stop();
  await openTrip(page, signIn, trips.withInvoices, 2);
  await openInvoices(page);
  await enterInvoice(page, 9000, '住宿费');
  await back(page);
  await button(page, '提交审核').click();
  // 取消 must send nothing. The single entry of commitTripPlan below comes from handIn.
  await reply(page, '确认将所有出差票据提交审核吗？', '取消');
  await handIn(page);
  await expect(button(page, '提交审核')).toHaveCount(0);
  expect(await sentTo(control, 'tripPlan.commitTripPlan')).toEqual([{ id: trips.withInvoices }]);

  server.clock.advance(10);
  // The test neither reloads nor leaves the page, so the decision has to reach it on its own.
  await expect(page.getByText('2 张票据审核未通过')).toBeVisible();
  await expect(itemOf(page).getByRole('button')).toHaveText(/查看票据\s*2/);
});

test('a decision of the auditor during a lost connection appears after the connection is back', async ({
  page,
  signIn,
  control,
  server,
}) => {
  server.clock.stop();
  await openTrip(page, signIn, trips.withInvoices, 2);
  await handIn(page);
  await expect(button(page, '提交审核')).toHaveCount(0);
  await control.disconnect();
  // The decision falls into the time without a connection. After that, the page has to catch up
  // with what it missed.
  server.clock.advance(10);
  await expect(button(page, '打印报销单')).toBeVisible();
});

test('the expense report is sent by e-mail, or an alert shows why not, and both pages of a trip show the same amounts', async ({
  page,
  signIn,
  control,
}) => {
  const match = 'tripPlan.makeSpendReport';
  await openTrip(page, signIn, trips.reimbursed, 2);
  // Keeps digits and decimal points, so '¥1,234.50' becomes '1234.50'. The two pages can then be
  // compared even if they write amounts differently.
  const figures = async (selector: string) =>
    (await page.locator(`${selector} dd`).allInnerTexts()).map((text) => text.replace(/[^\d.]/g, ''));
  const result = await figures('.totals .cf-yuan');
  await button(page, '打印报销单').click();
  await reply(page, '操作成功!', '确定');
  expect(await sentTo(control, match)).toEqual([{ tripPlanId: trips.reimbursed, version: 2 }]);

  await control.rules([{ match, error: busy }]);
  await button(page, '打印报销单').click();
  await expect(page.getByRole('alertdialog')).toContainText('系统繁忙');
  await reply(page, '报销单生成失败!', '确定');

  // This code has its own dialog, which leads to the settings for the e-mail. Other failures, like
  // the busy one above, end in the general alert.
  await control.rules([{ match, error: { code: -26, msg: '邮箱不能为空' } }]);
  await button(page, '打印报销单').click();
  await reply(page, '邮箱未完成绑定', '前往设置');
  await expect(button(page, /邮箱/)).toBeVisible();

  await page.goto(`./#/trip/make-expense/${trips.reimbursed}`);
  // The amounts arrive after the page does, and allInnerTexts doesn't wait for them, so the
  // comparison is repeated until it fits.
  await expect.poll(() => figures('tp-header')).toEqual(result);
});
