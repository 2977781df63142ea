/*
 * Runs the flight order list in a browser against a local server that the tests can steer. A test
 * typically signs in and opens the list through `openList`, finds a card by its flight number,
 * acts on it, and then checks the visible text and the requests that were recorded.
 * `control.rules` replaces the rules set before, so a rule has to be in place before the action
 * that sends the request. Tests about timeouts install the fake clock before the list opens, and
 * move time on by hand.
 */
import { expect, test } from '../app';
import { status } from '../booking/screen';
import { Keys } from '../keys';
import { lookOver } from '../look-over';
import {
  back,
  button,
  cards,
  expectToast,
  heading,
  leaveBy,
  openTab,
  pullDown,
  scrollToEnd,
  shownText,
  tab,
} from '../screen';
import { openLine } from '../workshop/line';
import { cardOf, findCard, flights, listRequest, openList } from './orders';

test('orders appear ten at a time, and the user can retry a failed page', async ({ page, signIn, control }) => {
  await openList(page, signIn);
  await expect(cards(page)).toHaveCount(10);
  await lookOver(page);

  // The first page is already there, so the error hits the request for page 2. With `times: 1`,
  // the retry gets a normal answer.
  await control.rules([{ match: listRequest, times: 1, error: { code: 9, msg: '繁忙' } }]);
  await scrollToEnd(page, '加载失败');
  await button(page, '加载失败，点击重试').click();
  await scrollToEnd(page, '－没有更多数据－');
  // Pages hold ten orders, so more than 20 cards means that at least three pages were loaded and
  // joined.
  expect(await cards(page).count()).toBeGreaterThan(20);

  const bodies = (await control.calls(listRequest)).map(({ body }) => body as { nowPage: number });
  // Page 2 is asked for twice, because the retry repeats the failed page instead of skipping to
  // page 3. Later requests are cut off, since their number depends on the sample orders.
  expect(bodies.slice(0, 4).map(({ nowPage }) => nowPage)).toEqual([1, 2, 2, 3]);
  expect(bodies[0]).toEqual({
    ...{ sort: 'desc', nowPage: 1, pageSize: 10, selectTerms: 'reserve' },
    ...{ statusList: [0, 2, 3, 4, 5, 6, 8, 10, 21, 24, 25], orderTypes: ['order', 'change', 'return'] },
  });
  // This check needs the scroll to the end above. On the first page alone, the order could be
  // missing just because it comes later.
  await expect(cardOf(page, flights.bookedByHerHead)).toHaveCount(0);
});

test('after a refresh without an answer, the next refresh sends a new request', async ({ page, signIn, control }) => {
  // The clock has to be installed before the app starts, so that the app's timers run on fake
  // time.
  await page.clock.install();
  await openList(page, signIn);
  await scrollToEnd(page);
  // The list reloads by itself while it contains a ticket that is being issued. Without such a
  // card, `look` below would wait for a request that doesn't come.
  await expect(cards(page).filter({ hasText: '出票中' })).not.toHaveCount(0);
  // Counts the list requests, triggers a refresh, and waits until the count has grown. The count
  // is taken anew on each call, so requests sent in between don't satisfy the check.
  const isAsked = async (ask: () => Promise<void>) => {
    const { length } = await control.calls(listRequest);
    await ask();
    await expect.poll(async () => (await control.calls(listRequest)).length).toBeGreaterThan(length);
  };
  // Ten seconds of fake time are enough to reach the next automatic reload.
  const look = () => page.clock.runFor(10_000);
  for (const ask of [look, () => pullDown(page)]) {
    // Swallows one request, which is still recorded. The refresh after it is answered again.
    await control.rules([{ match: listRequest, drop: true, times: 1 }]);
    await isAsked(ask);
    // Lets the unanswered request run into its timeout. If the list went on waiting for it, the
    // second `isAsked` would fail.
    await page.clock.runFor(20_000);
    await isAsked(ask);
  }
});

test('a filter, a sort order and pulling down reload the list, and going back leads to "我的"', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn);
  await expect(cards(page)).toHaveCount(10);
  await button(page, '我预订的机票').click();
  await page.getByText('我出行的机票').click();
  await expect(await findCard(page, flights.bookedByHerHead)).toBeVisible();

  // Has no `times`, so each reload gets the empty list until the rules are cleared below.
  await control.rules([{ match: listRequest, reply: { totalelements: 0, list: [] } }]);
  await button(page, '排序').click();
  await page.getByText('最早出发').click();
  await expect(page.getByText('还没有机票订单')).toBeVisible();
  const asked = async () => (await control.calls(listRequest)).at(-1)?.body;
  // The new order keeps the filter chosen before (`travel`) and starts again at page 1. The check
  // polls, because the last recorded request may still be the one from before the click.
  await expect.poll(asked).toMatchObject({ sort: 'asc', selectTerms: 'travel', nowPage: 1 });

  // The popover has to be gone first, or it could catch the pull-down gesture.
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await control.rules([]);
  await pullDown(page);
  await expect(cards(page)).toHaveCount(10);

  await back(page);
  await expect(tab(page, '我的')).toHaveAttribute('aria-selected', 'true');
  await expect(button(page, '机票')).toBeVisible();
});

test('a card for several people has a link to each ticket, except if the order has expired', async ({
  page,
  signIn,
}) => {
  await openList(page, signIn);
  const expired = await findCard(page, flights.expired);
  await expect(expired).toContainText('已过期');
  await button(expired, /登机人/).click();

  const three = await findCard(page, flights.issuedForThree);
  await expect(three).toContainText('林晓舟、李娜娜、张伟');
  await button(three, /^展开/).click();
  await leaveBy(button(three, /^李娜娜 经济舱/));
  await expect(heading(page, '机票订单详情')).toBeVisible();
  // The card names three people, but the page behind a link shows one ticket. Her name has to
  // appear there exactly once.
  await expect(shownText(page, '李娜娜')).toHaveCount(1);
  await back(page);
  // The button says 收起 while the card is unfolded, so the card has kept its state while the
  // details were open.
  await expect(button(three, /^收起/)).toBeVisible();
});

test('the payment for an order of two tickets includes both', async ({ page, signIn }) => {
  await openList(page, signIn);
  const card = await findCard(page, flights.unpaidForTwo);
  await button(card, /^展开/).click();
  // Strips everything but digits from her line, so the price has to be the only number in it. A
  // line ending in ¥1,200 gives 1200, and the payment page must then ask for ￥2400.
  const each = Number((await button(card, /^李娜娜/).innerText()).replace(/\D/g, ''));
  // The countdown must show minutes and seconds, with less than ten minutes left.
  await expect(button(card, /^去支付/)).toHaveText(/去支付\(0\d:\d\d\)/);
  await button(card, /^去支付/).click();
  await expect(page.getByText('应付金额')).toHaveText(new RegExp(`￥${2 * each}$`));
});

test("a token that the service refuses is replaced, even if it hasn't expired", async ({ page, signIn, control }) => {
  await signIn('13800000002');
  // The token claims to be valid for another hour, so its expiry gives the app no reason to
  // replace it. The refusal has to do that.
  const token = { token: 'forgotten', tokenExpiredAt: Date.now() + 3_600_000 };
  // Local storage belongs to the origin of the open page, so this comes after `signIn`. The `goto`
  // below then starts the app with the bad token.
  await page.evaluate((text) => localStorage.setItem('token_data', text), JSON.stringify(token));
  await page.goto('/');
  await openTab(page, '我的');
  await leaveBy(button(page, '机票'));
  await expect(cards(page)).toHaveCount(10);
  // The first request carries the refused token. The second must repeat the same body, so the user
  // gets the list without doing anything.
  const [refused, accepted] = await control.calls(listRequest);
  expect([refused.headers, accepted.body]).toMatchObject([{ 'x-auth-token': 'forgotten' }, refused.body as object]);
  expect(await control.calls('POST /cloud-auth/login')).toHaveLength(1);
});

test("an order can't be paid after its time has run out", async ({ page, signIn }) => {
  await openList(page, signIn);
  const card = await findCard(page, flights.unpaidChange);
  await expect(card).toContainText(/待改签\s*去支付/);
  // Fixes the page's date six minutes ahead, past the deadline of this order. Timers keep running
  // under a fixed time, so the countdown can notice the change without a reload.
  await page.clock.setFixedTime(Date.now() + 6 * 60_000);
  // Screen readers announce this status.
  await expect(card.getByRole('status')).toHaveText('已过期');
  await expect(card).not.toContainText(/待改签|去支付/);
});

test('when the user returns to the app, the buttons of an order that was cancelled elsewhere disappear', async ({
  page,
  signIn,
  server,
}) => {
  await openList(page, signIn);
  const card = await findCard(page, flights.newPrice);
  await expect(button(card, '价格变动')).toBeVisible();
  // Changes the order on the server behind the page's back. Status 4 is shown as 已取消.
  await page.request.post(`${server.url}_control/order`, { data: { orderNo: '8010000002', status: 4 } });
  // The page was visible all along, so the event alone stands for the return to the app.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(button(card, '价格变动')).toHaveCount(0);
});

for (const [answer, request, state] of [
  // The server may issue the ticket during the test.
  ['确认出票', 'POST /chengfan-tmc/flight/order/confirm', /出票中|出票成功/],
  ['取消出票', 'POST /chengfan-tmc/flight/order/cancel', '已取消'],
] as const) {
  test(`the user answers a changed price with ${answer}, and can try again after a failure`, async ({
    page,
    signIn,
    control,
  }) => {
    await openList(page, signIn);
    const card = await findCard(page, flights.newPrice);
    const answerWith = async (name: string) => {
      await button(card, '价格变动').click();
      await leaveBy(button(page, name));
    };

    // The request itself succeeds here, but its body reports a failure. The app has to look at
    // `status` and not just at the response code.
    await control.rules([{ match: request, times: 1, reply: { status: 'FAIL' } }]);
    // Closing the question must send nothing. The count of one request further down covers this
    // too.
    await answerWith('关闭');
    await answerWith(answer);
    await expectToast(page, '操作失败，请重试');
    expect(await control.calls(request)).toHaveLength(1);
    await answerWith(answer);
    await expect(card).toContainText(state);
    await expect(button(card, '价格变动')).toHaveCount(0);
    expect(await control.calls(request)).toHaveLength(2);
  });
}

test("after the answer to a changed price, a late answer of the list doesn't bring the question back", async ({
  page,
  signIn,
  server,
  control,
}) => {
  await openList(page, signIn);
  await button(page, '排序').click();
  await page.getByText('默认').click();
  // `cardOf` doesn't scroll, so the test relies on this card being among the first ones in the
  // default order.
  const card = cardOf(page, flights.newPrice);
  const look = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await button(card, '价格变动').click();
  // Changes a different order as a marker. Once its card shows 已取消, the page has taken in the
  // answer kept in `before`, which still holds the open question.
  await page.request.post(`${server.url}_control/order`, { data: { orderNo: '8010000004', status: 4 } });
  const list = /flight\/order\/list/;
  const [before] = await Promise.all([page.waitForResponse(list), look()]);
  await expect(page.locator('order-card', { hasText: flights.issued })).toContainText('已取消');

  // Holds back the list's old state until the user has cancelled the ticket.
  const json = await before.json();
  // The promise's callback runs at once and puts its `resolve` into `bring`, so the empty function
  // is replaced before anyone calls it.
  let bring = () => {};
  const isDue = new Promise<void>((resolve) => (bring = resolve));
  await page.route(list, (route) => isDue.then(() => route.fulfill({ json })), { times: 1 });
  // Waits until the delayed request is under way, so that it is older than the user's answer.
  await Promise.all([page.waitForRequest(list), look()]);
  // Holds back later list requests, because a fresh answer could cover up the effect of the stale
  // one.
  await control.rules([{ match: listRequest, hold: true }]);
  await leaveBy(button(page, '取消出票'));
  await expect(card).toContainText('已取消');
  const comes = page.waitForResponse(list);
  bring();
  await (await comes).finished();
  // Gives the page one turn of its event loop to process the late answer. Without it, the checks
  // below could pass before the answer has any effect.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve)));
  await expect(card).toContainText('已取消');
  await expect(button(card, '价格变动')).toHaveCount(0);
});

test('the question about a changed price only returns with another price, even if the list is out of date', async ({
  page,
  signIn,
  server,
  control,
}) => {
  const card = cardOf(page, flights.newPrice);
  const question = button(card, '价格变动');
  const looks = async () => (await control.calls(listRequest)).length;
  await openList(page, signIn);
  await button(page, '排序').click();
  const reply = page.waitForResponse(/flight\/order\/list/);
  await page.getByText('默认').click();
  const { list }: { list: { flight_order_detail_vm: { id: string } }[] } = await (await reply).json();
  // The rule answers in place of the server, where the order stays uncancelled. From here on, the
  // server's list is out of date and still contains the question.
  const cancel = { match: 'POST /chengfan-tmc/flight/order/cancel', reply: { status: 'SUCCESS' } };
  // A list with a ticket that is being issued reloads by itself, so the reply only contains one other order.
  const alone = list.filter((entry) => entry.flight_order_detail_vm.id === '8010000002');
  await control.rules([cancel, { match: listRequest, reply: { totalelements: 1, list: alone } }]);
  await pullDown(page);
  await expect(cards(page)).toHaveCount(1);
  await question.click();
  const before = await looks();
  await leaveBy(button(page, '取消出票'));
  // The `s` flag lets the dot cross line breaks. The card has to end with an amount of ¥0.
  await expect(card).toContainText(/已取消.*¥\s*0$/s);
  await expect(question).toHaveCount(0);
  // The card changes without another list request, so the new state comes from the answer to the
  // cancellation.
  expect(await looks()).toBe(before);
  // Lists come from the server again, with the old state of the order. The cancelled state must
  // still win in the details and in the list.
  await control.rules([cancel]);

  await leaveBy(card.getByText('起飞'));
  await expect(status(page)).toContainText('已取消');
  await expect(button(page, '查看新票价')).toHaveCount(0);
  // A reload discards whatever the page held in memory, so the user's answer has to survive
  // elsewhere.
  await page.reload();
  await openTab(page, '我的');
  await leaveBy(button(page, '机票'));
  await expect(await findCard(page, flights.newPrice)).toContainText('已取消');

  // With a new price, the earlier answer no longer applies, and the question has to come back.
  await page.request.post(`${server.url}_control/order`, { data: { orderNo: '8010000002', price: { ticket: 1999 } } });
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(question).toBeVisible();
});

test('without a reply, the user can answer a changed price again, until the late reply arrives', async ({
  page,
  signIn,
  control,
}) => {
  const [cancel, confirm] = ['cancel', 'confirm'].map((answer) => `POST /chengfan-tmc/flight/order/${answer}`);
  await page.clock.install();
  await openList(page, signIn);
  await button(page, '排序').click();
  await page.getByText('默认').click();
  const card = cardOf(page, flights.newPrice);
  // The request stays open until `control.release()`, and then succeeds.
  await control.rules([{ match: cancel, hold: true, reply: { status: 'SUCCESS' } }]);
  await button(card, '价格变动').click();
  await button(page, '取消出票').click();
  await expect.poll(() => control.calls(cancel)).toHaveLength(1);
  // After 20 seconds without a reply, the app stops waiting and offers the way back to the orders.
  await page.clock.fastForward(20_000);
  await leaveBy(button(page, '查看机票订单'));
  await button(card, '价格变动').click();
  await expect(button(page, '确认出票')).toBeVisible();
  // Starts to listen before the release, or the response could slip by unnoticed.
  const arrives = page.waitForResponse(/flight\/order\/cancel/);
  await control.release();
  await (await arrives).finished();
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve)));
  await leaveBy(button(page, '确认出票'));
  await expect(card).toContainText('已取消');
  // The late reply arrived while the question was open again. Pressing 确认出票 after that must show
  // the cancelled state and send no confirmation.
  expect(await control.calls(confirm)).toEqual([]);
});

test('the sample cards can be filtered and unfolded, and load no orders', async ({ page, signIn, control }) => {
  await openLine(page, signIn, '订单卡片样例', '13800000001');
  // The first pattern allows no ¥ after 登机人, so the first card must show no price there, while the
  // second shows ¥3000.
  await expect(cards(page)).toHaveText([/已出票.*登机人[^¥]*$/, /已出票.*登机人.*¥3000/]);
  await button(page, /^展开/).click();
  await expect(page.getByText('¥3000')).toHaveCount(4);
  await button(page, '全部').click();
  await page.getByText('我出行的机票').click();
  await expect(heading(page, '我出行的机票')).toBeVisible();
  expect(await control.calls(listRequest)).toEqual([]);
});

test('a filter opened with the keyboard takes the focus, and returns it after a choice or Escape', async ({
  page,
  signIn,
}) => {
  // Simulates a busy device, on which idle callbacks never run.
  await page.addInitScript(() => void (window.requestIdleCallback = () => 0));
  await openList(page, signIn);
  await expect(cards(page)).toHaveCount(10);
  const keys = new Keys(page);
  const filter = button(page, '我预订的机票');
  const choice = (name: string) => page.getByRole('radio', { name });
  await keys.press(filter);
  await expect(choice('我预订的机票')).toBeFocused();
  await keys.goTo(button(page, '关闭'), { back: true });
  await keys.goTo(button(page, '返回'));
  // The focus has been moved off the choices by now, so Escape must close the filter from here
  // too.
  await page.keyboard.press('Escape');
  await expect(choice('我预订的机票')).toHaveCount(0);

  await keys.press(filter);
  await page.keyboard.press('ArrowDown');
  await expect(choice('我出行的机票')).toBeFocused();
  await page.keyboard.press('Enter');
  // The button is named after the current choice, so it has to be looked up by its new name.
  await expect(button(page, '我出行的机票')).toBeFocused();
});
