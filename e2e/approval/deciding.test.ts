/*
 * Checks how a request is approved, rejected or withdrawn while its live budget is still being
 * worked out. openRequest signs a user in and opens one request, which shows the text in fetching
 * until the budget is final. A decision takes two server calls: an approval sends decision and
 * then report, a rejection sends report and then decision. The tests make these calls fail or wait
 * through control. Where the budget must stay unfinished, they stop the server's clock and let
 * awaitFinalBudget move it on.
 */
import { type TripQuery } from '@models/trip/trip-query';
import { type Page } from '@playwright/test';
import { chinaTime, sampleId } from '../../local-server/core/samples';
import { type LocalServer } from '../../local-server/server';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, sentTo, test } from '../app';
import { lookOver } from '../look-over';
import { answer, back, button, doubleTap, expectToast, leaveBy } from '../screen';
import { openOtherPhone } from '../other-phone';
import { finish, modifyTrip, trips } from '../trip-detail/screen';
import { applicant, approver, openMine, openRequest, requests } from './screen';

const fetching = '正在获取实时预算，当前总预算为员工申请时的预算';
const final = '已获取最新实时预算';
const report = 'eventListener.sendRequestToApprove';
const decision = 'tripApprove.oaApproveTripPlan';
const liveBudget = 'travelBudget.getTravelPolicyBudgetNew';
const id = requests.waiting;

/**
 * Advances the server's clock repeatedly, because the server schedules the final budget a moment after the request has
 * arrived.
 */
async function awaitFinalBudget(page: Page, { clock }: LocalServer): Promise<void> {
  const isFinal = () => {
    clock.advance(2);
    return page.getByText(final).isVisible();
  };
  await expect.poll(isFinal, 'the budget is final').toBe(true);
}

// Each pair becomes a test of its own. If the trip is finished first, the approval of its
// modification fails with the text in why; if the modification is approved first, finishing the
// old trip fails.
for (const [first, why] of [
  ['finished', '该申请已撤销：行程已完成'],
  ['modified', '该行程已修改，请到新行程操作'],
]) {
  test(`after a trip was ${first} on one phone, another phone can't pay its reward again`, async ({
    page,
    browser,
    signIn,
    server,
    control,
  }) => {
    const traveller = await TestApp.connect(server, applicant);
    const { query } = await traveller.call<{ query: string }>('tripPlan.getTripPlan', { id: trips.justOver });
    traveller.close();
    const [stay] = (JSON.parse(query) as TripQuery).destinationPlacesInfo;
    // The modified stay is the first one of the stored trip with a later return, so the
    // modification differs from the original in this one value.
    const longer = { ...stay, earliestGoBackDateTime: chinaTime(2, 18).toISOString() };
    const change = await modifyTrip(server, trips.justOver, { destinationPlacesInfo: [longer] });

    await openRequest(page, signIn, approver, change);
    const path = `./#/trip/trip-list-detail/${trips.justOver}/1`;
    const other = await openOtherPhone(browser, server, applicant, path);
    await expect(button(other, '完成行程')).toBeVisible();
    // This tap just opens the question about the approval. The decision goes out with the answer
    // 直接同意, so the other phone can act in between.
    await button(page, '同意').click();
    if (first === 'finished') {
      expect(await finish(other)).toBeGreaterThan(0);
      await answer(page, '直接同意');
      await expectToast(page, why);
      await expect(page.getByText('撤销原因：行程已完成')).toBeVisible();
    } else {
      // Finishing the trip is held at the server, and the poll makes sure that it is already
      // there. The approval then overtakes it, and the release lets the late request meet a trip
      // that has been modified.
      await control.rules([{ match: 'tripPlan.completeTrip', hold: true }]);
      await button(other, '完成行程').click();
      await expect.poll(() => control.calls('tripPlan.completeTrip')).toHaveLength(1);
      await answer(page, '直接同意');
      await expect(page.getByRole('alertdialog', { name: '审批通过' })).toBeVisible();
      await control.release();
      await expectToast(other, why);
      await expect(button(other, '查看新行程')).toBeVisible();
    }
    // The second phone runs in a browser context of its own, which closes together with its page.
    await other.context().close();
  });
}

test('an approver sees the live budget, approves the request and continues with the next one', async ({
  page,
  signIn,
  control,
  server,
}) => {
  // With the server's clock stopped, the budget can't become final early, so the text in fetching
  // stays long enough to be seen.
  server.clock.stop();
  await openRequest(page, signIn, approver, id);
  await expect(page.getByRole('heading', { name: '请示详情' })).toBeVisible();
  await expect(page.getByText(fetching)).toBeVisible();
  const total = page.getByText('总预算:');
  // Keeps the total from the time of the application, so that the test can see it replaced by the
  // live one.
  const applied = await total.innerText();
  await expect.poll(async () => (await control.calls(liveBudget)).length).toBe(1);
  await awaitFinalBudget(page, server);
  await expect(total).not.toHaveText(applied);
  await lookOver(page);

  await doubleTap(button(page, '同意'));
  await answer(page, '直接同意');
  await expect(page.getByRole('alertdialog', { name: '审批通过' })).toContainText(/还有\d+个行程等待您审批/);
  // The double tap on 同意 must lead to a single decision; a second one would make this list longer.
  expect(await sentTo(control, decision)).toEqual([{ id, approveResult: 1, isUserApprove: true }]);
  const snapshot = { name: '周明轩' };
  const data = {
    id,
    isNextApprove: false,
    budgetId: null,
    currentApproveUserSnapshot: snapshot,
    nextApproveUserSnapshot: snapshot,
  };
  expect(await sentTo(control, report)).toMatchObject([{ modelName: 'tripApprove', methodName: 'approvePass', data }]);

  // The server may report only now that the previous request's budget is final. The next request's budget isn't final
  // yet.
  await answer(page, '继续审批');
  await expect(page).not.toHaveURL(new RegExp(id));
  await expect(page.getByText(fetching)).toBeVisible();
  await expect(button(page, '同意')).toBeEnabled();
  // The third argument is the id of the request. The server's clock may move on only when the
  // latest budget call belongs to the next request, or the final budget could still be that of the
  // previous one.
  await expect.poll(async () => (await control.calls(liveBudget)).at(-1)?.arguments?.[2]).not.toBe(id);
  await awaitFinalBudget(page, server);
});

test('the budget of an open request is locked after 30 seconds', async ({ page, signIn, control }) => {
  await page.clock.install();
  // The live budget never gets an answer, so the final text can come from nothing but the 30
  // seconds that the page's clock skips.
  await control.rules([{ match: liveBudget, drop: true }]);
  await openRequest(page, signIn, approver, id);
  await expect(page.getByText(fetching)).toBeVisible();
  await page.clock.fastForward(30_000);
  await expect(page.getByText(final)).toBeVisible();
  await expect.poll(() => sentTo(control, 'tripApprove.updateTripApprove')).toEqual([{ id, lockBudget: true }]);
});

test('the budget is not calculated again while the approver decides', async ({ page, signIn, control }) => {
  await openRequest(page, signIn, approver, id);
  await expect(page.getByText(final)).toBeVisible();
  // The tap on 同意 reloads the approval request, which arrives only while the decision is being sent.
  await control.rules([
    { match: 'tripApprove.getTripApprove', hold: true },
    { match: decision, hold: true, delay: 2000 },
  ]);
  await button(page, '同意').click();
  await answer(page, '直接同意');
  await expect.poll(() => control.calls(decision)).toHaveLength(1);
  // After the release, the decision takes 2000 ms longer than the reloaded request. The reload
  // therefore arrives while the decision is still open, and it must not start a second budget
  // call.
  await control.release();
  await expect(page.getByRole('alertdialog', { name: '审批通过' })).toBeVisible();
  expect(await control.calls(liveBudget)).toHaveLength(1);
});

test('a request that is opened a second time gets a new live budget', async ({ page, signIn, control, server }) => {
  server.clock.stop();
  await signIn(approver);
  await page.goto('./');
  await leaveBy(page.getByRole('button', { name: '待我审批' }));
  for (const visit of [1, 2]) {
    await leaveBy(page.locator('trip-approve').first());
    await expect(page.getByText(fetching)).toBeVisible();
    // The number of the visit is also the number of budget calls expected so far. The second visit
    // has to ask again and not reuse the first answer.
    await expect.poll(async () => (await control.calls(liveBudget)).length).toBe(visit);
    if (visit === 1) await back(page);
  }
  await awaitFinalBudget(page, server);
});

test('a double tap sends a rejection once, and the reason can be selected or written', async ({
  page,
  signIn,
  control,
}) => {
  await openRequest(page, signIn, approver, id);
  await button(page, '驳回').click();
  await expect(button(page, '计划临时取消')).toBeVisible();
  await lookOver(page);
  await doubleTap(button(page, '计划临时取消'));
  await expect(page.getByRole('alertdialog', { name: '审批驳回' })).toBeVisible();
  await expect(page.getByText('驳回原因:计划临时取消')).toBeVisible();
  await answer(page, '继续审批');

  await button(page, '驳回').click();
  await button(page, '其他原因').click();
  await button(page, '确认').click();
  // An empty reason is refused and the dialog stays open, so the text can be added and confirmed.
  await expectToast(page, '请填写驳回原因');
  await page.getByPlaceholder('请填写驳回原因').fill('预算过高');
  await button(page, '确认').click();
  await expect(page.getByText('驳回原因:预算过高')).toBeVisible();
  // A selected reason and a written one travel in the same field. Two entries for two rejections
  // show that the double tap on the first reason sent nothing extra.
  expect(await sentTo(control, report)).toMatchObject([
    { methodName: 'approveReject', data: { id, approveRemark: '计划临时取消' } },
    { methodName: 'approveReject', data: { approveRemark: '预算过高' } },
  ]);
  expect(await sentTo(control, decision)).toMatchObject([{ id, approveResult: -1 }, { approveResult: -1 }]);
});

test('after a decision is cancelled or fails, the approver can decide again, and the budget is not final yet', async ({
  page,
  signIn,
  control,
  server,
}) => {
  // The stopped clock keeps the budget unfinished, so each return to the text in fetching shows
  // that a cancelled or failed decision hasn't fixed it.
  server.clock.stop();
  await control.rules([
    { match: decision, error: { code: -500, msg: '审批服务暂不可用' } },
    { match: report, reply: false },
  ]);
  await openRequest(page, signIn, approver, id);
  await button(page, '驳回').click();
  await button(page, '其他原因').click();
  await button(page, '取消').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByText(fetching)).toBeVisible();

  await button(page, '同意').click();
  await answer(page, '直接同意');
  await expectToast(page, '审批服务暂不可用');
  await expect(page.getByText(fetching)).toBeVisible();

  await button(page, '驳回').click();
  await button(page, '重新安排时间').click();
  await expectToast(page, /^驳回失败/);
  await expect(button(page, '同意')).toBeEnabled();
  await expect(button(page, '继续审批')).toHaveCount(0);
  // The approval stopped at decision, its first call, and never reached report. The rejection
  // stopped at report, its own first call, and never reached decision. That gives one call of
  // each.
  expect([(await control.calls(decision)).length, (await control.calls(report)).length]).toEqual([1, 1]);
});

test('a decision succeeds even if its second server call fails at first', async ({ page, signIn, control }) => {
  const busy = { times: 1, error: { code: -500, msg: '系统繁忙' } };
  await openRequest(page, signIn, approver, id);
  // For an approval, report is the second call. It fails once after the decision has been stored,
  // so the app has to complete it without another tap.
  await control.rules([{ match: report, ...busy }]);
  await button(page, '同意').click();
  await answer(page, '直接同意');
  await expect(page.getByRole('alertdialog', { name: '审批通过' })).toBeVisible();
  await answer(page, '继续审批');

  // A rejection makes its calls the other way round, so here decision is the second one and gets
  // the single failure.
  await control.rules([{ match: decision, ...busy }]);
  await button(page, '驳回').click();
  await button(page, '计划临时取消').click();
  await expect(page.getByRole('alertdialog', { name: '审批驳回' })).toBeVisible();
  await answer(page, '取消');

  for (const [request, step, call, outcome] of [
    [requests.waiting, '撤销申请', 'tripApprove.oaCancelTripApprove', '撤销成功'],
    [trips.modification, '撤回修改', 'tripApprove.oaRrollBackTripModification', '撤销成功!'],
  ]) {
    await control.reset();
    await openRequest(page, signIn, applicant, request);
    await control.rules([{ match: call, ...busy }]);
    await button(page, step).click();
    if (step === '撤销申请') await page.getByPlaceholder('请输入撤销原因').fill('客户改期');
    // The confirming button has different labels in the two dialogs, and the pattern accepts any
    // that starts with 确.
    await answer(page, /^确/);
    await expectToast(page, outcome);
  }
});

test('an approver can only leave after the decision is stored, and then gets no dialog about the next request', async ({
  page,
  signIn,
  control,
}) => {
  const waiting = 'model.call staff.getTripApproveNumber';
  const pass = async () => {
    await button(page, '同意').click();
    await answer(page, '直接同意');
  };
  await openMine(page, signIn, approver, '出差请示');
  await leaveBy(page.locator('trip-approve').first());
  // The first call of the approval gets through and the second one is held. Neither way back may
  // leave the page in this state, so the dialog still appears after the release.
  await control.rules([{ match: report, hold: true }]);
  await pass();
  await button(page, '返回').click();
  await page.goBack();
  await control.release();
  await answer(page, '继续审批');

  await expect(button(page, '同意')).toBeEnabled();
  const counts = async () => (await control.calls(waiting)).length;
  const before = await counts();
  await control.rules([{ match: waiting, hold: true }]);
  await pass();
  // The new request for the number of waiting trips shows that the decision itself is finished.
  // From here on leaving is allowed, although the answer for the dialog is still held.
  await expect.poll(counts).toBeGreaterThan(before);
  await back(page);
  await control.release();
  await leaveBy(page.locator('trip-approve').nth(1));
  await expect(button(page, '同意')).toBeEnabled();
  // The next request is loaded and ready by now, so a dialog from the earlier approval would have
  // to be visible over it.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('a decision without an answer leads to the waiting requests, and is completed when the answer arrives', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await control.rules([{ match: report, hold: true }]);
  await openRequest(page, signIn, approver, id);
  await button(page, '驳回').click();
  await button(page, '计划临时取消').click();
  // The first call of the rejection has to be waiting before the clock jumps by 20 seconds, so
  // that the time limit applies to this call.
  await expect.poll(async () => (await control.calls(report)).length).toBe(1);
  await page.clock.fastForward(20_000);
  await answer(page, '查看待我审批');
  await expect(page.getByRole('heading', { name: '待我审批', level: 1 })).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await control.release();
  // The user has already left the request. The late answer must still set off the second call, or
  // the rejection would stay half done.
  await expect.poll(() => sentTo(control, decision)).toEqual([{ id, approveResult: -1 }]);
});

test('a request with several approvers goes to the next one after an approval', async ({ page, signIn }) => {
  await openRequest(page, signIn, approver, sampleId('trip', '王建国', 4));
  await button(page, '同意').click();
  await answer(page, '直接同意');
  // 取消 turns down the offer to go on, so the page stays on this request and can show its new
  // state.
  await answer(page, '取消');
  const steps = page.getByRole('list', { name: '审批进度' }).getByRole('listitem');
  // The list runs from the newest step to the oldest: the approver who is waited for, the approval
  // just given, and the applicant with three travellers.
  await expect(steps).toHaveText([/沈知远\s*等待审批/, /周明轩\s*审批通过/, /王建国\s*出差人\s3人/]);
  // Another approver has to decide now, so the page no longer updates the budget.
  await expect(page.getByText('总预算:')).toBeVisible();
  await expect(page.getByText(/实时预算/)).toHaveCount(0);
  await expect(button(page, '同意')).toHaveCount(0);
});
