/*
 * Checks the list of train orders, the page of an order, refunds and the history of a ticket. The
 * tests on sample orders begin with openOrders and find a card by its train number; the last one
 * takes a booking from the workshop instead. Two clocks matter: page.clock moves the browser's
 * time, and server.clock moves the server's. Moving or stopping just one of them brings an order
 * into the state that a test needs.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { status } from '../booking/screen';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { back, button, heading, leaveBy, shown } from '../screen';
import { openLine } from '../workshop/line';
import { busy, cardOf, openOrders, samples } from './screen';

const list = 'POST /chengfan-tmc/train/order/list';
/**
 * The address contains the order number, not the train number by which the cards are found.
 */
const detailOf = (orderNo: string) => `GET /chengfan-tmc/trainOrder/createOrderDetail/${orderNo}`;

/**
 * Clicks go to the text of the train number, because a card can also contain buttons such as 去支付,
 * which lead elsewhere.
 */
const numberOf = (page: Page, trainNo: string) => cardOf(page, trainNo).getByText(trainNo);
const open = (page: Page, trainNo: string) => leaveBy(numberOf(page, trainNo));

test('the list loads page by page, opens all orders except expired ones, and pays for all passengers', async ({
  page,
  signIn,
  control,
}) => {
  await openOrders(page, signIn);
  const asked = { sort: 'desc', pageSize: 10, selectTerms: 'reserve', statusList: [2, 3, 4, 6, 8, 10, 21, 24, 25] };
  // openOrders scrolls to the end, which loads further pages. toEqual compares whole bodies, so
  // the three requests may differ in nowPage alone, and an additional field fails the test.
  expect((await control.calls(list)).slice(0, 3).map(({ body }) => body)).toEqual(
    [1, 2, 3].map((nowPage) => ({ ...asked, nowPage, orderTypes: ['order', 'change', 'return'] })),
  );
  await lookOver(page);

  await expect(cardOf(page, samples.expired)).toContainText('已过期');
  // Neither this tap nor the next one leaves the list, because the steps after them still use its
  // cards. The order for three people opens through the buttons with the passengers' names.
  await numberOf(page, samples.expired).click();
  await numberOf(page, samples.issuedForThree).click();
  const three = cardOf(page, samples.issuedForThree);
  await three.getByRole('button', { name: '展开' }).click();
  await leaveBy(three.getByRole('button', { name: /^张伟/ }));
  // The pattern is anchored at both ends and has room for one passenger. The button with all three
  // names, tapped next, opens the order of 林晓舟 too.
  await expect(shown(page, 'order-info')).toHaveText(/^张伟\s*一等座 \d+车.*取票号：E\d+$/);
  await back(page);
  await leaveBy(three.getByRole('button', { name: '林晓舟、李娜娜、张伟' }));
  await expect(shown(page, 'order-info')).toContainText('林晓舟');
  await back(page);

  await cardOf(page, samples.unpaidForThree).getByRole('button', { name: '去支付' }).click();
  await button(page, '明细').click();
  await expect(page.getByText(/x 3人/)).toBeVisible();
});

test('an unpaid order expires at the end of its countdown, and going back leads to "我的"', async ({
  page,
  signIn,
  control,
}) => {
  // Must come before the app loads, so that the timers of its countdown belong to the clock that
  // fastForward moves.
  await page.clock.install();
  await openOrders(page, signIn);
  const unpaid = cardOf(page, samples.unpaid);
  await expect(unpaid).toContainText(/去支付\(0\d:\d\d\)/);
  // Holds back the next list, which would show the order as unpaid again, because the server's clock doesn't move.
  await control.rules([{ match: list, hold: true }]);
  // Jumps six minutes ahead. Due timers fire at most once in such a jump, so the countdown has to
  // work from the time and not from the number of its ticks.
  await page.clock.fastForward('06:00');
  await expect(unpaid).toContainText('已过期');
  await expect(cardOf(page, samples.issued)).toContainText('出票成功');

  await back(page);
  await expect(page.getByRole('tab', { name: '我的', selected: true })).toBeVisible();
});

test('a refunded ticket shows a message until the user has read it, and has a history', async ({
  page,
  signIn,
  server,
}) => {
  await openOrders(page, signIn);
  await open(page, samples.issued);
  await expect(page.getByRole('heading', { name: '预订车程（美亚商旅）' })).toBeVisible();
  await lookOver(page);
  await leaveBy(button(page, '退票'));
  await expect(shown(page, 'journey-ends')).toContainText(/杭州东.*G\d+.*武汉/);
  await leaveBy(button(page, '确认退票'));
  await expect(heading(page, '火车退票申请已提交')).toBeVisible();
  await expect(shown(page, 'ticket-status')).toContainText('待确认');
  // A request that has been sent can't be returned to from here, so 返回首页 is the way out.
  await expect(button(page, '返回')).toHaveCount(0);
  await lookOver(page);
  await button(page, '返回首页').click();
  await expect(page.getByRole('tab', { name: '首页', selected: true })).toBeVisible();
  // The server decides about the refund in its own time, counted in seconds. The list is opened
  // again after that, so it loads the result.
  server.clock.advance(5);

  await openOrders(page, signIn);
  await open(page, samples.issued);
  const notice = page.locator('order-notice');
  await expect(notice).toHaveText(/退票成功\s*更新时间：\d{4}-\d\d-\d\d \d\d:\d\d\s*退款总额\s*¥[\d.]+\s*我知道了/);
  await expect(page.getByRole('heading', { name: '已退车程（美亚商旅）' })).toBeVisible();
  // The ticket cost ¥311. Only the fee of ¥16 isn't refunded.
  await expect(notice).toContainText(/退款总额\s*¥295/);
  await expect(status(page)).toContainText(/订单总支出：\s*¥16\s*$/);
  await button(page, '我知道了').click();
  await expect(notice).toHaveCount(0);

  await leaveBy(button(page, '订单历史'));
  const records = page.locator('history-card');
  // The newest record comes first. The last one is therefore the issue of the ticket, which is
  // opened below.
  await expect(records).toHaveText([/退票成功.*应退票款\s*¥\d/, /出票成功.*出票费用\s*¥\d/]);
  await lookOver(page);
  await leaveBy(records.last());
  await expect(heading(page, '出票成功')).toBeVisible();
  // A record of the past offers no actions, although the same ticket had 退票 and 订单历史 on its
  // current page.
  await expect(button(page, /退票|订单历史/)).toHaveCount(0);
  await expect(shown(page, 'app-call-custom-service button')).toHaveCount(0);
});

test("the user can't leave while a refund is being sent; then the order and the list show the refund", async ({
  page,
  signIn,
  control,
  server,
}) => {
  const refund = 'POST /chengfan-tmc/train/order/return';
  await openOrders(page, signIn);
  // With a running clock, the server could complete the refund, and the order would no longer show
  // 退票中 at the end.
  server.clock.stop();
  await open(page, samples.issued);
  await leaveBy(button(page, '退票'));
  await control.rules([{ match: refund, times: 1, hold: true }]);
  await button(page, '确认退票').click();
  // The presses must come while the request is under way, so the test waits until the server has
  // received it.
  await expect.poll(() => control.calls(refund)).toHaveLength(1);
  // The second press checks that the page still holds the user after it has already stopped one
  // attempt.
  for (let press = 0; press < 2; press++) await pressBrowserBack(page);
  await expect(page.locator('.page-cover')).toBeVisible();
  await control.release();
  await expect(heading(page, '火车退票申请已提交')).toBeVisible();

  // Going back from the confirmation has to lead to the order and not to the form for the refund,
  // where it could be sent again.
  await pressBrowserBack(page);
  await expect(status(page)).toContainText('退票中');
  await expect(button(page, '退票')).toHaveCount(0);
  await back(page);
  await expect(cardOf(page, samples.issued)).toContainText('退票中');
});

test('the message about a refused refund disappears after reading, and the next refund works despite a failed reload', async ({
  page,
  signIn,
  control,
}) => {
  await openOrders(page, signIn);
  const detail = detailOf('8020000008');
  // An answer without an order makes the page offer 重新加载. The rule applies once, so the reload
  // gets the real order.
  await control.rules([{ match: detail, times: 1, body: [] }]);
  await open(page, samples.refundRefused);
  await button(page, '重新加载').click();
  await expect(page.locator('order-notice')).toContainText(/退票失败.*失败原因\s*供应商拒绝了退订申请/);

  await control.rules([{ match: detail, ...busy }]);
  await button(page, '我知道了').click();
  await expect(button(page, '我知道了')).toBeHidden();
  // The first request got the empty body and the second came from 重新加载. The other two are the
  // failed reload after 我知道了 and its repeat.
  await expect.poll(() => control.calls(detail)).toHaveLength(4);
  // The reload has failed by now, so the page must go on with the order that it already has.
  await leaveBy(button(page, '退票'));
  await expect(shown(page, 'passenger-info')).toContainText('林晓舟');
});

test('if a ticket couldn\'t be issued, "重新预订" opens the start of the booking', async ({ page, signIn }) => {
  await openOrders(page, signIn);
  await open(page, samples.failed);
  await expect(status(page)).toContainText(/出票失败\s*订单总支出：\s*¥0.*取消原因：供应商出票失败/);
  await expect(shown(page, 'passenger-info')).toContainText('乘车人信息');
  await button(page, '重新预订').click();
  await expect(page.getByRole('tab', { name: '火车票', selected: true })).toBeVisible();
  // One step back skips the failed order and reaches 我的, so the new booking has replaced the way
  // through the order.
  await back(page);
  await expect(page.getByRole('tab', { name: '我的', selected: true })).toBeVisible();
});

test('a booking for three people has links to each ticket, and ends at the start of the booking', async ({
  page,
  signIn,
}) => {
  await openLine(page, signIn, '三人的火车票预订');
  await expect(heading(page, '杭州东—合肥南')).toBeVisible();
  await expect(status(page)).toContainText(/订单总价：\s*¥[\d.]+\s*\/3人/);
  // The index counts from zero, so this is the ticket of the second passenger, 李娜娜. The array with
  // one pattern below also demands that no other ticket is shown.
  await leaveBy(button(page, '查看详情').nth(1));
  await expect(shown(page, 'order-info')).toHaveText([/^李娜娜/]);
  await back(page);
  await button(page, '预订完成').click();
  await expect(page.getByRole('tab', { name: '火车票', selected: true })).toBeVisible();
  // The finished booking must not be reachable again from the start page.
  await expect(button(page, '返回')).toHaveCount(0);
});
