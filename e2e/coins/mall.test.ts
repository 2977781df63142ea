/*
 * Tests how users spend coins on cards in the mall and how they use these cards. An exchange
 * creates an order, pays it and then requests the card. Many tests break one of these steps and
 * count the calls afterwards, because a repeated attempt must not pay twice. Where a route calls
 * `route.fetch()` first, the server has already acted and only its answer is lost. Balances and
 * numbers of cards follow from the start values of the users, so they must be adapted together.
 */
import { type Page } from '@playwright/test';
import { type SignIn, expect, test } from '../app';
import { shortenTimeouts } from '../shorten-timeouts';
import { handOverTo } from '../login/screen';
import { lookOver } from '../look-over';
import { answer, back, button, cards, expectToast, heading, leaveBy, newToasts } from '../screen';
import { openTrip, trips } from '../trip-detail/screen';
import { exchange, openGoods, openKind, redeem } from './mall';

const mall = '/api/v1/mall';

async function openMall(page: Page, signIn: SignIn, mobile = '13800000002'): Promise<void> {
  await signIn(mobile);
  await page.goto('./');
  await leaveBy(button(page, /福利商城/));
  await expect(page.getByRole('heading', { name: '热门' })).toBeVisible();
}

/**
 * Opens the list of cards by its address, without passing the mall. Like in `openMall`, the user
 * must be signed in before the page loads.
 */
async function openWallet(page: Page, signIn: SignIn, mobile = '13800000002'): Promise<void> {
  await signIn(mobile);
  await page.goto('./#/card-coupons/card-coupons');
}

test('a user exchanges coins for a card and uses it, and it then appears in the records', async ({
  page,
  signIn,
  control,
  server,
}) => {
  // With the server's clock stopped, the card stays in use until the test advances the time.
  // Otherwise it could change to used before the check for 使用中.
  server.clock.stop();
  // The first request for the coin balance fails, so the app must repeat it.
  await page.route('**/coin/account/*', (route) => route.abort(), { times: 1 });
  await openMall(page, signIn);
  await expect(page.getByText('12680个')).toBeVisible();
  await lookOver(page);
  await openGoods(page, '影音类', '听澜音乐会员季卡');
  await exchange(page, 1900);
  await lookOver(page);
  expect(await control.calls(`POST ${mall}/order/create`)).toHaveLength(1);

  await button(page, '我的卡包').click();
  // This user starts with 4 cards, so the new one makes 5. After its use the list is back to 4.
  await expect(page.getByText('5张优惠券')).toBeVisible();
  await lookOver(page);
  const card = cards(page).filter({ hasText: '听澜音乐会员季卡' });
  await leaveBy(card.getByRole('button', { name: '立即使用' }));
  // A remark of only spaces counts as empty and must not be sent.
  await page.getByLabel('备注').fill(' ');
  await button(page, '确定').click();
  await expectToast(page, '请输入有效内容');
  await leaveBy(button(page, '客服'));
  await lookOver(page);
  await back(page);
  await lookOver(page);
  await redeem(page);
  await lookOver(page);
  // There is just one call, so the refused remark was never sent. The remark joins name, mobile
  // number and the user's entry with commas.
  expect((await control.calls(`PUT ${mall}/ticket/update`)).map(({ body }) => body)).toEqual([
    { id: expect.any(String), status: 2, source: 'customer', remark: '林晓舟,13800000002,13912345678' },
  ]);
  await leaveBy(button(page, '关闭'));
  await expect(card).toContainText('使用中');

  server.clock.advance(20);
  await leaveBy(button(page, '使用记录'));
  await expect(card).toContainText('已使用');
  await lookOver(page);
  await back(page);
  await expect(page.getByText('4张优惠券')).toBeVisible();
  await back(page);
  await leaveBy(button(page, /帆币/).filter({ hasText: '万+' }));
  await leaveBy(button(page, /兑换听澜音乐会员季卡/));
  await expect(page.getByRole('definition')).toHaveText(['兑换听澜音乐会员季卡', '消费', /^\d{4}-/, /^\d{20}$/]);
  await lookOver(page);
});

test('a refused exchange shows the reason, and all pages then show the same balance of coins', async ({
  page,
  signIn,
  control,
}) => {
  // Makes one step of an exchange fail once with the given message. The next attempt at this step
  // reaches the server again.
  const refuse = (step: string, message: string) =>
    control.rules([{ match: `POST ${mall}/order/${step}`, body: { message }, times: 1 }]);
  await openMall(page, signIn, '13800000003');
  const shown = page.locator('mall-index .cf-amount').first();
  await expect(shown).toHaveText(/^\d+个$/);
  // `parseInt` stops at the first character that isn't a digit, so "980个" gives 980 and `left` is
  // 680. The check above makes sure that a number is already shown.
  const left = parseInt(await shown.innerText()) - 300;
  await openGoods(page, '影音类', '云游戏畅玩周卡');
  const offer = button(page, /300帆币\s兑换/);
  await refuse('create', '该商品已下架');
  await offer.click();
  await expectToast(page, '该商品已下架');
  // The order is now created, but its payment is refused. The confirmation therefore appears in
  // this attempt, unlike in the one before.
  await refuse('pay', '帆币已被冻结');
  await offer.click();
  await answer(page, '确认');
  await expectToast(page, '帆币已被冻结');
  await exchange(page, 300);
  await button(page, '返回商城').click();
  // Without `exact`, "680个" would also be found in "12680个".
  await expect(page.getByText(`${left}个`, { exact: true })).toBeVisible();
  await back(page);
  await button(page, /帆币/)
    .filter({ hasText: String(left) })
    .click();
  // Two refused attempts and a successful one leave a single entry in the records.
  await expect(button(page, /兑换云游戏畅玩周卡/)).toHaveCount(1);
});

test("if issuing a paid card fails, the next tap requests the card again and doesn't pay twice", async ({
  page,
  signIn,
  control,
}) => {
  // Some servers write 10000 as "10000.00".
  await page.route('**/goods/*/detail', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replace(/"price":(\d+)/, '"price":"$1.00"') });
  });
  // The card can't be issued the first time, although its payment has succeeded.
  await control.rules([{ match: `POST ${mall}/ticket/create`, status: 500, times: 1 }]);
  await openMall(page, signIn);
  await openGoods(page, '出行类', '加油卡');
  // The label must show 10000 without decimals, even though the price arrives as text.
  const offer = button(page, /10000帆币\s兑换/);
  await offer.click();
  await answer(page, '取消');
  // Cancelling the dialog must not send a payment.
  expect(await control.calls(`POST ${mall}/order/pay`)).toEqual([]);
  await offer.click();
  await answer(page, '确认');
  await expectToast(page, '兑换失败，请重新操作');
  // This tap shows no confirmation, because the coins are already paid and only the card is
  // requested.
  await offer.click();
  await button(page, '返回商城').click();
  // 12680 coins minus one payment of 10000 leave 2680. A second payment couldn't be covered.
  await expect(page.getByText('2680个', { exact: true })).toBeVisible();
  expect(await control.calls(`POST ${mall}/order/pay`)).toHaveLength(1);
  await openKind(page, '出行类');
  await lookOver(page);
  await leaveBy(button(page, /加油卡/));
  // The card costs 10000 and 2680 coins are left, so 7320 are missing.
  await expect(button(page, '还差7320个帆币')).toBeDisabled();
  await lookOver(page);
});

test('an exchange with lost answers continues after a restart of the app, even if another user was logged in', async ({
  page,
  signIn,
  control,
}) => {
  // The mall accepts the payment, but answers with an error.
  const lost = { status: 500, body: '' };
  await page.route('**/order/pay', (route) => route.fetch().then(() => route.fulfill(lost)), { times: 1 });
  // Together with the route above, this makes two attempts fail: one loses the answer to the
  // payment, the other gets no card. The third attempt, after the restart, completes the exchange.
  await control.rules([{ match: `POST ${mall}/ticket/create`, status: 500, times: 1 }]);
  await openMall(page, signIn);
  await openGoods(page, '出行类', '加油卡');
  const offer = button(page, /10000帆币\s兑换/);
  await offer.click();
  await answer(page, '确认');
  await expectToast(page, '兑换失败，请重新操作');
  await offer.click();
  // The second message has the same text as the first, so only a new toast proves that this
  // attempt has failed too.
  await expect.poll(() => newToasts(page)).toEqual(['兑换失败，请重新操作']);

  await page.goto('./');
  // Another user logs in between, and the unfinished exchange must still be there when the first
  // user returns.
  await handOverTo(page, '13800000003');
  await handOverTo(page, '13800000002');
  await leaveBy(button(page, /福利商城/));
  await expect(page.getByText('2680个', { exact: true })).toBeVisible();
  await openGoods(page, '出行类', '加油卡');
  await offer.click();
  await button(page, '我的卡包').click();
  await expect(page.getByText('5张优惠券')).toBeVisible();
  // All three attempts together may create and pay only one order.
  for (const step of ['create', 'pay']) expect(await control.calls(`POST ${mall}/order/${step}`)).toHaveLength(1);
});

test('a card is in 我的卡包 even if the answer to its payment is lost', async ({ page, signIn }) => {
  // The server handles the payment, but the browser sees a broken connection. The app then can't
  // know the result and offers the list of cards, instead of the toast that follows an error 500.
  await page.route('**/order/pay', (route) => route.fetch().then(() => route.abort()), { times: 1 });
  await openMall(page, signIn);
  await openGoods(page, '出行类', '加油卡');
  await button(page, /10000帆币\s兑换/).click();
  await answer(page, '确认');
  await answer(page, '查看我的卡包');
  await expect(cards(page).filter({ hasText: '加油卡' })).toHaveCount(1);
});

test('a card that is never issued does not block the list of the other cards', async ({ page, signIn, control }) => {
  await page.route('**/order/pay', (route) => route.fetch().then(() => route.abort()), { times: 1 });
  // Without `times` the rule applies to each attempt, so the paid card never arrives. The 4 older
  // cards must appear nevertheless.
  await control.rules([{ match: `POST ${mall}/ticket/create`, drop: true }]);
  await openMall(page, signIn);
  await openGoods(page, '出行类', '加油卡');
  await button(page, /10000帆币\s兑换/).click();
  await answer(page, '确认');
  await answer(page, '查看我的卡包');
  await expect(page.getByText('4张优惠券')).toBeVisible();
});

test('a card is shown as in use if the server has accepted this but its answer is lost', async ({ page, signIn }) => {
  const lost = { status: 500, body: '' };
  await page.route('**/ticket/update', (route) => route.fetch().then(() => route.fulfill(lost)), { times: 1 });
  await openWallet(page, signIn);
  const card = cards(page).filter({ hasText: '晨屿咖啡' });
  await card.getByRole('button').click();
  await button(page, '确定').click();
  await expectToast(page, '该卡已提交使用');
  // The server has changed the card despite the error, so the list must show this state and not
  // offer the card again.
  await expect(card).toContainText('使用中');
});

test('a user cannot leave during an exchange, and is sent to 我的卡包 if no answer arrives', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await control.rules([{ match: `POST ${mall}/order/pay`, drop: true }]);
  await openMall(page, signIn);
  await openGoods(page, '出行类', '加油卡');
  await button(page, /10000帆币\s兑换/).click();
  // The timeout doesn't run while the confirmation dialog is open.
  await expect(page.getByText('是否确认兑换？')).toBeVisible();
  // 30 seconds are longer than the time limit, yet nothing may happen before the user confirms.
  // After the confirmation, 20 seconds are enough to end the exchange.
  await page.clock.fastForward(30_000);
  await answer(page, '确认');
  await expect.poll(() => control.calls(`POST ${mall}/order/pay`)).toHaveLength(1);
  // Going back has no effect while the payment is pending.
  await page.goBack();
  await expect(page.getByText('正在兑换…')).toBeVisible();
  await page.clock.fastForward(20_000);
  await answer(page, '查看我的卡包');
  await expect(heading(page, '我的卡包')).toBeVisible();
  await back(page);
  // Going back from the list of cards leads to the category and skips the page of the card that
  // was just exchanged.
  await expect(heading(page, '出行类')).toBeVisible();
});

test('a card that needs no remark is used with an empty one, and a refusal shows a message', async ({
  page,
  signIn,
  control,
}) => {
  // The message "fail" isn't Chinese, so the app shows its own text. The rule works once, and the
  // second tap succeeds.
  await control.rules([{ match: `PUT ${mall}/ticket/update`, body: { message: 'fail' }, times: 1 }]);
  await openWallet(page, signIn);
  await cards(page).filter({ hasText: '晨屿咖啡' }).getByRole('button').click();
  await button(page, '确定').click();
  await expectToast(page, '提交失败，请重新操作');
  await button(page, '确定').click();
  await button(page, '去商城逛逛').click();
  await expect(heading(page, '福利商城')).toBeVisible();
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeHidden();
  // The address no longer contains the link to the list of cards, so a reload doesn't open the list again.
  await expect(page).not.toHaveURL(/card-coupons/);
  // The first call is the refused one, so the index 1 takes the repeated one. Its remark ends in a
  // comma because nothing was entered.
  expect((await control.calls(`PUT ${mall}/ticket/update`))[1].body).toMatchObject({ remark: '林晓舟,13800000002,' });
});

test('an empty list of cards leads to the mall, which shows the current activity', async ({
  page,
  signIn,
  control,
}) => {
  // The first load uses up both failures, so a single tap on 重新加载 is enough.
  await control.rules([{ match: `POST ${mall}/ticket/list`, status: 500, times: 2 }]);
  await openWallet(page, signIn, '13800000003');
  await button(page, '重新加载').click();
  await expect(page.getByText('还没有券')).toBeVisible();
  await button(page, '去商城逛逛').click();
  await expect(button(page, '帆币活动')).toBeVisible();
  await page.route('**/findActivity', (route) => route.abort());
  await leaveBy(button(page, '帆币活动'));
  await expect(button(page, '重新加载')).toBeVisible();
  // The route must be removed before the retry, or the activity would fail to load again.
  await page.unroute('**/findActivity');
  await button(page, '重新加载').click();
  await expect(page.getByText('1、活动期间提交出差申请并通过审批', { exact: true })).toBeVisible();
  await lookOver(page);
  await leaveBy(button(page, '去商城'));
  await expect(heading(page, '福利商城')).toBeVisible();
  await back(page);
  // The page of the activity is no longer between the mall and the list of cards.
  await expect(heading(page, '我的卡包')).toBeVisible();
});

test('the list of cards shows neither "empty" nor a number if a part of it fails to load', async ({
  page,
  signIn,
  control,
}) => {
  const match = `POST ${mall}/ticket/list`;
  // The first part of the list is empty and the others fail. The app can't conclude from this that
  // the user has no cards.
  await control.rules([
    { match, body: { resultData: [] }, times: 1 },
    { match, status: 500 },
  ]);
  await openWallet(page, signIn);
  await expect(button(page, '重新加载')).toBeVisible();
  await control.rules([]);
  await button(page, '重新加载').click();
  await expect(page.getByText('4张优惠券')).toBeVisible();

  await leaveBy(button(page, '使用记录'));
  // Here the first part loads normally and the rest fails. A number would be too low or a guess,
  // so the page shows a dash.
  await control.rules([
    { match, times: 1 },
    { match, status: 500 },
  ]);
  await back(page);
  await expect(page.getByText('–张优惠券')).toBeVisible();
  await expect(button(page, '重新加载')).toBeVisible();
  await control.rules([]);
  await button(page, '重新加载').click();
  await expect(page.getByText('4张优惠券')).toBeVisible();
});

/**
 * Each entry starts in the mall and ends with a button that leads back to it. The keys complete
 * the titles of the tests below.
 */
const waysOut: Record<string, (page: Page) => Promise<void>> = {
  async 'an exchange'(page) {
    await openGoods(page, '影音类', '听澜音乐会员季卡');
    await button(page, /1900帆币\s兑换/).click();
    await answer(page, '确认');
    await button(page, '返回商城').click();
  },
  async 'the use of a card'(page) {
    await button(page, '我的卡包').click();
    await cards(page).filter({ hasText: '晨屿咖啡' }).getByRole('button').click();
    await button(page, '确定').click();
    await button(page, '去商城逛逛').click();
  },
};

for (const [way, take] of Object.entries(waysOut)) {
  test(`the mall in the reward of a trip closes its modal after ${way}`, async ({ page, signIn }) => {
    await openTrip(page, signIn, trips.justOver);
    await button(page, '完成行程').click();
    await button(page, '去商城逛逛').click();
    await take(page);
    // The mall was opened in a modal over the trip. It must be removed completely, or it would
    // still cover the page and catch the taps that follow.
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(heading(page, '福利商城')).toBeVisible();
    await back(page);
    await button(page, /我的卡包/).click();
    await expect(page.getByText(/张优惠券/)).toBeVisible();
  });
}

test('the mall does not look for an activity again after there was none', async ({ page, signIn, control }) => {
  const find = 'POST /api/v1/java/java-chengfan-activity/activity/execute/findActivity';
  await control.rules([{ match: find, body: [] }]);
  await openMall(page, signIn);
  // The app stores the text 'false' to remember that there is no activity. Waiting for it makes
  // sure that the first search is over before the calls are counted.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('activitId'))).toBe('false');
  await openGoods(page, '消费类', '拾页书店');
  await expect(page.getByText('使用说明')).toBeVisible();
  await back(page);
  await expect(page.getByRole('heading', { name: '消费类' })).toBeVisible();
  const asked = (await control.calls(find)).length;
  // The wait starts before going back, so the response can't be missed. It proves that the mall
  // has loaded again, which is the moment when a second search could happen.
  const reloaded = page.waitForResponse(/listTopMallByOrder/);
  await back(page);
  await reloaded;
  await button(page, '我的卡包').click();
  await expect(page.getByText('4张优惠券')).toBeVisible();
  expect(await control.calls(find)).toHaveLength(asked);
});

test('after two quick taps on different categories, the last one opens', async ({ page, signIn, control }) => {
  const list = `POST ${mall}/goods/list`;
  await openMall(page, signIn);
  // Both lists are held, so the second tap happens before either category can open.
  await control.rules([{ match: list, hold: true }]);
  await button(page, '消费类').click();
  await button(page, '影音类').click();
  await control.release();
  await expect(heading(page, '影音类')).toBeVisible();
  await back(page);
  // One step back reaches the mall, so the first category wasn't opened underneath the second.
  await expect(page.getByRole('heading', { name: '热门' })).toBeVisible();
});

test('orders without an answer do not block later requests', async ({ page, signIn, control }) => {
  // The script must be added before `openMall` loads the page, because it only runs in pages that
  // load later. It keeps the six lost orders from taking their full time.
  await page.addInitScript(shortenTimeouts);
  await openMall(page, signIn);
  await openGoods(page, '影音类', '听澜音乐会员季卡');
  await control.rules([{ match: `POST ${mall}/order/create`, drop: true }]);
  // A browser has at most six connections to a server. Lost requests must not block all of them.
  for (let order = 0; order < 6; order++) {
    await button(page, /1900帆币\s兑换/).click();
    // Each round waits for its own new toast, so an order has ended before the next tap.
    await expect.poll(() => newToasts(page)).toEqual(['兑换失败，请重新操作']);
  }
  await back(page);
  await back(page);
  // Opening another card needs new requests, which only get an answer if a connection is free
  // again.
  await openGoods(page, '出行类', '加油卡');
});
