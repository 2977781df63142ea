/*
 * Tests what a user can do with booked hotel orders: browse and pay them, cancel a room, and look
 * through an order's history. The tests start from the list of orders and mostly open one sample
 * order by its number. Rules set on the control object make chosen requests fail, get refused or
 * stay unanswered, while the remaining requests reach the local server, whose state then shows in
 * the order. A new set of rules has to be in place before the tap that sends the request.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { status } from '../booking/screen';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { openOtherPhone } from '../other-phone';
import {
  answer,
  back,
  button,
  cards,
  doubleTap,
  expectToast,
  heading,
  leaveBy,
  modal,
  pullDown,
  scrollToEnd,
  shownText,
} from '../screen';
import { confirmed, lost, openOrders, sent, tapOrder } from './hotels';

/**
 * This is the list of booked orders, unlike the request of the same name in the helpers, which
 * searches for hotels.
 */
const listRequest = 'POST /chengfan-tmc/hotel/order/list';

/** Numbers of 林晓舟's sample orders, named after their state. */
const refundRefused = '8030000009';
const cancellationRefused = '8030000010';

const history = (page: Page) => page.locator('history-card');

/**
 * Joins the tap and the confirmation. Tests that need to do something while the question is open
 * perform the two steps separately.
 */
async function cancelRoom(page: Page): Promise<void> {
  await button(page, '退订').click();
  await answer(page, '确认退订');
}

test('orders appear ten at a time, and the payment for two guests includes both', async ({ page, signIn, control }) => {
  await openOrders(page, signIn);
  await expect(cards(page).first()).toContainText(/\d\d月\d\d日 至 \d\d月\d\d日 （\d晚）/);
  // Has to run before scrolling, because sent returns the latest call and further pages would
  // replace page 1.
  expect(await sent(control, listRequest)).toEqual({
    paginationOption: { nowPage: 1, pageSize: 10 },
    sortOption: { sortField: 'bookingTime', sortLogic: 'desc' },
    conditions: {
      selectTerms: 'reserve',
      orderStatus: [4, 10, 11, 12, 13, 14, 27, 28],
      orderType: ['masterOrder', 'return'],
    },
  });
  await lookOver(page);
  await scrollToEnd(page);
  // With ten orders to a page, more than 20 cards prove that at least a third page was loaded.
  expect(await cards(page).count()).toBeGreaterThan(20);

  const unpaid = cards(page)
    .filter({ hasText: /去支付.*林晓舟、李娜娜/ })
    .first();
  await button(unpaid, /^展开/).click();
  const each = Number((await unpaid.locator('.cf-amount').first().innerText()).slice(1));
  await leaveBy(button(unpaid, /^去支付/));
  // With 450 for one guest, the pattern accepts ¥900 and ¥900.00 but not ¥1900, since \D* can't
  // skip the 1.
  await expect(shownText(page, new RegExp(`^\\D*${each * 2}(\\.00)?$`))).toBeVisible();
});

test('a refused cancellation can be repeated, and a successful one leads to a refund', async ({
  page,
  signIn,
  control,
  server,
}) => {
  const detail = `GET /chengfan-tmc/hotel/order/detail/${confirmed}`;
  const cancel = `POST /chengfan-tmc/hotel/order/cancel/${confirmed}`;
  await control.rules([{ match: detail, ...lost }]);
  await openOrders(page, signIn);
  await tapOrder(page, confirmed);
  await button(page, '重新加载').click();
  await expect(page.locator('reserve-hotel-order-detail')).toContainText(
    /已确认.*预订酒店（携程商旅）.* 3晚 .*房间1\s*林晓舟/,
  );
  await expect(page.getByRole('cell', { name: /^¥/ })).toHaveCount(3);
  await lookOver(page);

  // The first pair of failures is used up, so the refresh gets its own. The refusal applies to one
  // cancellation; the second one reaches the server.
  await control.rules([
    { match: detail, ...lost },
    { match: cancel, times: 1, reply: { cancelResult: false } },
  ]);
  await pullDown(page);
  // Opening the order took three calls, two lost and one answered. Two more mean that the refresh
  // has failed as well, and the steps below show that the details stay usable.
  await expect.poll(async () => (await control.calls(detail)).length).toBeGreaterThanOrEqual(5);
  await button(page, '退订规则').click();
  await expect(modal(page).getByText('前可免费取消')).toBeVisible();
  await page.goBack();
  await expect(modal(page)).toHaveCount(0);
  await expect(page.locator('check-in-person')).toContainText('林晓舟');

  await button(page, '退订').click();
  await expect(page.locator('ion-alert')).toContainText(/确定要退订吗？.*前可免费取消；此后取消.*已支付房费 ¥[1-9]/s);
  await answer(page, '暂不退订');
  // Declining the question must not send a request.
  expect(await control.calls(cancel)).toEqual([]);
  await cancelRoom(page);
  await expectToast(page, '退房失败,请重试！');
  await cancelRoom(page);
  await expect(heading(page, '酒店订单已提交')).toBeVisible();
  await expect(page.locator('ticket-status')).toContainText(/处理中\s*退票申请已提交.*待确认/);
  await expect(button(page, '返回')).toHaveCount(0);
  await lookOver(page);
  expect(await sent(control, cancel)).toEqual({ orderNo: confirmed, cancelResult: '' });

  // The server's clock has to move on before the order changes from 处理中 to 退房成功.
  server.clock.advance(5);
  await leaveBy(button(page, '查看订单'));
  await tapOrder(page, confirmed);
  await expect(status(page)).toContainText(/退房成功\s*订单总支出：\s*¥0\s*$/);
  await button(page, '费用明细').click();
  await expect(modal(page)).toContainText(/订单总支出 ¥0\s*应退房费.*应退票款 ¥[1-9]/);
});

test('a message appears if the room was already cancelled on another phone', async ({
  page,
  browser,
  signIn,
  server,
}) => {
  await openOrders(page, signIn);
  await tapOrder(page, confirmed);
  // The question is opened before the other phone cancels, so this page still shows the old state
  // when the user confirms.
  await button(page, '退订').click();
  const other = await openOtherPhone(browser, server, '13800000002', './');
  // The other phone was opened with the user's number, so the sign-in step does nothing here.
  await openOrders(other, async () => {});
  await tapOrder(other, confirmed);
  await cancelRoom(other);
  await expect(heading(other, '酒店订单已提交')).toBeVisible();
  await answer(page, '确认退订');
  await expect(page.getByRole('alertdialog', { name: '该订单退订中，不能退订' })).toBeVisible();
  await answer(page, '确定');
  await expect(status(page)).toContainText('退订中');
  await expect(button(page, '退订')).toHaveCount(0);
  await other.context().close();
});

test("the user can't leave while a room is being cancelled; without an answer, the list of orders opens", async ({
  page,
  signIn,
  control,
}) => {
  const cancel = `POST /chengfan-tmc/hotel/order/cancel/${confirmed}`;
  // The clock must be installed before the page loads, so that the wait for an answer can be
  // skipped later.
  await page.clock.install();
  await openOrders(page, signIn);
  await tapOrder(page, confirmed);
  // One cancellation gets no answer. The repeated one further down is handled normally.
  await control.rules([{ match: cancel, times: 1, drop: true }]);
  await doubleTap(button(page, '退订'));
  await answer(page, '确认退订');
  await expect(page.locator('.page-cover')).toBeVisible();
  await pressBrowserBack(page);
  // The double tap and the attempt to go back must still result in a single request.
  await expect.poll(() => control.calls(cancel)).toHaveLength(1);
  await expect(status(page)).toBeVisible();
  await page.clock.fastForward(20_000);
  await answer(page, '查看酒店订单');
  await tapOrder(page, confirmed);
  // The dropped request left the order unchanged, so it can be cancelled again.
  await expect(status(page)).toContainText('已确认');
  await cancelRoom(page);
  await expect(heading(page, '酒店订单已提交')).toBeVisible();
  await pressBrowserBack(page);
  await expect(status(page)).toContainText('退订中');
  await expect(button(page, '退订')).toHaveCount(0);
  // The list of orders is open only once. Below it is the page that opened it.
  for (const below of [button(page, '排序'), button(page, '酒店')]) {
    await back(page);
    await expect(below).toBeVisible();
  }
});

test('the history contains refused refunds and cancellations, and leads to a new booking', async ({ page, signIn }) => {
  const notice = page.getByText('供应商不退');
  await openOrders(page, signIn);
  await tapOrder(page, refundRefused);
  await leaveBy(button(page, '订单历史'));
  // An array makes the match strict: exactly two entries, in this order.
  await expect(history(page)).toHaveText([/（\d晚）\s*退票失败/, /已确认.*预订总金额\s*¥\d+/]);
  await lookOver(page);
  await leaveBy(history(page).first());
  await expect(notice).toBeVisible();
  await expect(button(page, '订单历史')).toHaveCount(0);
  await button(page, '我知道了').click();
  await expect(notice).toBeHidden();
  // Opening the entry again shows the notice again, so 我知道了 closes it for the current visit only.
  await back(page);
  await leaveBy(history(page).first());
  await expect(notice).toBeVisible();

  // Goes back step by step from the entry to the history, then to the order, and then to the list
  // of orders.
  for (const shown of [history(page).first(), button(page, '订单历史'), button(page, '我预订的酒店')]) {
    await back(page);
    await expect(shown).toBeVisible();
  }
  await tapOrder(page, cancellationRefused);
  await leaveBy(button(page, '订单历史'));
  await leaveBy(history(page).filter({ hasText: '退房失败' }));
  await button(page, '重新预订').click();
  await expect(page.locator('hotel-order-list')).toHaveCount(0);
});
