/*
 * Browser tests that open a trip, follow 我的订单 to its orders and check that the list and the order
 * pages keep up with changes. Except in the last test, order records are prepared or changed
 * behind the page's back, by posting an order number with a new status or trip to the server's
 * control address. Where such a post comes before the trip is opened, the change is already there
 * at the first load; where it comes later, the page has to notice it. The last test cancels a room
 * through the page itself and then goes back step by step.
 */
import { orderSamples } from '../../local-server/samples/orders/orders';
import { people } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { applicant } from '../approval/screen';
import { status } from '../booking/screen';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { answer, back, button, cards, expectToast, heading, leaveBy, openTab, shown, shownText } from '../screen';
import { openTrip, trips } from '../trip-detail/screen';

test('an order opens again after the user has gone back, and a failed order leads to the trip', async ({
  page,
  signIn,
  server,
}) => {
  // Takes the first sample order of the trip that has no hotel. If the samples had none,
  // destructuring would throw here, before the page is used.
  const { id } = orderSamples.records().find(({ tripId, hotel }) => tripId === trips.booked && !hotel)!;
  await page.request.post(`${server.url}_control/order`, { data: { orderNo: id, status: 21 } });
  await openTrip(page, signIn, trips.booked);
  await leaveBy(button(page, '我的订单'));
  const failed = page.locator('app-tp-order-item').filter({ hasText: '出票失败' });
  // The item must show, in this order, a route with a hyphen, the state, a date such as 03-05 and
  // the actual price.
  await expect(failed).toHaveText(/\S+-\S+\s*出票失败\s*\d\d-\d\d\s*实际：\s*¥\d+/);

  await leaveBy(failed);
  await expect(heading(page, '火车票订单详情')).toBeVisible();
  await back(page);
  // The same item is opened a second time, because going back must leave it usable.
  await leaveBy(failed);
  await button(page, '重新预订').click();
  await expect(button(page, '我的订单')).toBeVisible();
});

test('a ticket that was refunded elsewhere is no longer shown as issued when the user returns to the app', async ({
  page,
  signIn,
  server,
}) => {
  const { id } = orderSamples.records().find(({ tripId, hotel }) => tripId === trips.booked && !hotel)!;
  await openTrip(page, signIn, trips.booked);
  await leaveBy(button(page, '我的订单'));
  const issued = page.locator('app-tp-order-item').filter({ hasText: '出票成功' });
  // Waiting for both issued tickets makes sure that the list was loaded before the order changes
  // on the server.
  await expect(issued).toHaveCount(2);
  await page.request.post(`${server.url}_control/order`, { data: { orderNo: id, status: 9 } });
  // Stands in for the return to the app. The test neither navigates nor reloads, so the page
  // itself has to fetch the new state.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(issued).toHaveCount(1);
});

test('in a booking for three, each traveller has an order, one payment covers all, and travellers can only cancel their own', async ({
  page,
  signIn,
  server,
}) => {
  const [stay, unpaid, flight] = ['8030000004', '8030000001', '8010000005'];
  // Gives six order numbers, a stay and a flight for each traveller: 8030000004, 8010000005,
  // 8030000004-2, 8010000005-2 and so on.
  const travellers = ['', '-2', '-3'].flatMap((end) => [stay + end, flight + end]);
  for (const orderNo of [...travellers, unpaid, `${unpaid}-2`]) {
    await page.request.post(`${server.url}_control/order`, { data: { orderNo, tripId: trips.forThree } });
  }
  // Signs in with the given number and goes straight to the orders of the shared trip, so that two
  // travellers can be compared on the same data.
  const open = async (mobile: string) => {
    await signIn(mobile);
    await page.goto(`./#/trip/trip-list-detail/${trips.forThree}/1`);
    // The button only works after the trip is loaded.
    await expect(page.locator('tp-detail-item').first()).toBeVisible();
    await leaveBy(button(page, '我的订单'));
  };
  const order = (city: string) => page.locator('app-tp-order-item').filter({ hasText: city });

  await open(applicant);
  const names = ['林晓舟', '李娜娜', '张伟'];
  for (const [city, action] of [
    ['成都', '退订'],
    ['西安', '退票'],
  ]) {
    // The pattern accepts any button with a name, so the list of names also proves that there are
    // exactly three, in this order.
    await expect(button(order(city), /./)).toHaveText(names);
    await leaveBy(button(order(city), /^张伟/));
    await expect(shownText(page, '张伟')).toBeVisible();
    // The applicant may cancel the order of 张伟. Further down, 张伟 himself gets no such button on
    // the order of 李娜娜.
    await expect(button(page, action)).toBeVisible();
    await back(page);
  }
  await lookOver(page);

  await expect(order('北京')).toContainText('待支付');
  await leaveBy(button(order('北京'), /^李娜娜/));
  await expect(status(page)).toContainText(/待支付\s*应付金额：\s*¥\d+/);
  // Reads the price of one order from the page. Whitespace is removed first, since it may stand
  // between the sign and the digits: "¥ 553" becomes "¥553" and gives 553.
  const each = Number(
    /¥(\d+)/.exec(
      await status(page)
        .innerText()
        .then((text) => text.replace(/\s/g, '')),
    )![1],
  );
  await expect(button(page, /^去支付/)).toHaveText(/^去支付2人订单\(\d\d:\d\d\)$/);
  await lookOver(page);
  await leaveBy(button(page, /^去支付/));
  // The payment must cover two orders of the same price, so 553 becomes 1106 or 1106.00. No digit
  // may precede the amount, or 11106 would pass too.
  await expect(shownText(page, new RegExp(`^\\D*${each * 2}(\\.00)?$`))).toBeVisible();

  await open(people.find(({ name }) => name === '张伟')!.mobile);
  // The number is how many cancel buttons 张伟 should see on the order of that traveller.
  for (const [name, count] of [
    [/^李娜娜/, 0],
    [/^张伟/, 1],
  ] as const) {
    await leaveBy(button(order('成都'), name));
    // The state is awaited first. Otherwise a count of 0 would also be met by a page that has not
    // loaded yet.
    await expect(status(page)).toContainText('已确认');
    await expect(button(page, '退订')).toHaveCount(count);
    await back(page);
    await leaveBy(button(order('西安'), name));
    await expect(status(page)).toContainText('出票成功');
    await expect(button(page, '退票')).toHaveCount(count);
    await back(page);
  }
});

test('from a trip, the user can accept a new price of an order and pay for a change of trains', async ({
  page,
  signIn,
  server,
  control,
}) => {
  // Server time now moves only when the test advances it, so the order confirmed below stays in
  // 出票中 until then.
  server.clock.stop();
  for (const orderNo of ['8010000002', '8020000017', '8020000017C']) {
    await page.request.post(`${server.url}_control/order`, { data: { orderNo, tripId: trips.forThree } });
  }
  await openTrip(page, signIn, trips.forThree);
  await leaveBy(button(page, '我的订单'));
  const order = (state: string) => page.locator('app-tp-order-item').filter({ hasText: state });

  await leaveBy(order('待改签'));
  await expect(status(page)).toContainText(/待改签\s*应付金额：/);
  await expect(button(page, /^去支付/)).toHaveText(/^去支付\(\d\d:\d\d\)$/);
  await lookOver(page);
  await back(page);

  await leaveBy(order('价格变动'));
  await expect(status(page)).toContainText('价格变动');
  await lookOver(page);
  // Only the first confirmation fails. The second one reaches the server.
  await control.rules([{ match: 'POST /chengfan-tmc/flight/order/confirm', times: 1, reply: { status: 'FAIL' } }]);
  // The first round fails and must leave the state and the button for the new price in place,
  // because the second round uses them again.
  for (const outcome of ['价格变动', '出票中']) {
    await button(page, '查看新票价').click();
    await leaveBy(button(page, '确认出票'));
    if (outcome === '价格变动') await expectToast(page, '操作失败，请重试');
    await expect(status(page)).toContainText(outcome);
  }
  await expect(button(page, '查看新票价')).toHaveCount(0);
  await back(page);
  await expect(order('价格变动')).toHaveCount(0);
  await expect(order('出票中')).toHaveCount(2);
  // One ticket is issued now. The other order still waits for its supplier.
  server.clock.advance(5);
  await expect(order('出票中')).toHaveCount(1);
});

test('a cancelled room is not shown as booked when the user goes back, even on a slow connection', async ({
  page,
  signIn,
  server,
}) => {
  await signIn(applicant);
  await page.goto('./');
  await openTab(page, '行程');
  const { hotel } = orderSamples.records().find((order) => order.tripId === trips.booked && order.hotel)!;
  const room = cards(page).filter({ hasText: hotel!.hotelName });
  const trip = shown(page, 'section').filter({ has: room });
  // Keeps the element itself and not a locator. The locator of the trip depends on the card of the
  // room, so it would find nothing once that card is gone.
  const orders = (await trip.locator('trip-order').elementHandle())!;
  const height = () => orders.evaluate(({ clientHeight }) => clientHeight);
  const before = await height();
  await leaveBy(trip.getByRole('button').first());
  // The s flag lets the pattern run across line breaks between the two words.
  const booked = shown(page, 'tp-detail-item').filter({ hasText: /入住.*已预订/s });
  await expect(booked).toHaveCount(1);
  await leaveBy(button(page, '我的订单'));
  await leaveBy(shown(page, 'app-tp-order-item').filter({ hasText: '已确认' }));
  await button(page, '退订').click();
  await answer(page, '确认退订');
  await expect(heading(page, '酒店订单已提交')).toBeVisible();
  await pressBrowserBack(page);
  await expect(status(page)).toContainText('退订中');
  // The cancellation is still in progress when the page shows it. Advancing the clock lets the
  // server complete it.
  server.clock.advance(5);

  // The handler neither answers nor continues the request, so the trip's orders never arrive. What
  // follows must be right without that answer.
  await page.route('**/order/trip/*', () => {});
  await back(page);
  await back(page);
  await expect(heading(page, '行程详情')).toBeVisible();
  // The trip page may not fall back to the booking it showed before the cancellation.
  await expect(booked).toHaveCount(0);
  await back(page);
  await expect(room).toHaveCount(0);
  // The area keeps its height although the room's card has disappeared from it.
  expect(await height(), 'the cards below stay in place').toBe(before);
});
