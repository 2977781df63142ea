/*
 * Follows car orders from the list to their pages and checks payment, cancellation and the moments
 * when the state changes under the user's hands. Failures come from rules that last for a set
 * number of requests, so a repeated attempt can succeed. Drivers appear when a test advances the
 * stopped server clock, which lets it place the change exactly before, during or after a request.
 * Counting the recorded requests shows that nothing was paid or cancelled twice.
 */
import { expect } from '../app';
import { lookOver } from '../look-over';
import { cards, doubleTap, expectToast, leaveBy } from '../screen';
import { carService, test } from './car-pages';

const payment = 'POST /chengfan-pay/trade/pay';

test('the list loads all pages, even after a failure, and can be filtered', async ({ page, car, control }) => {
  const orders = cards(page);
  await car.open('用车订单');
  await expect(orders).toHaveCount(10);
  await expect(orders.first()).toHaveText(
    /^\s*\d{4}-\d\d-\d\d \d\d:\d\d\s*滴滴普通快车\s*已完成\s*杭州东站\s*西湖\s*¥[\d.]+/,
  );
  await lookOver(page);
  // Set after the first page has loaded, so the two failures hit the second page.
  await control.rules([{ match: `POST ${carService}/order/self`, times: 2, status: 503 }]);
  await orders.last().scrollIntoViewIfNeeded();
  await car.button('加载失败，点击重试').click();
  await orders.nth(19).scrollIntoViewIfNeeded();
  // Two full pages of 10 and a last one of 3.
  await expect(orders).toHaveCount(23);

  await car.button('全部').click();
  await expect(page.getByRole('radio', { checked: true })).toHaveText('全部');
  await page.getByRole('radio', { name: '我出行的用车' }).click();
  await expect(car.button('我出行的用车')).toBeVisible();
  await expect(orders).toHaveCount(10);
  await expect(orders.first()).toBeInViewport();
  // Page and filter of each request in order: page 1, page 2 three times because two attempts
  // fail, page 3, and page 1 again under the new filter.
  const asked = [
    [1, 0],
    [2, 0],
    [2, 0],
    [2, 0],
    [3, 0],
    [1, 2],
  ];
  expect(await car.sent('/order/self')).toEqual(
    asked.map(([index, filter]) => ({ index, filter, size: 10, desc: true })),
  );
});

test('an order shows the result of the ride, and the user can pay the fare', async ({ page, car, control }) => {
  await car.open('用车订单');
  await leaveBy(car.button(/曹操优享快车 已完成/));
  await expect(car.text('司机很准时，车内干净整洁')).toBeVisible();
  await expect(car.button('1星')).toBeDisabled();
  await expect(car.button('联系司机')).toBeDisabled();
  await lookOver(page);
  await car.back();

  await control.rules([{ match: `POST ${carService}/order/detail`, times: 2, status: 503 }]);
  await car.button(/滴滴普通快车 已取消/).click();
  await expectToast(page, '订单详情获取失败，重新获取');
  await car.button('重新加载').click();
  await expect(car.text('车辆故障，无法继续服务')).toBeVisible();
  await car.back();

  // The first attempt fails as a request and leads to the general text 支付失败. The second is
  // answered, but with a refusal, whose own message is shown. The third meets no rule and
  // succeeds.
  await control.rules([
    { match: `POST ${carService}/order/pay`, times: 1, status: 503 },
    { match: `POST ${carService}/order/pay`, times: 1, reply: { status: 'FAIL', message: '余额不足' } },
  ]);
  await car.button(/神州商务型 等待支付/).click();
  await expect(page.getByRole('link', { name: '费用疑问' })).toHaveAttribute('href', /^tel:/);
  const pay = () => car.button(/^确认支付 ¥[\d.]+$/).click();
  for (const failure of ['支付失败', '余额不足']) {
    await pay();
    await expectToast(page, failure);
  }
  await pay();
  await expect(car.title('支付成功')).toBeVisible();
  await lookOver(page);
  await car.back();
  await expect(car.button(/神州商务型 已完成/)).toBeVisible();
});

// The driver's arrival changes the name of the button from 取消 to 免费取消, so each state brings its
// own name.
for (const [state, isTaken, cancel] of [
  ['is waiting for a driver', false, '取消'],
  ['gets a driver', true, '免费取消'],
] as const) {
  test(`an order that ${state} can be cancelled on its page, and a refused cancellation shows the reason`, async ({
    page,
    car,
    control,
    server,
  }) => {
    await car.openLocated();
    await car.call();
    await car.open('用车订单');
    await leaveBy(car.button(/滴滴普通快车 等待接单/));
    await expect(car.button('取消')).toBeVisible();
    // The order page is already open, so it has to notice the driver by itself before the new
    // button can be pressed.
    if (isTaken) server.clock.advance(8);
    const refusal = { code: -1, msg: '订单处理中，请稍后取消' };
    const match = `POST ${carService}/order/cancel`;
    // The two refusals differ in form. The text of the error is shown as it is, while the English
    // message of the FAIL reply is replaced by 订单取消失败.
    await control.rules([
      { match, times: 1, error: refusal },
      { match, times: 1, reply: { status: 'FAIL', message: 'order is locked' } },
    ]);
    for (const reason of [refusal.msg, '订单取消失败']) {
      await car.button(cancel).click();
      await car.answer('确认');
      await expectToast(page, reason);
    }
    // Two quick taps may lead to one question only. The last check of this test would find a
    // second alert left open.
    await doubleTap(car.button(cancel));
    await car.answer('确认');
    await expect(page.getByRole('heading', { name: '已取消' })).toBeVisible();
    await expect(car.title('用车订单详情')).toBeVisible();
    await expect(page.locator('driver-info, service-cancel, ion-alert')).toHaveCount(0);
  });
}

test("an order isn't cancelled if a driver accepts it while the app asks the user", async ({ page, car, server }) => {
  await car.openLocated();
  await car.call();
  await car.open('用车订单');
  await leaveBy(car.button(/滴滴普通快车 等待接单/));
  await car.button('取消').click();
  await expect(car.alert()).toContainText('您是否确认取消订单？');
  // The driver accepts while the question is open, so the state known when it was asked is out of
  // date by the time of the answer.
  server.clock.advance(8);
  await car.answer('确认');
  await expectToast(page, '司机已接单，订单未取消');
  await expect(car.button('免费取消')).toBeVisible();
  // The app must look at the order again after 确认 and not even try to cancel.
  expect(await car.sent('/order/cancel')).toEqual([]);
});

for (const way of ['支付并叫车', '取消订单']) {
  test(`an ordered but unpaid ride can be completed with ${way}`, async ({ page, car, control }) => {
    // The order is created but its payment fails, which leaves the unpaid ride that both variants
    // start from.
    await control.rules([{ match: payment, times: 1, status: 503 }]);
    await car.openLocated();
    await car.order();
    await expect(car.alert()).toContainText('订单支付失败！');
    // Simulates a restart of the app.
    await car.open('用车订单');
    await leaveBy(car.button(/滴滴普通快车 账户确认中/));
    await expect(car.text(/预估车费 ¥[\d.]+ 还没有支付/)).toBeVisible();
    await lookOver(page);
    await doubleTap(car.button(way));
    if (way === '取消订单') await car.answer('确认');
    await expect(page.getByRole('heading', { name: way === '取消订单' ? '已取消' : '等待接单' })).toBeVisible();
    await expect(car.button(way)).toBeHidden();
    // The failed payment counts as one. Paying adds exactly one more in spite of the double tap,
    // and cancelling adds none.
    expect(await control.calls(payment)).toHaveLength(way === '取消订单' ? 1 : 2);
  });
}

test('a driver who accepts before the answer to the payment arrives stays on the page', async ({
  page,
  car,
  control,
  server,
}) => {
  await control.rules([{ match: payment, times: 1, status: 503 }]);
  await car.openLocated();
  await car.order();
  await car.answer('确定');
  await car.open('用车订单');
  await leaveBy(car.button(/滴滴普通快车 账户确认中/));
  let bring = () => {};
  // The function passed to a Promise runs at once, so `bring` already resolves `isDue` when the
  // route below is used.
  const isDue = new Promise<void>((resolve) => (bring = resolve));
  const paid = page.waitForResponse(/trade\/pay$/);
  // `fetch` lets the server take the payment, and advancing the clock then brings the driver. The
  // page gets its answer only after `bring`, so it learns of the driver first.
  await page.route(/trade\/pay$/, async (route) => {
    const response = await route.fetch();
    server.clock.advance(8);
    await isDue;
    await route.fulfill({ response });
  });
  await car.button('支付并叫车').click();
  const driver = page.getByRole('heading', { name: '等待接驾' });
  await expect(driver).toBeVisible();
  bring();
  await paid;
  // Once the loading indicator is gone the payment's answer has been handled, and it must not have
  // set the page back to 等待接单.
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(driver).toBeVisible();
  await expect(car.button('免费取消')).toBeVisible();
});

test("the app asks before paying for a second ride, and doesn't pay for the same ride twice", async ({
  page,
  car,
  control,
}) => {
  await control.rules([{ match: payment, times: 1, status: 503 }]);
  await car.openLocated();
  await car.order();
  await car.answer('确定');
  // Changes nothing and just reads the ride, which the replies below reuse.
  const unpaid = await car.setRide({});
  const running = (carOrderVm: object) =>
    control.rules([{ match: `GET ${carService}/order/self/running`, reply: { hasRunningOrder: true, carOrderVm } }]);
  // The service may count the unpaid ride itself as running.
  await running(unpaid);
  await car.resume();
  await expect(car.button('支付并叫车')).toBeVisible();
  // Differs from the ride on the page in nothing but its id, so the id must decide whether the app
  // asks.
  await running({ ...unpaid, id: 'another' });
  await car.button('支付并叫车').click();
  await expect(car.alert()).toContainText('是否再叫一辆车？');
  await car.answer('取消');
  await expect(page.getByRole('heading', { name: '账户确认中' })).toBeVisible();
  // Just the failed payment from the beginning: declining the question sends no other.
  expect(await control.calls(payment)).toHaveLength(1);

  // The ride is paid on another device, but this page still shows it as unpaid.
  const paidBefore = { tradeStatus: 'PAY_REFUSED', tradeMsg: '该订单已支付，请勿重复支付' };
  // This rule has no `times`, so it isn't used up by the first payment.
  await control.rules([{ match: payment, reply: paidBefore }]);
  await car.button('支付并叫车').click();
  await expect(car.alert()).toContainText('请勿重复支付');
  // The ride changes on the server while the alert is open. After 确定 the page must fetch the state
  // again instead of keeping 账户确认中.
  await car.setRide({ status: 0 });
  await car.answer('确定');
  await expect(page.getByRole('heading', { name: '等待接单' })).toBeVisible();
});
