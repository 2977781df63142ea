/*
 * Takes requests and modifications through submission, rejection, correction and approval, with
 * several users taking part. The page plays one user at a time, while `TestApp` connections act
 * for others without disturbing it. Ids of new requests are read from the page's address, so the
 * page must show the request before its id is used. The tests compare the submitted applications
 * with each other and check the resulting trips, mainly to prove that a correction keeps the
 * original data and refers to the right trip.
 */
import { EModifyStatus } from '@api/model/enums';
import { type TripQuery } from '@models/trip/trip-query';
import { sampleId } from '../../local-server/core/samples';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, sentTo, test } from '../app';
import { closed, fillIn, openForm, stay } from '../application/form';
import { answer, button, expectToast, leaveBy, modal, openTab, row } from '../screen';
import { modifyTrip, openTrip, replaceTrip, reply, trips } from '../trip-detail/screen';
import { applicant, approver, openRequest, requests } from './screen';

/**
 * Decides after `approver` on the request that the first test submits.
 */
const lastApprover = '13800000001';

test('a request is rejected, submitted again unchanged, and approved by both of its approvers', async ({
  page,
  signIn,
  control,
}) => {
  const steps = page.getByRole('list', { name: '审批进度' }).getByRole('listitem');
  // Submits the form and returns the id of the new request. The address ends in the id and the
  // view, so for `approve-detail/abc/0` the second segment from the end is `abc`. The expected
  // steps are the same after a resubmission, so approval must start again with the first approver.
  const submit = async () => {
    await row(page, '提交审批').click();
    await button(page, '查看申请单').click();
    await expect(steps).toHaveText([/周明轩\s*等待审批/, /林晓舟\s*出差人\s2人/]);
    await expect(page).toHaveURL(/approve-detail/);
    return page.url().split('/').at(-2)!;
  };
  // `openRequest` gives the approver's view to `approver` alone. Here the last approver needs it
  // too, so everyone but the applicant gets it.
  const open = async (mobile: string, id: string) => {
    await signIn(mobile);
    await page.goto(`./#/trip-approval/approve-detail/${id}/${Number(mobile !== applicant)}`);
  };

  await signIn(applicant);
  await openForm(page);
  await fillIn(page, '工业质检升级');
  await row(page, '出差人').click();
  await openTab(page, '组织架构');
  await row(page, '产品研发中心').click();
  await page.getByRole('checkbox', { name: '叶知秋' }).click();
  await modal(page).getByRole('button', { name: '确定' }).click();
  await closed(page);
  await expect(row(page, '出差人')).toContainText('2人');
  const first = await submit();

  await open(approver, first);
  await button(page, '驳回').click();
  await button(page, '重新安排时间').click();
  await expect(page.getByText('驳回原因:重新安排时间')).toBeVisible();

  await open(applicant, first);
  await leaveBy(button(page, '修改申请单'));
  await expect(stay(page)).toContainText('客户拜访');
  const second = await submit();
  // The token and the approver are blanked because they may differ between two submissions of the
  // same form. Everything else must be equal, and there must be exactly two applications.
  const applications = (await control.calls('travelBudget.getTravelPolicyBudgetNew'))
    .filter((call) => !call.arguments![1])
    .map((call) => ({ ...(call.arguments![0] as object), authToken: null, approveUser: null }));
  expect(applications).toEqual([applications[0], applications[0]]);

  // The newest step comes first in the list. After the first approval it waits for the last
  // approver, and after the second it shows that person's approval.
  for (const [mobile, newest] of [
    [approver, /沈知远\s*等待审批/],
    [lastApprover, /沈知远\s*审批通过/],
  ] as const) {
    await open(mobile, second);
    await button(page, '同意').click();
    await answer(page, '直接同意');
    await expect(page.locator('process-line li').first()).toHaveText(newest);
  }
  await open(applicant, second);
  await expect(steps).toHaveText([/沈知远\s*审批通过/, /周明轩\s*审批通过/, /林晓舟/]);
});

test('a modification that was rejected twice is corrected and approved, and replaces the trip with its tickets', async ({
  page,
  signIn,
  control,
  server,
}) => {
  // `Promise.all` keeps the order of the numbers, so the approver's connection comes first.
  const [head, traveller] = await Promise.all([approver, applicant].map((mobile) => TestApp.connect(server, mobile)));
  // Decides on the request that the page shows at that moment. `submit` therefore ends only when
  // the new request is open; otherwise the decision could go to the previous one.
  const decide = (approveResult: 1 | -1) =>
    head.call('tripApprove.oaApproveTripPlan', { id: page.url().split('/').at(-2), approveResult });
  const submit = async () => {
    await row(page, '提交审批').click();
    await expect(page.getByText('您的行程已修改成功，等待审批人审批后可进行预订')).toBeVisible();
    await button(page, '查看申请单').click();
    await expect(button(page, '撤回修改')).toBeVisible();
  };
  const planOf = (id: string) =>
    traveller.call<{ modifyStatus: EModifyStatus; orderNoes: string[] }>('tripPlan.getTripPlan', { id });
  const { orderNoes } = await planOf(trips.booked);
  // Without tickets on the original trip, the comparison at the end would prove nothing.
  expect(orderNoes).not.toEqual([]);

  await openTrip(page, signIn, trips.booked);
  await button(page, '修改行程').click();
  await reply(page, '提示', '继续');
  await reply(page, '请填写修改原因', '确定', '客户改期');
  await submit();
  // The second round corrects a request that is itself a correction, where a reference to the
  // rejected request instead of the trip would show up. The edit button must appear without a
  // reload, since the decision is made outside the page.
  for (const _ of ['first', 'second']) {
    await decide(-1);
    await leaveBy(button(page, '修改申请单'));
    await submit();
  }
  await decide(1);
  await expect(button(page, '查看行程')).toBeVisible();

  const applications = (await control.calls('travelBudget.getTravelPolicyBudgetNew')).map(
    ({ arguments: [sent] = [] }) => ({
      ...(sent as TripQuery),
      authToken: null,
    }),
  );
  // One submission and two corrections make three applications. Each must name the original trip,
  // not the rejected modification before it.
  expect(applications).toMatchObject(Array(3).fill({ modifiedId: trips.booked, tripPlanId: trips.booked }));
  expect(applications).toEqual(Array(3).fill(applications[0]));
  expect(await planOf(trips.booked)).toMatchObject({ modifyStatus: EModifyStatus.MODIFIED });
  // The page still shows the approved request, whose id is also that of the new trip. The tickets
  // must have moved there unchanged.
  expect(await planOf(page.url().split('/').at(-2)!)).toMatchObject({ orderNoes });
});

test('a rejected modification of a trip that was cancelled since becomes a new application', async ({
  page,
  signIn,
  control,
  server,
}) => {
  const traveller = await TestApp.connect(server, applicant);
  const { oldId } = await traveller.call<{ oldId: string }>('approve.getApprove', {
    id: requests.rejectedModification,
  });
  // The trip is cancelled before the request is opened, so there is nothing left to modify and the
  // application must not refer to it.
  await traveller.call('tripPlan.cancelTripPlan', { id: oldId, remark: '会议取消' });
  await openRequest(page, signIn, applicant, requests.rejectedModification);
  await leaveBy(button(page, '修改申请单'));
  await row(page, '提交审批').click();
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
  expect(await sentTo(control, 'travelBudget.getTravelPolicyBudgetNew')).toMatchObject([{ modifiedId: null }]);
});

test('a rejected modification is not corrected after another one has replaced the trip', async ({
  page,
  signIn,
  server,
}) => {
  // The order matters: this modification is rejected first, and then another one replaces the
  // trip. The rejected one still exists but its trip is out of date, so the edit button must give
  // a message instead of the form.
  const rejected = await modifyTrip(server, trips.twoCities, {});
  const head = await TestApp.connect(server, approver);
  await head.call('tripApprove.oaApproveTripPlan', { id: rejected, approveResult: -1 });
  await replaceTrip(server, trips.twoCities, {});
  await openRequest(page, signIn, applicant, rejected);
  await button(page, '修改申请单').click();
  await expectToast(page, '该行程已修改，请到新行程操作');
});

test('an open request shows the changes of other users, at the latest when the user returns to the app', async ({
  page,
  signIn,
  control,
  server,
}) => {
  const [head, traveller] = await Promise.all([approver, applicant].map((mobile) => TestApp.connect(server, mobile)));
  const steps = page.locator('process-line li').first();
  const [id, withdrawn] = [requests.waiting, sampleId('trip', '林晓舟', 1)];

  await openRequest(page, signIn, approver, withdrawn);
  await expect(button(page, '同意')).toBeVisible();
  // The withdrawal comes from another connection, and the page is not reloaded, so it must update
  // by itself.
  await traveller.call('tripApprove.oaCancelTripApprove', { id: withdrawn, cancelRemark: '客户改期' });
  await expect(page.getByText('撤销原因：客户改期')).toBeVisible();
  await expect(button(page, '同意')).toHaveCount(0);

  await openRequest(page, signIn, applicant, id);
  await expect(steps).toContainText('等待审批');
  // The app gets the event that the request has changed, but can't load the request.
  await control.rules([{ match: 'approve.getApprove', times: 2, error: { code: -500, msg: '系统繁忙' } }]);
  await head.call('tripApprove.oaApproveTripPlan', { id, approveResult: 1 });
  // The old state is also on screen before the event arrives. Waiting for the calls makes sure
  // that the next check sees the page after the app has tried to load the request.
  await expect.poll(async () => (await control.calls('approve.getApprove')).length).toBeGreaterThan(2);
  await expect(steps).toContainText('等待审批');
  await control.rules([]);
  // Stands in for the user's return to the app, which must load the request again now that the
  // failures are lifted. No new event from the server is needed.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(steps).toContainText('审批通过');
});
