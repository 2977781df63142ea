/*
 * Checks the page of a trip: its items and orders, and how the user books, cancels, modifies or
 * finishes it. Many tests are about answers that come late or not at all. They hold a request with
 * a rule, wait until control.calls shows it, act in the meantime, and then let the answer through
 * with control.release. Where a rule or a change to the browser must be in place before the trip
 * loads, the test goes to its address directly instead of using openTrip.
 */
import { sampleId } from '../../local-server/core/samples';
import { people, yunling } from '../../local-server/samples/people';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, sentTo, test } from '../app';
import { applicant, approver } from '../approval/screen';
import { lookOver } from '../look-over';
import { answer, back, button, cards, doubleTap, expectToast, heading, leaveBy, shownText, toast } from '../screen';
import { openLine } from '../workshop/line';
import { busy, openTrip, replaceTrip, reply, trips } from './screen';

test('a trip shows its destinations, loads them again after every return, and opens the booking of an item', async ({
  page,
  signIn,
  control,
}) => {
  await openTrip(page, signIn, trips.twoCities);
  const destinations = page.locator('destination-card');
  const items = page.locator('tp-detail-item');
  await expect(destinations).toHaveText([
    /杭州 - 天津.*预订交通\s*预订住宿/,
    /天津 - 深圳/,
    /^返程.*深圳 - 杭州.*最早离开/,
  ]);
  // Two days at ￥100 for one person make ￥200.
  await expect(items.nth(2)).toHaveText(/餐饮补助.* 2天\s*￥100\/人均.天\s*￥200\s*预算/);
  // The name of each button contains its destination.
  await expect(button(page, /^预订交通 杭州\s*- 天津$/)).toHaveCount(1);
  await lookOver(page);
  // Folds the first destination, which hides four of the nine items.
  await destinations.first().getByRole('button', { expanded: true }).click();
  await expect(items).toHaveCount(5);

  // The first round answers with an empty trip and the second with the real one. The number of
  // items goes to 0 and back to 9, which proves that the page loads them again and doesn't keep
  // its old ones.
  for (const rules of [[{ match: 'tripPlan.getTripDetails', reply: { ids: [], count: 0 } }], []]) {
    await leaveBy(button(page, '我的订单'));
    await expect(page.getByText('暂无订单')).toBeVisible();
    await control.rules(rules);
    await back(page);
    await expect(heading(page, '行程详情')).toBeVisible();
    await expect(items).toHaveCount(rules.length ? 0 : 9);
  }

  // The rule applies to one request, so the bookings further down get the real company.
  await control.rules([{ match: 'travelBudget.getCompanyInfo', times: 1, reply: [] }]);
  await button(page, /^预订交通/)
    .first()
    .click();
  await reply(page, '您的供应商暂未开通交通合同', '确定');
  // A double tap opens only one list.
  for (const [offer, found] of [
    [/^预订交通/, 'plane-list-item'],
    [/^预订住宿/, 'hotel-row'],
  ] as const) {
    await doubleTap(button(page, offer).first());
    await expect(heading(page, '行程详情')).toBeHidden();
    await expect(page.locator(found).first()).toBeVisible();
    // One step back has to reach the trip. It wouldn't if the second tap had opened another list
    // on top.
    await back(page);
    await expect(heading(page, '行程详情')).toBeVisible();
  }
});

test('the user cancels a trip with a short reason', async ({ page, signIn, control }) => {
  await openTrip(page, signIn, trips.hotelAlone);
  await expect(button(page, /^预订/)).toHaveText(['预订住宿']);
  await control.rules([{ match: 'tripPlan.cancelTripPlan', times: 1, error: busy }]);
  // The first reason has 21 characters, one more than allowed. It is refused before it is sent,
  // because the single busy answer is still there for the second reason.
  for (const [reason, outcome] of [
    ['长'.repeat(21), '撤销原因不得超过20个字'],
    ['会议取消', '系统繁忙'],
  ]) {
    await button(page, '撤销申请').click();
    await reply(page, '请填写撤销原因', '确定', reason);
    await expectToast(page, outcome);
  }
  await button(page, '撤销申请').click();
  // While the user types the reason for the cancellation, the page reloads the trip and gets no items.
  const details = 'tripPlan.getTripDetails';
  await control.rules([{ match: details, reply: { ids: [], count: 0 } }]);
  // The app takes this event for a return of the user to the page, and loads the trip again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.locator('tp-detail-item')).toHaveCount(0);
  // Holds back any new load of the items, so the buttons have to disappear because of the
  // cancellation itself.
  await control.rules([{ match: details, hold: true }]);
  await reply(page, '请填写撤销原因', '确定', '会议取消');
  // Searched by element, because a button under an overlay has no role. A search by role would
  // report it as gone too early.
  await expect(page.locator('button', { hasText: '撤销申请' })).toHaveCount(0);
  await control.release();
  await expect(page.getByText('撤销原因：会议取消')).toBeVisible();
  await expect(button(page, /撤销申请|修改行程|我的订单|预订住宿/)).toHaveCount(0);
});

test('a modification warns about existing orders, saves only its reason and opens the form', async ({
  page,
  signIn,
  control,
}) => {
  await openTrip(page, signIn, trips.booked);
  await button(page, '修改行程').click();
  await expect(page.getByText('该行程中有已预订的行程，请及时改签/退票')).toBeVisible();
  await reply(page, '提示', '继续');
  await reply(page, '请填写修改原因', '确定', '客户改期');
  await expect(heading(page, '我要出差')).toBeVisible();
  // toEqual allows no other keys beside id and query, and one entry means one save. Within query,
  // objectContaining accepts further fields.
  expect(await sentTo(control, 'tripPlan.updateTripPlan')).toEqual([
    { id: trips.booked, query: expect.objectContaining({ modifyReason: '客户改期', isRoundTrip: true }) },
  ]);
});

test('a page that loads slowly does not open after the user has left', async ({ page, signIn, control }) => {
  const saving = 'tripPlan.updateTripPlan';
  await signIn(applicant);
  await page.goto('./#/trip/trip-list/1');
  const plans = page.locator('trip-plan');
  const open = (text: string) => leaveBy(plans.filter({ hasText: text }).first().getByRole('button').first());
  await open('待预订');
  await control.rules([{ match: saving, hold: true }]);
  await button(page, '修改行程').click();
  await reply(page, '提示', '继续');
  await reply(page, '请填写修改原因', '确定', '客户改期');
  // If the user left before the request was sent, there would be no late answer to test.
  await expect.poll(async () => (await control.calls(saving)).length).toBe(1);
  await back(page);
  await control.release();

  await open('已预订');
  // The items of the next trip show that the app has moved on after the release. A late CreatePage
  // would be in the document by now.
  await expect(page.locator('tp-detail-item').first()).toBeVisible();
  await expect(page.locator('[data-page=CreatePage]')).toHaveCount(0);

  const lookUp = 'approve.getApproves';
  await openTrip(page, signIn, trips.beingModified);
  await control.rules([{ match: lookUp, hold: true }]);
  await button(page, '查看修改记录').click();
  // The same check for a page that waits for a query and not for a save.
  await expect.poll(async () => (await control.calls(lookUp)).length).toBeGreaterThan(0);
  await back(page);
  await control.release();
  // Opens a page of another kind after the release, so the late history would have to appear on
  // top of it or below it.
  await leaveBy(button(page, '我要出差'));
  await expect(heading(page, '我要出差')).toBeVisible();
  await expect(page.locator('[data-page=ModifiedListPage]')).toHaveCount(0);
});

test('a page that loads slowly does not open after the user has tapped something else', async ({
  page,
  signIn,
  control,
}) => {
  const lookUp = 'travelBudget.getCompanyInfo';
  await openTrip(page, signIn, trips.hotelAlone);
  // The buttons of a covered page have no roles, so find this one by its element.
  const booking = page.locator('tp-detail button', { hasText: '预订住宿' });
  for (const next of ['我的订单', '撤销申请']) {
    await control.rules([{ match: lookUp, hold: true }]);
    // Calls add up over both rounds, so the second round must wait for more than there were
    // before, not just for one.
    const before = (await control.calls(lookUp)).length;
    await booking.click();
    await expect.poll(async () => (await control.calls(lookUp)).length).toBeGreaterThan(before);
    // The first choice opens a page and the second an alert. Both must cancel the opening of the
    // hotels that is still waiting.
    await button(page, next).click();
    await expect(shownText(page, /暂无订单|请填写撤销原因/)).toBeVisible();
    await control.release();
    // The button stops being busy when the app has dealt with the late answer. Before that, the
    // missing hotel page would prove nothing.
    await expect(booking).toHaveAttribute('aria-busy', 'false');
    await expect(page.locator('[data-page=HotelListPage]')).toHaveCount(0);
    // The orders cover the trip and must be left before the next round. The alert appears on the
    // trip page itself, in the last round.
    if (next === '我的订单') await back(page);
  }
});

test('if a cancellation gets no answer, the user is led to the trips, and the late answer still counts', async ({
  page,
  signIn,
  control,
}) => {
  const cancel = 'tripPlan.cancelTripPlan';
  // Installed before the app loads, so that its time limit for the answer can be skipped below.
  await page.clock.install();
  await openTrip(page, signIn, trips.hotelAlone);
  await control.rules([{ match: cancel, hold: true }]);
  await button(page, '撤销申请').click();
  await reply(page, '请填写撤销原因', '确定', '会议取消');
  await expect.poll(async () => (await control.calls(cancel)).length).toBe(1);
  // While the cancellation is under way, the back button shows 处理中 and doesn't leave the trip.
  await button(page, '返回').click();
  await expect(page.getByText('处理中')).toBeVisible();
  // Twenty seconds without an answer are enough for the app to give up waiting and offer the way
  // to the trips.
  await page.clock.fastForward(20_000);
  await answer(page, '查看我的行程');
  await expect(page.locator('trip-plan')).toHaveCount(10);
  const cancelled = page.locator('trip-plan', { hasText: '已撤销' });
  // The answer is still held, so the list shows the trip as it was. After the release, the open
  // list has to change without a reload by the user.
  await expect(cancelled).toHaveCount(0);
  await control.release();
  await expect(cancelled).toHaveCount(1);
  // The trip itself has to know about the late answer as well, not just the list.
  await back(page);
  await expect(page.getByText('撤销原因：会议取消')).toBeVisible();
});

test('a trip with a pending modification shows its history, and the modification is withdrawn only if the server agrees', async ({
  page,
  signIn,
  control,
}) => {
  const rollBack = 'tripApprove.oaRrollBackTripModification';
  await openTrip(page, signIn, trips.beingModified);
  const bar = page.locator('.cf-notice', { hasText: '等待审批' });
  await expect(bar).toContainText('修改原因：客户调整了会议时间');
  await leaveBy(button(page, '查看修改记录'));
  await expect(cards(page)).toHaveText([/修改时间：\d{4}-.*修改原因：客户调整了会议时间.*杭州/]);
  await lookOver(page);
  await back(page);

  // Waits until the message has disappeared, because 撤销失败 is expected twice in a row, and the
  // first one would also satisfy the second check.
  const withdraw = async (outcome: string) => {
    await button(page, '撤回修改').click();
    await reply(page, '提示', '确定');
    await expectToast(page, outcome);
    await expect(toast(page, outcome)).toBeHidden();
  };
  // Without an approval request there is nothing to withdraw, so the app must report the failure
  // without calling the server's rollback.
  await control.rules([{ match: 'approve.getApproves', reply: { ids: [], count: 0 } }]);
  await withdraw('撤销失败');
  expect(await control.calls(rollBack)).toEqual([]);
  // Now the request is found and the first step succeeds, but the server answers the rollback with
  // false. This answer isn't an error, and still mustn't count as a success.
  await control.rules([
    { match: 'eventListener.sendRequestToApprove', reply: true },
    { match: rollBack, reply: false },
  ]);
  await withdraw('撤销失败');
  await control.rules([]);
  await withdraw('撤销成功');
  await expect(bar).toBeHidden();
  await expect(button(page, /^预订交通/)).toHaveCount(2);
});

test('a trip that is replaced while it is open only offers a way to the new trip', async ({ page, signIn, server }) => {
  await openTrip(page, signIn, trips.beingModified);
  await expect(button(page, '撤回修改')).toBeVisible();

  // A second client acts as the approver without a browser. The open page gets no input from the
  // test, so it has to learn of the change by itself.
  const head = await TestApp.connect(server, approver);
  await head.call('tripApprove.oaApproveTripPlan', { id: trips.modification, approveResult: 1 });
  await expect(page.getByText('此行程已由新行程替代')).toBeVisible();
  // The pattern accepts any name that isn't empty, so the new trip is the one choice left in the
  // footer.
  await expect(button(page.locator('ion-footer'), /./)).toHaveText(['查看新行程']);
  await expect(button(page, /^预订/)).toHaveCount(0);
  await lookOver(page);
  await leaveBy(button(page, '查看新行程'));
  await expect(button(page, /^预订/).first()).toBeVisible();
  await expect(page.getByText('此行程已由新行程替代')).toHaveCount(0);
  // The new trip takes the place of the old one. Two pages here would mean that the replaced trip
  // is still underneath.
  await expect(page.locator('[data-page=TripListDetailPage]')).toHaveCount(1);
});

test('a traveller who was removed from a trip cannot book for it, but can cancel existing bookings', async ({
  page,
  signIn,
  server,
}) => {
  // Sample ids are derived from the company and the name, so they can be computed here. 李娜娜 is
  // left out and logs in below.
  const others = ['林晓舟', '张伟'].map((name) => sampleId('staff', yunling, name));
  await replaceTrip(server, trips.forThree, { staffList: others });
  await signIn(people.find(({ name }) => name === '李娜娜')!.mobile);
  // The address contains the id of the old trip, where her booking still belongs.
  await page.goto(`./#/trip/trip-list-detail/${trips.forThree}/1`);
  await leaveBy(button(page, '我的订单'));
  await expect(page.getByText('订单请到新行程查看')).toBeVisible();
  await back(page);
  await leaveBy(button(page, '查看新行程'));
  await expect(page.getByText('您不在此行程的出差人之列')).toBeVisible();
  // The items must be there before the buttons are counted, since an empty page has no booking
  // buttons either.
  await expect(page.locator('tp-detail-item').first()).toBeVisible();
  await expect(button(page, /^预订/)).toHaveCount(0);

  await leaveBy(button(page, '我的订单'));
  await leaveBy(page.locator('app-tp-order-item', { hasText: '已确认' }));
  await expect(page.getByText('李娜娜')).toBeVisible();
  await button(page, '退订').click();
  await answer(page, '确认退订');
  await expect(page.getByText('退票申请已提交')).toBeVisible();
});

test('the user finishes a past trip, and gets from its reward to the mall', async ({ page, signIn, control }) => {
  await openTrip(page, signIn, trips.justOver);
  // The trip is finished, but the plan that contains the reward can't be loaded. This must not
  // look like a failure to finish.
  await control.rules([{ match: 'tripPlan.getTripPlan', error: busy }]);
  await button(page, '完成行程').click();
  const again = button(page, '节省奖励加载失败，点击重试');
  await expect(again).toBeVisible();
  await lookOver(page);
  await control.rules([]);
  await again.click();
  await expect(page.getByText(/^该行程节省\d+元，获得奖励\d+帆币$/)).toBeVisible();
  await lookOver(page);
  await leaveBy(button(page, '去商城逛逛'));
  // The mall was opened from the reward, so going back leads to the reward again, which is then
  // closed.
  await leaveBy(button(page.locator('ion-modal'), '返回'));
  await button(page, '关闭').click();
  await button(page, '重新加载').click();
  await expect(page.getByText('实际支出')).toBeVisible();
  await expect(button(page, '完成行程')).toHaveCount(0);
});

test('booked items are marked, and can still be booked for a colleague', async ({ page, signIn }) => {
  await openTrip(page, signIn, trips.booked);
  const booked = page.locator('tp-detail-item', { hasText: '已预订' });
  await expect(booked).toHaveCount(3);
  // The hotel can be booked once more, but the button has the secondary style, because the user's
  // own booking exists.
  await expect(button(page, /^预订住宿/)).toHaveClass(/secondary/);
});

test('the orders of a trip are listed, and a failed load does not look like an empty list', async ({
  page,
  signIn,
  control,
}) => {
  await openTrip(page, signIn, trips.booked);
  // One failed kind of order is enough for the error page. A list without the flights, or 暂无订单,
  // would hide that orders are missing.
  await control.rules([{ match: 'POST /chengfan-tmc/flight/order/list', status: 502, body: {} }]);
  await leaveBy(button(page, '我的订单'));
  await expect(page.getByRole('heading', { name: '加载失败' })).toBeVisible();
  await expect(page.getByText('暂无订单')).toHaveCount(0);
  await control.rules([]);
  await button(page, '重新加载').click();
  await expect(page.locator('app-tp-order-item')).toHaveCount(3);
  await expect(page.locator('app-tp-order')).toContainText('杭州-');
  await lookOver(page);
  // all() doesn't wait for items to appear. The count of three above makes sure that the loop sees
  // the whole list.
  for (const order of await page.locator('app-tp-order-item').all()) {
    await leaveBy(order);
    await expect(shownText(page, '林晓舟').first()).toBeVisible();
    await back(page);
  }
});

test('without a connection, an error appears at once, but the user can still try to load the trip', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(applicant);
  // Runs before the app's own code, so the app finds the browser offline from the start.
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { value: false }));
  // This request is never released. The error must therefore come from the missing connection and
  // not from an answer.
  await control.rules([{ match: 'tripPlan.getTripDetails', hold: true, times: 1 }]);
  await page.goto(`./#/trip/trip-list-detail/${trips.cancelled}/1`);
  await expect(page.getByText('网络连接失败')).toBeVisible();
  // The browser still reports that it is offline. The app has to send the request anyway, and the
  // rule no longer applies to it.
  await button(page, '重新加载').click();
  await expect(page.getByText('撤销原因：客户临时改期')).toBeVisible();
});

test('if one part of a trip gets no answer, the rest appears, and a retry only requests the missing part', async ({
  page,
  signIn,
  control,
}) => {
  const lost = 'tripPlan.getTripDetailHotel';
  // The page would otherwise wait for the lost request in real time.
  await page.clock.install();
  await signIn(applicant);
  await control.rules([{ match: lost, drop: true }]);
  await page.goto(`./#/trip/trip-list-detail/${trips.booked}/1`);
  await leaveBy(button(page, '我的订单'));
  await expect(page.locator('app-tp-order-item')).toHaveCount(3);
  await back(page);
  await expect(shownText(page, /^￥[\d,]+$/)).toHaveCount(1);
  // Without the hotels, the page can't know the whole state of the trip, so it doesn't offer the
  // modification yet.
  await expect(button(page, '修改行程')).toHaveCount(0);

  // Lets the time limit of the lost request run out, and the page then offers to load it again.
  await page.clock.fastForward(20_000);
  const again = button(page, '重新加载');
  await expect(again).toBeVisible();
  await control.rules([]);
  // Remembers how many calls there were, so that slice() leaves just those caused by the retry.
  const before = (await control.calls('*')).length;
  await again.click();
  await expect(button(page, '修改行程')).toBeVisible();
  await expect(page.locator('tp-detail-item', { hasText: '已预订' })).toHaveCount(3);
  const asked = (await control.calls('*')).slice(before).map(({ name }) => name);
  // Compares sets, because a repeat of the lost call does no harm. Calls outside tripPlan are
  // ignored, but a second load of another part of the plan fails the test.
  expect(new Set(asked.filter((name) => name.startsWith('tripPlan.')))).toEqual(new Set([lost]));
});

test('a trip that failed to load can be loaded again, and is deleted from the storage at logout', async ({
  page,
  signIn,
  control,
}) => {
  // If nothing is stored, 'null' is parsed to null, and `?.id` gives undefined. The last line of
  // the test waits for this value.
  const stored = () => page.evaluate(() => JSON.parse(localStorage['tripPlan'] ?? 'null')?.id);
  await signIn(applicant);
  await control.rules([{ match: 'tripPlan.getTripDetails', error: busy }]);
  await page.goto(`./#/trip/trip-list-detail/${trips.cancelled}/1`);
  await expect(page.getByText('系统繁忙')).toBeVisible();
  await control.rules([]);
  await button(page, '重新加载').click();
  await expect(page.getByText('撤销原因：客户临时改期')).toBeVisible();
  // The trip must be in the storage first, or its absence after the logout would prove nothing.
  await expect.poll(stored).toBe(trips.cancelled);
  await page.goto('./#/home/staff-info/');
  await button(page, '退出登录').click();
  await expect.poll(stored).toBeUndefined();
});

test('deleting a part of a trip also deletes all later parts', async ({ page, signIn }) => {
  await openLine(page, signIn, '删减行程');
  const rows = page.locator('ion-modal').getByRole('listitem');
  await expect(rows).toHaveText([/^\s*杭州-.*到达日期:\d\d-\d\d/, /-/, /-杭州/]);
  // Deletes the middle one of three parts. The way back to 杭州 depends on it and goes too, so one
  // part remains.
  await rows.nth(1).getByRole('button').click();
  await expect(rows).toHaveCount(1);
  // The first part can't be deleted, so the trip never becomes empty.
  await expect(rows.getByRole('button')).toHaveCount(0);
  await button(page, '确定').click();
  await expect(rows).toHaveCount(0);
});
