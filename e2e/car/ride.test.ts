/*
 * Drives the car pages in a browser, from the order form to payment, rating and cancellation. A
 * test usually opens the form, places an order and then changes the ride, either by advancing the
 * server's clock or by setting fields of the ride with `setRide`. Rules given to `control` hold,
 * drop or refuse chosen requests, so they must be in place before the step that sends the request.
 * `page.clock` moves time in the browser only, apart from the server's clock. `car.sent` and
 * `control.calls` then show what the app requested, and how often.
 */
import { expect } from '../app';
import { lookOver } from '../look-over';
import { loseFile } from '../lost-file';
import { expectToast, leaveBy } from '../screen';
import { carService, minutesAgo, test } from './car-pages';

test('the user calls a car, follows it to the destination, pays and rates the ride', async ({ page, car, server }) => {
  await car.openLocated();
  await car.choose('请输入终点', '北京南站');
  await expect(car.text(/离你最近司机.+(米|公里)，预计等待\d+分钟/)).toBeVisible();
  await expect(page.getByRole('img', { name: '终点' })).toBeInViewport();
  await page.getByRole('checkbox', { name: '滴滴' }).click();
  await page.getByRole('tab', { name: '舒适型' }).click();
  // 滴滴 was ticked before the change to 舒适型, so the disabled button shows that this tick no longer
  // counts. The two ticks below give the 2 in the button's label.
  await expect(car.button('立即叫车')).toBeDisabled();
  for (const name of ['曹操', '神州']) await page.getByRole('checkbox', { name }).click();
  await lookOver(page);
  await car.button('立即叫车 (2)').click();

  await expect(car.text(/正在呼叫车辆，已等待 00:\d\d分钟/)).toBeVisible();
  const [order] = await car.sent('/order/create');
  // `toMatchObject` ignores additional properties, but arrays must have the same length. A third
  // provider left over from the first car type would therefore fail here.
  expect(order).toMatchObject({
    ...{ cityId: '2038349', orderType: 0, carType: 'COMFORT', agents: ['SHENZHOU', 'CAOCAO'] },
    ...{ passengers: [{ name: '林晓舟', phone: '13800000002' }], to: { address: '北京市北京南站' } },
    ...{ deviceUuid: expect.stringMatching(/^S\d{14,16}$/), ruleId: expect.stringMatching(/./) },
  });
  // The match above would accept an additional `departAt`, so its absence needs a check of its
  // own.
  expect(order).not.toHaveProperty('departAt');

  // The steps of the clock add up: the driver is on the way at 8, has arrived at 23 (8 + 10 + 5),
  // drives the user at 29, and the fare is due at 56. The order of the checks depends on these
  // sums.
  server.clock.advance(8);
  await expect(car.text(/剩余02:\d\d分/)).toBeVisible();
  await expect(page.getByRole('link', { name: '联系司机' })).toHaveAttribute('href', /^tel:\d{11}$/);
  await expect(page.getByRole('img', { name: '车辆' })).toBeInViewport();
  await lookOver(page);
  server.clock.advance(10);
  // A locator searches again at each use, so this one finds the line now and also proves later
  // that it has gone.
  const pickupTrail = page.locator('polyline[stroke="#AF5"]');
  await expect(pickupTrail).toHaveCount(1);

  server.clock.advance(5);
  await expect(car.title('司机已到达')).toBeVisible();
  await expect(car.button('免费取消')).toBeHidden();
  server.clock.advance(6);
  await expect(page.getByRole('link', { name: '一键报警' })).toBeVisible();
  await expect(pickupTrail).toHaveCount(0);
  // The app requests the details repeatedly. Polling the last request waits for one that contains
  // the user's position.
  await expect.poll(async () => (await car.sent('/order/detail')).at(-1)).toHaveProperty('passengerLatitude');

  server.clock.advance(27);
  await expect(car.text(/共[\d.]+元/)).toBeVisible();
  await lookOver(page);
  await car.payFare();
  await expect(car.text('很好')).toBeVisible();
  await car.button('2星').click();
  // One character more than the limit is typed. The counter stops at 40/40, and the request at the
  // end contains 40 characters, so the 41st is dropped.
  await page.getByLabel('评价内容').pressSequentially('慢'.repeat(41));
  await expect(page.locator('CFRating')).toHaveText('差');
  await expect(car.text('40/40')).toBeVisible();
  await lookOver(page);
  await leaveBy(car.button('发布'));
  await lookOver(page);
  await car.goHome();
  // The array has one element, so this also proves that the rating was sent only once.
  expect(await car.sent('/order/comment')).toMatchObject([{ score: 2, comment: '慢'.repeat(40) }]);
});

test('if the app misses a whole ride, the map no longer shows the car on its way to the user', async ({
  page,
  car,
  server,
}) => {
  await car.openLocated();
  await car.call();
  server.clock.advance(8);
  await expect(page.getByRole('img', { name: '车辆' })).toBeInViewport();
  // This single jump passes the arrival and the drive, so the page goes from an approaching car
  // straight to the fare.
  server.clock.advance(60);
  await expect(car.button('确认费用')).toBeVisible();
  await expect(page.getByRole('img', { name: '车辆' })).toHaveCount(0);
  // With `ratio: 1` a marker must be completely visible. One that is cut off at the edge of the
  // map fails.
  for (const name of ['起点', '终点']) await expect(page.getByRole('img', { name })).toBeInViewport({ ratio: 1 });
});

test("after the phone has slept, the page doesn't suggest cancelling before it knows whether a driver is coming", async ({
  page,
  car,
  control,
  server,
}) => {
  const state = `POST ${carService}/order/detail`;
  // The clock must be installed before the page opens, so that the app's timers run on it from the
  // start.
  await page.clock.install();
  await car.openLocated();
  await car.call();
  // While this answer is held, the server already has a driver after 8, but the app can't know it.
  await control.rules([{ match: state, hold: true }]);
  server.clock.advance(8);
  // 360,000 ms are 6 minutes, which gives the 06 in the waiting time below.
  await page.clock.fastForward(360_000);
  await expect(car.text(/正在呼叫车辆，已等待 06:\d\d分钟/)).toBeVisible();
  await expect(car.button('取消订单')).toBeVisible();
  expect(await car.text('您所在的地区周边暂无司机').count()).toBe(0);
  await control.release();
  // Once a driver has accepted, the waiting time counts from the acceptance, which is a little
  // later than the order. It can therefore still be just under six minutes.
  await expect(car.text(/司机正在赶来，已等待 0[56]:\d\d分钟/)).toBeVisible();
});

test('cancelling a ride costs a fee if the driver has been on the way for some minutes', async ({
  page,
  car,
  control,
}) => {
  await car.openLocated();
  await car.call();
  // Four minutes are more than the three in which cancelling is free, so the fee of 10% applies.
  // The same value gives the 04 in the waiting time below.
  await car.setRide({ status: 1, striveTime: minutesAgo(4) });
  await car.back();
  await expect(car.text('您有一个用车订单正在进行')).toBeVisible();
  // The message offers no way to stay out of the running ride.
  await expect(car.button('不进入')).toBeHidden();
  expect(await control.calls(`GET ${carService}/order/self/book`)).toHaveLength(1);
  await car.button('进入').click();

  await expect(car.text(/司机正在赶来，已等待 04:\d\d分钟/)).toBeVisible();
  await car.button('取消规则').click();
  await expect(car.text('2、司机接单后前三分钟内可免费取消订单;')).toBeVisible();
  await lookOver(page);
  await leaveBy(car.button('关闭'));

  // The rule is used up by the first cancellation. The second pass of the loop therefore reaches
  // the server and succeeds, which shows that a failed attempt can be repeated from the same
  // button.
  await control.rules([{ match: `POST ${carService}/order/cancel`, times: 1, reply: { status: 'FAIL' } }]);
  for (const fails of [true, false]) {
    await car.button('取消订单').click();
    await expect(car.text('取消订单将扣除预估价格的10%费用')).toBeVisible();
    if (fails) await lookOver(page);
    await leaveBy(car.button('确认'));
    if (fails) await expectToast(page, '订单取消失败');
  }
  await expect(car.text(/取消订单扣除费用共[\d.]+元已支付成功！/)).toBeVisible();
  await lookOver(page);
  await car.button('重新叫车').click();
  await expect(page.getByRole('img', { name: '我的位置' })).toBeVisible();
});

test('during a long wait, the app first suggests more providers and then cancelling', async ({
  page,
  car,
  control,
}) => {
  await car.openLocated();
  await car.call('易道');
  // Setting the time of the order replaces a real wait. After 3 minutes the app suggests more
  // providers, and after 6 minutes, set further below, it says that there are no drivers nearby.
  await car.setRide({ createTime: minutesAgo(3) });
  // Only the first request for estimates gets an empty list. The panel then offers to load them
  // again, and that second request gets a normal answer.
  await control.rules([{ match: `POST ${carService}/order/estimate-list`, times: 1, reply: [] }]);
  await car.resume();
  // The panel appears late and makes the map smaller. Both markers must stay visible.
  await expect(car.button('同时呼叫')).toBeVisible();
  for (const name of ['起点', '终点']) await expect(page.getByRole('img', { name })).toBeInViewport({ ratio: 1 });
  await car.button('同时呼叫').click();
  await car.answer('确认');
  await car.button('获取失败重新获取').click();
  // The number of ticked providers must equal the 3 in the label of the next button.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(3);
  await car.button('立即叫车 (3)').click();
  await expect(car.title('等待接单')).toBeVisible();

  await car.setRide({ createTime: minutesAgo(6) });
  await car.resume();
  await expect(car.text('您所在的地区周边暂无司机')).toBeVisible();
  await car.button('取消订单').click();
  await expect(car.alert()).toContainText(/从.+号-北京南站,您是否确认取消订单？/);
  await car.answer('确认');
  await expect(car.text('您可以重新叫车')).toBeVisible();
});

test('if no driver accepts, the ride ends and the form opens again', async ({ page, car, server }) => {
  await car.openLocated();
  // A ride with 易道 stays without a driver here, while the default call in other tests has one
  // after 8.
  await car.call('易道');
  server.clock.advance(360);
  await expect(car.alert()).toContainText('附近无司机接单');
  await car.answer('确认');
  await expect(car.button('请输入终点')).toBeVisible();
  // The page of the ride must be gone from the document, not just hidden behind the form.
  await expect(page.locator('call-car')).toHaveCount(0);
});

test("the user can't leave while a ride is being cancelled, and going back then leads to the form", async ({
  page,
  car,
  control,
}) => {
  const cancel = `POST ${carService}/order/cancel`;
  await car.openLocated();
  await car.call();
  await control.rules([{ match: cancel, hold: true }]);
  await car.button('取消订单').click();
  await car.answer('确认');
  // Going back is only a useful test once the cancellation is under way, so this waits until the
  // request was sent.
  await expect.poll(() => control.calls(cancel)).toHaveLength(1);
  await page.goBack();
  // The user stays on the page of the ride while the answer is pending.
  await expect(car.title('等待接单')).toBeVisible();
  await control.release();
  await expect(car.text('您可以重新叫车')).toBeVisible();

  await car.back();
  await expect(car.button('请输入终点')).toBeVisible();
  await expect(car.title('等待接单')).toHaveCount(0);
});

test("after the user has left the page, the confirmation for cancelling a ride doesn't appear", async ({
  page,
  car,
}) => {
  // The `!` is needed because TypeScript can't see that a promise runs its function at once, so
  // `answer` is set before anyone calls it.
  let answer!: () => void;
  const isLeft = new Promise<void>((resolve) => (answer = resolve));
  // The request for the confirmation waits here until the test calls `answer`, which happens after
  // the user has left.
  await page.route(/cancel\/confirm/, (route) => isLeft.then(() => route.continue()));
  await car.openLocated();
  await car.call();
  await car.button('取消订单').click();
  await car.back();
  // The wait must start before `answer()`, or a quick response could be missed. `finished()` then
  // waits for the whole body, so the app has had its chance to show the dialog.
  const asked = page.waitForResponse(/cancel\/confirm/);
  answer();
  await (await asked).finished();
  await car.button('进入').click();
  await expect(car.title('等待接单')).toBeVisible();
  await expect(car.alert()).toHaveCount(0);
});

test("a refused order shows the reason, and contains the travel policy even if that can't be loaded again", async ({
  page,
  car,
  control,
}) => {
  await car.openLocated();
  // This route starts after the form has opened, so only later requests for the policy fail. The
  // `ruleId` and the limit of 200 in the order must come from what was loaded before.
  await page.route(/ridePolicy/, (route) => route.fulfill({ json: { code: -1, msg: '系统繁忙' } }));
  await control.rules([{ match: `POST ${carService}/order/create`, error: { code: -1, msg: '不可用车' } }]);
  await car.order();
  await expectToast(page, '不可用车');
  expect(await car.sent('/order/create')).toMatchObject([{ ruleId: expect.stringMatching(/./), limitedPrice: 200 }]);
});

test('each refused step of a ride shows a reason in Chinese, and can be repeated', async ({
  page,
  car,
  control,
  server,
}) => {
  // Refuses a step twice. An English message is replaced by the app's own text, so 'Ride is
  // locked' shows `failure`, while a Chinese message is shown unchanged. Each rule works once, so
  // the step succeeds when it is tapped again after this function.
  const refuse = async (step: string, path: string, failure: string) => {
    for (const [message, text] of [
      ['Ride is locked', failure],
      ['订单处理中', '订单处理中'],
    ]) {
      await control.rules([{ match: `POST ${carService}${path}`, times: 1, reply: { status: 'FAIL', message } }]);
      await car.button(step).click();
      await expectToast(page, text);
    }
  };
  await car.openLocated();
  await car.choose('请输入终点', '北京南站');
  await page.getByRole('checkbox', { name: '滴滴' }).click();
  await refuse('立即叫车 (1)', '/order/create', '叫车失败，请重新操作');
  await car.button('立即叫车 (1)').click();
  await expect(car.title('等待接单')).toBeVisible();
  server.clock.advance(60);
  await refuse('确认费用', '/order/pay', '支付失败,请重新操作');
  await car.payFare();
  await refuse('发布', '/order/comment', '评价失败，请重新操作');
  await car.appraise();

  // The rating has stars, but no text.
  await car.enter('用车订单');
  await leaveBy(car.button(/滴滴普通快车 已完成/).first());
  await expect(car.text('很好')).toBeVisible();
  // A quotation mark would introduce the text of the rating. Without a text, not even an empty
  // quotation may appear.
  await expect(car.text('“')).toHaveCount(0);
});

test('a car without payment in advance is called and cancelled', async ({ car, control }) => {
  const pay = 'POST /chengfan-pay/trade/pay';
  // The first payment fails, which leaves an order that the test can turn into a ride without
  // payment.
  await control.rules([{ match: pay, times: 1, status: 503 }]);
  await car.openLocated();
  await car.order();
  await car.answer('确定');
  // The ride gets status 0 on the server and is then the answer to the next order. The app must go
  // straight to waiting for a driver, without a payment.
  const ride = await car.setRide({ status: 0 });
  await control.rules([{ match: `POST ${carService}/order/create`, reply: ride }]);
  await car.button('立即叫车 (1)').click();
  // The last digit can't be 0, so the counter must really be running and not just be shown.
  await expect(car.text(/正在呼叫车辆，已等待 00:0[1-9]分钟/)).toBeVisible();
  await car.button('取消订单').click();
  await car.answer('确认');
  await expect(car.text('您可以重新叫车')).toBeVisible();
  const { id, deviceUuid, deviceIp } = ride;
  // `toEqual` allows no other properties, so the request contains just these three.
  expect(await car.sent('/order/cancel')).toEqual([{ id, deviceUuid, deviceIp }]);
  // The only payment is the one that failed above. The second order added none.
  expect(await control.calls(pay)).toHaveLength(1);
});

test("an order without an answer leads to the list of rides, and can't be sent again by going back", async ({
  page,
  car,
  control,
}) => {
  await page.clock.install();
  await car.openLocated();
  await control.rules([{ match: `POST ${carService}/order/create`, drop: true }]);
  await car.order();
  // The time limit of the request only runs once it was sent, so the clock may not jump earlier.
  await expect.poll(() => car.sent('/order/create')).toHaveLength(1);
  await page.clock.fastForward(20_000);
  await car.answer('查看用车订单');
  await expect(car.button('全部')).toBeVisible();
  await car.back();
  await expect(car.button('请输入终点')).toBeVisible();
});

test("an order without an answer isn't sent again even if the list of rides can't be loaded", async ({
  page,
  car,
  control,
  faults,
}) => {
  await page.clock.install();
  // The page with the list of rides can't be loaded, so the button in the alert can't lead there
  // and the app has to show the form.
  await loseFile(page, '我预订的用车', 'fails');
  await car.openLocated();
  await control.rules([{ match: `POST ${carService}/order/create`, drop: 'answer' }]);
  await car.order();
  await expect.poll(() => car.sent('/order/create')).toHaveLength(1);
  await page.clock.fastForward(20_000);
  await car.answer('查看用车订单');
  await expect(car.button('请输入终点')).toBeVisible();
  // `splice(0)` also empties the list, so the expected error doesn't remain among the faults.
  expect(faults.splice(0).join()).toContain('dynamically imported module');
});

// Both tests run the same steps and differ only in whether the list opens before or after the late
// answer.
for (const moment of ['was told about the missing answer', 'has opened the list of rides'] as const) {
  test(`if the answer to an order arrives after the user ${moment}, the ride is only paid from the list of rides`, async ({
    page,
    car,
    control,
  }) => {
    const payments = () => control.calls('POST /chengfan-pay/trade/pay');
    // Waiting for a finished ride makes sure that the list has loaded before the test goes on.
    const looks = async () => {
      await car.answer('查看用车订单');
      await expect(car.button(/已完成/).first()).toBeVisible();
    };
    const ride = car.button(/滴滴普通快车 账户确认中/);
    await page.clock.install();
    await car.openLocated();
    // The server only creates the ride when the test releases the request.
    await control.rules([{ match: `POST ${carService}/order/create`, hold: true }]);
    await car.order();
    await expect.poll(() => car.sent('/order/create')).toHaveLength(1);
    await page.clock.fastForward(20_000);
    await expect(car.alert()).toContainText('还没有收到结果');
    if (moment === 'has opened the list of rides') await looks();
    const late = page.waitForResponse(/order\/create$/);
    await control.release();
    await (await late).finished();
    if (moment !== 'has opened the list of rides') await looks();

    await leaveBy(ride);
    await expect(car.button('支付并叫车')).toBeVisible();
    await expect(car.alert()).toHaveCount(0);
    // The late answer must not start a payment by itself. The user's tap below makes the only one.
    expect(await payments()).toHaveLength(0);
    await car.button('支付并叫车').click();
    await expect(page.getByRole('heading', { name: '等待接单' })).toBeVisible();
    await car.back();
    await expect(car.button(/滴滴普通快车 等待接单/)).toHaveCount(1);
    await expect(ride).toHaveCount(0);
    expect(await payments()).toHaveLength(1);
  });
}

test("a late error of a payment isn't shown after the ride was paid again", async ({ page, car, control }) => {
  const pay = 'POST /chengfan-pay/trade/pay';
  await page.clock.install();
  await car.openLocated();
  // The rule holds the first payment only, and its answer will be a failure. The second payment
  // passes and succeeds while the first is still pending.
  await control.rules([{ match: pay, times: 1, hold: true, reply: { tradeStatus: 'FAIL', tradeMsg: '订单已关闭' } }]);
  await car.order();
  await expect.poll(() => control.calls(pay)).toHaveLength(1);
  await page.clock.fastForward(20_000);
  await car.answer('查看用车订单');
  await leaveBy(car.button(/滴滴普通快车 账户确认中/));
  await car.button('支付并叫车').click();
  await expect(page.getByRole('heading', { name: '等待接单' })).toBeVisible();

  // The second payment was answered before this line, so the response awaited here is the late
  // failure of the first.
  const late = page.waitForResponse(/trade\/pay$/);
  await control.release();
  await (await late).finished();
  await car.back();
  await expect(car.button(/滴滴普通快车 等待接单/)).toHaveCount(1);
  // `count()` checks at once. A check that waits would also pass after the toast has disappeared.
  expect(await page.getByText('订单已关闭').count()).toBe(0);
});

test('a fare is only paid once, even if the user goes back', async ({ page, car, control, server }) => {
  const pay = `POST ${carService}/order/pay`;
  await car.openLocated();
  await car.call();
  server.clock.advance(60);
  await control.rules([{ match: pay, hold: true }]);
  await car.button('确认费用').click();
  await expect.poll(() => control.calls(pay)).toHaveLength(1);
  // Going back while the payment is pending must not bring back the button, because a second tap
  // would pay again.
  await page.goBack();
  await control.release();
  await expect(car.title('支付成功')).toBeVisible();
  await car.back();
  await expect(car.button('请输入终点')).toBeVisible();
  await expect(car.button('确认费用')).toHaveCount(0);
});
