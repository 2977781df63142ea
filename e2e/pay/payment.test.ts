/*
 * Pays for an order of three train tickets in many ways and checks both what the user sees and
 * which requests reach the server. `openPayment` leads to the payment page, `payWith` chooses an
 * account and confirms, and `control` changes the server's answers and lists the calls it
 * received. Rules must be set before the step that sends the request. The fake shell and the fake
 * clock must be installed before the page opens, because they replace what the page finds when it
 * starts.
 */
import { type Page } from '@playwright/test';
import { type SignIn, expect, test } from '../app';
import { trades } from '../../local-server/tables/pay';
import { FakeShell } from '../fake-shell';
import { lookOver } from '../look-over';
import { openOtherPhone } from '../other-phone';
import { answer, back, button, cards, doubleTap, expectToast, heading, leaveBy, shown, tab } from '../screen';
import { openOrders } from '../train/screen';
import { openLine } from '../workshop/line';
import { account, payWith } from './screen';

const payRequest = 'POST /chengfan-pay/trade/pay';
const tradeRecord = 'POST /chengfan-pay/trade/getTradeRecord';

/**
 * Waits for the Alipay account, so callers can choose an account at once. Tests in which the
 * payment data fails to load call `openLine` themselves, because this wait would fail there.
 */
async function openPayment(page: Page, signIn: SignIn): Promise<void> {
  await openLine(page, signIn, '支付三张火车票');
  await expect(account(page, '支付宝支付')).toBeVisible();
}

test('an order is paid once despite a double tap, from an account with enough money', async ({
  page,
  signIn,
  control,
}) => {
  await openPayment(page, signIn);
  await expect(page.getByRole('timer')).toHaveText(/请您在 4分\d+秒 内支付订单，否则订单会自动取消/);
  // An array checks the number and the order of the accounts too.
  await expect(page.getByRole('radio')).toHaveText([
    /差旅授信\s*信用账户/,
    /智能预存款\s*资金账户/,
    /企业帆币\s*福利账户/,
    /帆币\s*可用余额 ￥126.8/,
    /支付宝支付/,
  ]);
  await lookOver(page);
  await button(page, '确认支付').click();
  await expectToast(page, '请选择支付方式');
  // This text belongs to the account of 帆币, whose ￥126.8 can't cover the order.
  await payWith(page, '可用余额');
  await expectToast(page, '账户余额不足，请选择其他支付方式');
  // A refusal keeps the chosen account, so the user can see what was refused.
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(1);

  // The rule is used up by one request, so the double tap below gets the server's normal answer.
  await control.rules([{ match: payRequest, times: 1, error: { code: 9, msg: '支付服务繁忙' } }]);
  await payWith(page, '差旅授信');
  await expectToast(page, '支付服务繁忙');
  await doubleTap(button(page, '确认支付'));
  await expect(heading(page, '支付成功')).toBeVisible();
  // The three calls are the refusal for the balance, the busy answer and the successful payment.
  // The tap without a chosen account sends nothing, and the double tap adds one call, not two.
  expect(await control.calls(payRequest)).toHaveLength(3);

  await expect(button(page, '返回')).toHaveCount(0);
  await lookOver(page);
  await button(page, '返回首页').click();
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test('the payment methods appear before the balance of coins has loaded', async ({ page, signIn }) => {
  // A handler that neither answers nor continues leaves the request open, so the balance stays
  // unknown for the whole test.
  await page.route('**/coin/account/**', () => {});
  await openPayment(page, signIn);
  await expect(account(page, /^帆币/)).toHaveText(/可用余额 ￥–/);
});

test('the amount is exact and includes all travellers', async ({ page, signIn, control }) => {
  // The amount is in hundredths and for one traveller: 12805 is ¥128.05, and three travellers pay
  // ￥384.15. Without a creation date there is no countdown, and with Alipay as the only method the
  // heading for company accounts is missing.
  await control.rules([{ match: tradeRecord, reply: { createDate: null, amount: 12805, payModes: ['ALIPAY'] } }]);
  await openPayment(page, signIn);
  await expect(page.getByText('应付金额')).toHaveText('应付金额￥384.15');
  await button(page, '明细').click();
  await expect(page.getByText('¥128.05 x 3人')).toBeVisible();
  await expect(page.getByRole('heading', { name: '企业支付方式' })).toHaveCount(0);
  // Hidden timers count too, so a countdown that is merely out of sight would fail.
  await expect(page.getByRole('timer', { includeHidden: true })).toHaveCount(0);
});

test("if the payment data can't be loaded, no amount appears and the user can retry", async ({
  page,
  signIn,
  control,
}) => {
  // The first two requests fail. After that the rule is used up, and the retry can load the real
  // data.
  await control.rules([{ match: tradeRecord, times: 2, status: 502 }]);
  await openLine(page, signIn, '支付三张火车票');
  await expect(button(page, '重新加载')).toBeVisible();
  await expect(page.getByText('应付金额')).toHaveCount(0);
  await button(page, '重新加载').click();
  // The digit rules out a placeholder such as `￥–` and an amount that starts with zero.
  await expect(page.getByText('应付金额')).toHaveText(/￥[1-9]/);
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
});

test('if the payment data never loads, the user can retry after a timeout', async ({ page, signIn, control }) => {
  await page.clock.install();
  await control.rules([{ match: tradeRecord, times: 2, drop: true }]);
  await openLine(page, signIn, '支付三张火车票');
  // The request has to be on its way before the clock jumps, or its timeout wouldn't have started
  // yet.
  await expect.poll(() => control.calls(tradeRecord)).not.toHaveLength(0);
  await page.clock.fastForward(20_000);
  await button(page, '重新加载').click();
  await expect(page.getByText('应付金额')).toHaveText(/￥[1-9]/);
});

test('after a payment with Alipay on a phone, the button is disabled', async ({ page, signIn, control }) => {
  const phone = await FakeShell.install(page);
  await openPayment(page, signIn);
  await expect(page.getByText('支付宝需要在手机 App 中使用')).toHaveCount(0);
  // The fake shell gives this code as Alipay's answer. It can change between attempts, as it does
  // below.
  phone.payment = '6001';
  await payWith(page, '支付宝支付');
  await expectToast(page, '支付失败请重新支付');

  phone.payment = '9000';
  // The account is still chosen after the failure, so confirming again is enough.
  await button(page, '确认支付').click();
  await expect(heading(page, '支付成功')).toBeVisible();
  await expect(page.getByText('支付失败请重新支付')).toHaveCount(0);
  await phone.pressBack();
  await expect(button(page, '已支付')).toBeDisabled();
  await phone.pressBack();

  // The server has stored the payment too, so the order is no longer listed as unpaid.
  const lists = page.waitForResponse('**/train/order/list');
  // `lists` began to wait before this tap, so even a fast answer can't be missed.
  await page.getByRole('button', { name: '支付三张火车票' }).click();
  expect(await (await lists).text()).not.toContain('林晓舟,李娜娜');
  // Each attempt with Alipay makes one request to the server, the failed one included.
  expect(await control.calls(payRequest)).toHaveLength(2);
});

// With these answers the payment may have gone through, so the page must not invite the user to
// pay again. It gives way to the orders, and going back skips it.
for (const code of ['8000', '6004']) {
  test(`if Alipay answers ${code}, the user may have paid, and is led to the orders`, async ({ page, signIn }) => {
    const phone = await FakeShell.install(page);
    await openPayment(page, signIn);
    phone.payment = code;
    await payWith(page, '支付宝支付');
    await expect(page.getByText('可能已经成功，请先到“')).toBeVisible();
    await answer(page, '查看火车票订单');
    await expect(cards(page).first()).toBeVisible();
    await expect(shown(page, 'pay-type')).toHaveCount(0);
    await phone.pressBack();
    await expect(heading(page, '没有入口的页面')).toBeVisible();
  });
}

test('in a browser, the page says that Alipay needs a phone, and other methods work', async ({ page, signIn }) => {
  await openPayment(page, signIn);
  await expect(account(page, '支付宝支付')).toBeDisabled();
  await expect(page.getByText('支付宝需要在手机 App 中使用')).toBeVisible();
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
});

test("the user can't leave or cancel a running payment, and the order is then shown as paid", async ({
  page,
  signIn,
  control,
}) => {
  const phone = await FakeShell.install(page);
  await openPayment(page, signIn);
  // The request stays open until `control.release()`, which keeps the payment running while the
  // back key is pressed.
  await control.rules([{ match: payRequest, hold: true }]);
  await payWith(page, '差旅授信');
  await expect.poll(() => control.calls(payRequest)).toHaveLength(1);
  // Several presses, because a second one could close a question that the first had opened.
  for (let press = 0; press < 3; press++) await phone.pressBack();
  await expect(page.getByText('正在支付…')).toBeVisible();
  await control.release();
  await expect(heading(page, '支付成功')).toBeVisible();
  await expect(page.getByText('您确认要取消支付吗？')).toHaveCount(0);

  await phone.pressBack();
  await expect(button(page, '已支付')).toBeDisabled();
  await expect(page.getByRole('timer', { includeHidden: true })).toHaveCount(0);
  await lookOver(page);
});

test("a payment without an answer leads to the orders, and can't be repeated by going back", async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await openPayment(page, signIn);
  await control.rules([{ match: payRequest, drop: true }]);
  await payWith(page, '差旅授信');
  await expect.poll(() => control.calls(payRequest)).toHaveLength(1);
  await page.clock.fastForward(20_000);
  await expect(page.getByText('可能已经成功，请先到“')).toBeVisible();
  await answer(page, '查看火车票订单');
  await expect(cards(page).first()).toBeVisible();
  await page.goBack();
  await expect(heading(page, '没有入口的页面')).toBeVisible();
});

test('if the order was already paid on another phone, the orders open, and going back needs no confirmation', async ({
  page,
  browser,
  signIn,
  server,
}) => {
  // Each unpaid order has one such button, so counting them counts the unpaid orders.
  const unpaid = (phone: Page) => cards(phone).getByRole('button', { name: /^去支付/ });
  await openOrders(page, signIn);
  const other = await openOtherPhone(browser, server, '13800000002', './');
  // The second phone already has a stored login, so its sign-in step does nothing.
  await openOrders(other, async () => {});
  // `count()` doesn't wait, so the list must have loaded before it is counted.
  await expect(unpaid(page)).not.toHaveCount(0);
  const before = await unpaid(page).count();
  // Both phones open the order before either pays, so the first phone still takes it for unpaid.
  for (const phone of [page, other]) await leaveBy(unpaid(phone).first());
  await payWith(other, '差旅授信');
  await expect(heading(other, '支付成功')).toBeVisible();
  await other.context().close();

  await payWith(page, '差旅授信');
  await expectToast(page, '该订单已支付，请勿重复支付');
  await expect(shown(page, 'pay-type')).toHaveCount(0);
  await expect(unpaid(page)).toHaveCount(before - 1);
  await back(page);
  await expect(tab(page, '我的')).toBeVisible();
  await expect(page.getByText('您确认要取消支付吗？')).toHaveCount(0);
});

test('if the order has expired on the server, the orders open, and going back needs no confirmation', async ({
  page,
  signIn,
  server,
}) => {
  await openPayment(page, signIn);
  // Closes the trades behind the page's back. The page loaded them while they were open, so it
  // learns of the change from the answer to its payment.
  for (const { id } of server.table(trades).find()) server.table(trades).update(id, { status: 'TRADE_CLOSED' });
  await payWith(page, '差旅授信');
  await expectToast(page, '订单已关闭，请重新下单');
  await expect(cards(page).first()).toBeVisible();
  await page.goBack();
  await expect(heading(page, '没有入口的页面')).toBeVisible();
  await expect(page.getByText('您确认要取消支付吗？')).toHaveCount(0);
});

test('a refused payment without a reason shows a general message', async ({ page, signIn, control }) => {
  await openPayment(page, signIn);
  // The request itself succeeds, but the trade is closed and no `msg` comes with it, so the page
  // has to use its own text.
  await control.rules([{ match: payRequest, body: { code: 0, data: { trade_status: 'TRADE_CLOSED' } } }]);
  await payWith(page, '差旅授信');
  await expectToast(page, '支付失败请重新支付');
});

test('a user who leaves without paying has to confirm once, and then sees the orders', async ({ page, signIn }) => {
  await openPayment(page, signIn);
  await button(page, '返回').click();
  await answer(page, '继续支付');
  await expect(page.getByText('您确认要取消支付吗？')).toHaveCount(0);
  await button(page, '返回').click();
  await answer(page, '暂不支付');
  await expect(shown(page, 'pay-type')).toHaveCount(0);
  await expect(page.getByText('您确认要取消支付吗？')).toHaveCount(0);

  // Going back from the orders reaches the payment page again, where a second attempt to leave
  // asks nothing.
  await page.goBack();
  await expect(heading(page, '澄帆支付')).toBeVisible();
  const left = await page.getByRole('timer').textContent();
  // The text has to change, which proves that the countdown still runs on the reopened page.
  await expect(page.getByRole('timer')).not.toHaveText(left!);
  await expect(button(page, '返回')).toHaveCount(1);
  await button(page, '返回').click();
  await expect(heading(page, '没有入口的页面')).toBeVisible();
});

test('after five minutes, a message says that the time is over, and nothing is paid', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await openPayment(page, signIn);
  // One second beyond the five minutes that an order can be paid.
  await page.clock.fastForward('05:01');
  await expect(page.getByRole('timer', { includeHidden: true })).toHaveCount(0);
  await expect(page.getByRole('alert')).toHaveText('支付时间已过，请重新下单');
  await payWith(page, '差旅授信');
  await expect(page.getByText('订单支付超时，请重新下单')).toBeVisible();
  await answer(page, '确认');
  await button(page, '返回').click();
  await expect(heading(page, '没有入口的页面')).toBeVisible();
  // The button still reacts after the time is over, but the page refuses by itself and sends no
  // request.
  expect(await control.calls(payRequest)).toEqual([]);
});

test('the list of company accounts shows the current type, and closes after a tap', async ({ page, signIn }) => {
  await openLine(page, signIn, '企业支付方式');
  // Exactly two radios are checked, first the type and then the account. The anchor keeps `旧预存款`
  // from passing as the type.
  await expect(page.getByRole('radio', { checked: true })).toHaveText([/^\s*预存款/, /旧预存款/]);
  await account(page, '差旅授信').click();
  await expect(page.getByRole('radio')).toHaveCount(0);
});
