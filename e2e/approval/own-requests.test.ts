/*
 * Follows applicants and companions through existing requests: what they see, and how they
 * withdraw, cancel or edit. Most tests open a sample request with `openRequest`, act through its
 * buttons and dialogs, and then check the page. Several also check the calls recorded by
 * `control`, which shows that a refused or unconfirmed step sent nothing. One test books through
 * the server while a dialog is open, to change the trip behind the page's back.
 */
import { type Page } from '@playwright/test';
import { people } from '../../local-server/samples/people';
import { TestApp } from '../../local-server/testing/test-app';
import { type SignIn, expect, sentTo, test } from '../app';
import { lookOver } from '../look-over';
import { answer, back, button, expectToast, leaveBy, openTab } from '../screen';
import { openTrip, trips } from '../trip-detail/screen';
import { applicant, chooseFilter, openMine, openRequest, requests } from './screen';

test('an applicant sees who pays and who travels, but not the budget', async ({ page, signIn, control }) => {
  // Both the first call and the app's own repeat fail, so the button to load again appears.
  await control.rules([{ match: 'approve.getApprove', times: 2, error: { code: -500, msg: '系统繁忙' } }]);
  await openRequest(page, signIn, applicant, requests.handedOn);
  await button(page, '重新加载').click();
  await expect(page.getByRole('heading', { name: '申请详情' })).toBeVisible();
  await expect(page.getByText('￥100/人均.天')).toBeVisible();
  await expect(page.getByText('预算')).toHaveCount(0);
  await lookOver(page);

  await expect(page.getByText('最早离开')).toBeVisible();
  // The last expanded section is the one with the departure times, so closing it must remove that
  // text.
  await page.getByRole('button', { expanded: true }).last().click();
  await expect(page.getByText('最早离开')).toHaveCount(0);

  await page.getByRole('button', { name: '结算中心 华东销售部' }).click();
  // The names must appear in this order, each in its own list item.
  await expect(page.getByRole('list', { name: '出差人' }).getByRole('listitem')).toContainText([
    '林晓舟',
    '李娜娜',
    '张伟',
  ]);
  await expect(page.getByRole('list', { name: '提交人' }).getByRole('link')).toHaveAttribute(
    'href',
    `tel:${applicant}`,
  );
  await lookOver(page);
});

test('an applicant must enter a reason to withdraw a waiting request', async ({ page, signIn, control }) => {
  // The app repeats a call that fails once, so the approval request still appears.
  await control.rules([{ match: 'tripApprove.getTripApprove', times: 1, error: { code: -500, msg: '系统繁忙' } }]);
  await openRequest(page, signIn, applicant, requests.waiting);
  await button(page, '撤销申请').click();
  await answer(page, '确认');
  await expectToast(page, '请输入撤销原因');

  // The refused attempt has closed the dialog, so it is opened again.
  await button(page, '撤销申请').click();
  await page.getByPlaceholder('请输入撤销原因').fill('客户改期');
  await answer(page, '确认');
  await expectToast(page, '撤销成功');
  await expect(page.getByText('撤销原因：客户改期')).toBeVisible();
  await expect(button(page, '撤销申请')).toHaveCount(0);
  // A single entry shows that the attempt without a reason was not sent.
  expect(await sentTo(control, 'tripApprove.oaCancelTripApprove')).toEqual([
    { id: requests.waiting, cancelRemark: '客户改期' },
  ]);
});

test('an applicant must enter a reason of at most 20 characters to cancel an approved trip', async ({
  page,
  signIn,
  control,
}) => {
  await openRequest(page, signIn, applicant, requests.passed);
  // The lengths lie on both sides of the limits: 0 is empty, 21 is one too many and 20 is just
  // allowed. The valid length comes last, because a successful cancellation removes the button
  // that the next round would need.
  for (const [length, outcome] of [
    [0, '撤销原因不可为空'],
    [21, '撤销原因不得超过20个字'],
    [20, '撤销成功'],
  ] as const) {
    await button(page, '撤销申请').click();
    await page.getByPlaceholder('20字以内').fill('改'.repeat(length));
    await answer(page, '确定');
    await expectToast(page, outcome);
  }
  // Only the reason with 20 characters may reach the server; the other two are refused in the app.
  expect(await sentTo(control, 'tripPlan.cancelTripPlan')).toEqual([{ id: requests.passed, remark: '改'.repeat(20) }]);
  await expect(page.getByText(`撤销原因：${'改'.repeat(20)}`)).toBeVisible();
  await expect(button(page, '撤销申请')).toHaveCount(0);
});

test('a warning appears before a trip with bookings is cancelled', async ({ page, signIn, control }) => {
  await openRequest(page, signIn, applicant, trips.booked);
  // The first round backs out at the warning and must leave the trip as it was, so that the second
  // round can start from the same button. Only the second round goes on to the reason.
  for (const choice of ['返回', '继续']) {
    await button(page, '撤销申请').click();
    await expect(page.getByText(/已预订.*可能产生退订费用/)).toBeVisible();
    await answer(page, choice);
  }
  await page.getByPlaceholder('20字以内').fill('会议取消');
  await answer(page, '确定');
  await expect(page.getByText('撤销原因：会议取消')).toBeVisible();
  // Exactly one call means that backing out of the warning cancelled nothing.
  expect(await control.calls('tripPlan.cancelTripPlan')).toHaveLength(1);
});

// The same cancellation can start from two pages, and both must look for new bookings. `satisfies`
// gives the parameters of the functions their types.
for (const [where, open] of [
  ['its request', (page, signIn) => openRequest(page, signIn, applicant, trips.twoCities)],
  ['its own page', (page, signIn) => openTrip(page, signIn, trips.twoCities)],
] satisfies [string, (page: Page, signIn: SignIn) => Promise<void>][]) {
  test(`a warning appears if a companion books while the user cancels the trip on ${where}`, async ({
    page,
    signIn,
    server,
    control,
  }) => {
    await open(page, signIn);
    await button(page, '撤销申请').click();
    await page.getByPlaceholder('20字以内').fill('会议取消');
    // This connection works beside the page, which has already opened its dialog. It fetches the
    // ids of the trip's details because the booking must name one of them.
    const companion = await TestApp.connect(server, applicant);
    const of = { where: { tripPlanId: trips.twoCities } };
    const { ids } = await companion.call<{ ids: string[] }>('tripPlan.getTripDetails', of);
    companion.close();
    const booked = { orderNo: '8010000004', tripId: trips.twoCities, tripDetailId: ids[0] };
    // The booking arrives after the dialog has opened, so what the page knew at that time is out
    // of date. A check made only before the dialog would miss it.
    await page.request.post(`${server.url}_control/order`, { data: booked });
    await answer(page, '确定');
    await expect(page.getByText(/已预订.*可能产生退订费用/)).toBeVisible();
    // The warning must come before the cancellation is sent, not after it.
    expect(await control.calls('tripPlan.cancelTripPlan')).toEqual([]);
    await answer(page, '继续');
    await expect(page.getByText('撤销原因：会议取消')).toBeVisible();
  });
}

test('after a modification is withdrawn, the original request is valid again', async ({ page, signIn, control }) => {
  await openMine(page, signIn, applicant, '我的申请');
  await chooseFilter(page, '等待审批');
  // The card is found by its state, so the filtered list must hold just one modification that
  // waits for approval; a click on several matches would fail.
  await leaveBy(page.getByRole('button', { name: '修改待审批' }));
  await expect(page.getByText('修改原因： 客户调整了会议时间')).toBeVisible();
  await button(page, '撤回修改').click();
  await answer(page, '确定');
  await expectToast(page, '撤销成功!');
  // The page now shows the progress of the original request, which had been approved before the
  // modification.
  await expect(page.getByRole('list', { name: '审批进度' })).toContainText('审批通过');
  // The list must not show the old state while it loads again.
  await control.rules([{ match: 'model.call staff.getApproves', hold: true }]);
  await back(page);
  await expect(page.getByRole('button', { name: '修改待审批' })).toHaveCount(0);
});

test('a rejected request can be edited in a form with its old values', async ({ page, signIn }) => {
  await openRequest(page, signIn, applicant, requests.rejected);
  await expect(page.getByText('驳回原因:重新安排时间')).toBeVisible();
  await leaveBy(button(page, '修改申请单'));
  // The form shows the old reason and departure city as button labels, so finding them proves that
  // the values were carried over.
  await expect(page.getByRole('button', { name: '拜访客户并洽谈明年的框架合同' })).toBeVisible();
  await expect(page.getByRole('button', { name: /出发.*杭州/ })).toBeVisible();
});

test('in a company without approvals, a withdrawn request shows its history', async ({ page, signIn, control }) => {
  await signIn('13800000001');
  await page.goto('./');
  await button(page, '杭州云岭智能科技有限公司').click();
  // The user belongs to more than one company. The test waits for the new company's heading before
  // it opens the request list, so that the list is that of the new company.
  await answer(page, '上海禾木设计咨询有限公司');
  await expectToast(page, '切换成功');
  await expect(page.getByRole('heading', { name: '上海禾木设计咨询有限公司' })).toBeVisible();
  await openTab(page, '我的');
  await leaveBy(page.getByRole('button', { name: '我的申请' }));
  await leaveBy(page.getByRole('button', { name: '已撤销' }));
  await button(page, '查看审批详情').click();
  // An array given to `toHaveText` must match the whole list, so the history has exactly one
  // entry, the submission, and no approver's step.
  await expect(page.locator('ion-modal').getByRole('listitem')).toHaveText([
    /提交审批\s*\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\s*沈知远/,
  ]);
  await lookOver(page);
  // Opening the history of such a request must not ask for a budget.
  expect(await control.calls('travelBudget.getTravelPolicyBudgetNew')).toEqual([]);
});

test('a companion can see a request and its trip, but has no buttons to change them', async ({ page, signIn }) => {
  const companion = people.find(({ name }) => name === '李娜娜')!.mobile;
  // The companion's number is not the approver's, so `openRequest` opens the applicant's view,
  // where the buttons would be if the user were allowed to use them.
  for (const [id, state] of [
    [requests.handedOn, '等待审批'],
    [requests.rejected, '审批驳回'],
    [trips.modification, '修改待审批'],
  ]) {
    await openRequest(page, signIn, companion, id);
    await expect(page.getByText(state).first()).toBeVisible();
    // A count of zero also holds on a page that has not loaded yet, which is why the state is
    // awaited first. The pattern is anchored at both ends, so it matches only buttons with exactly
    // these names.
    await expect(button(page, /^(撤销申请|修改申请单|撤回修改)$/)).toHaveCount(0);
  }
  await page.goto(`./#/trip/trip-list-detail/${trips.forThree}/1`);
  // The booking button shows that the trip has loaded; without this wait, the check for the
  // missing button could pass too early.
  await expect(button(page, /^预订住宿/).first()).toBeVisible();
  await expect(button(page, '修改行程')).toHaveCount(0);
});
