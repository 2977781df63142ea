/*
 * Follows a hotel booking from the list or the map through the hotel page and the form to the
 * order. Some tests use the sample hotels; others replace the reply for one hotel, so that prices,
 * room counts and photos are known exactly. Rules must be set before the step that makes the
 * request. Besides the screen, the tests count the requests, which shows that double taps, closed
 * dialogs and failed changes don't send more than they should.
 */
import { type Page } from '@playwright/test';
import { type Control, type SignIn, expect, test } from '../app';
import { dismissAlert } from '../booking/screen';
import { explainExcess } from '../flight/flights';
import { lookOver } from '../look-over';
import { answer, back, button, cards, doubleTap, expectToast, heading, leaveBy, modal, openTab } from '../screen';
import { openLine } from '../workshop/line';
import {
  checkOutLater,
  createRequest,
  detailRequest,
  fillIn,
  listRequest,
  lost,
  openList,
  pricesIn,
  rates,
  rooms,
  rows,
  sent,
  sortBy,
  unfold,
} from './hotels';

/**
 * The button on the hotel page with the dates of the stay. Its pattern takes one digit, so it
 * finds stays of up to nine nights.
 */
const stay = (page: Page) => button(page, /^入住.*共\d晚/);

/**
 * Builds one rate for two nights. The first night costs 1 more than the second, so `rate(500)` has
 * nights of 501 and 500. Fields in `more` replace the defaults, even with `undefined`, which lets
 * a test leave a field empty.
 */
const rate = (value: number, more = {}) => ({
  ...{ roomProductName: `报价${value}`, available: true, allowsReturn: true, roomCount: 5, ...more },
  dailayHotelRoomInfo: [
    { dailayDate: '2031-03-05', dailayCurrencyWithTax: { value: value + 1 }, breakfastCount: 2 },
    { dailayDate: '2031-03-06', dailayCurrencyWithTax: { value }, breakfastCount: 0 },
  ],
});

/** The hotel has rooms with these rates, and no other data. */
async function openWith(page: Page, signIn: SignIn, control: Control, ...items: object[][]): Promise<void> {
  // Each list of rates becomes one room type, numbered from 1 in the order of the arguments. An
  // empty list gives a room type without rates.
  const hotelRooms = items.map((items, at) => ({ roomName: `房型${at + 1}`, items }));
  await control.rules([{ match: detailRequest, reply: { hotelName: '客栈', checkInDate: '2031-03-05', hotelRooms } }]);
  await openList(page, signIn);
  await leaveBy(rows(page).first());
  await expect(heading(page, '客栈')).toBeVisible();
}

test('a room from the map is booked once despite double taps, paid, and listed in the orders', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn);
  // Prices rise at weekends. A cheap hotel still fits the budget.
  const prices = await pricesIn(rows(page));
  // The position is used again for the marker on the map, so the markers must have the same order
  // as the rows.
  const at = prices.findIndex((price) => price < 400);
  await leaveBy(button(page, '地图'));
  const marker = page.locator('app-map [style*="hotel-mark"]').nth(at);
  const name = (await marker.getAttribute('title'))!;
  // A normal click first waits until the element can be reached by the mouse, and markers on a map
  // may overlap. The event goes straight to the element.
  await marker.dispatchEvent('click');
  await doubleTap(button(page, /起\/人$/));
  await expect(heading(page, name)).toBeVisible();
  await expect(rooms(page).first()).toContainText(`￥${prices[at]}起`);
  await expect(page.getByRole('link', { name: '致电酒店' })).toHaveAttribute('href', /^tel:400-/);
  await unfold(page);
  await lookOver(page);
  await button(rates(page).first(), /详情/).click();
  await expect(modal(page)).toContainText(/限时取消.*18:00 前可免费取消修改，.*首日房费RMB\d+。.*立即确认/);
  await lookOver(page);
  await leaveBy(button(page, '立即预订'));
  await expect(button(page, '房型详情')).toBeVisible();

  await expect(page.locator('hotel-submit')).toContainText(/共2晚\s*大床 无早.*1间\s*房量充足.*房间1\s*林晓舟/);
  await lookOver(page);
  await button(page, '房型详情').click();
  await expect(modal(page)).toContainText(/可住\s*2人\s*床型\s*大床\s*窗户\s*有窗\s*早餐\s*无早/);
  await lookOver(page);
  await leaveBy(button(page, '关闭'));
  await button(page, '提交').click();
  await expectToast(page, '请确认联系人邮箱');
  await page.getByLabel('邮箱').fill('lin@example.com');
  // The total is read before the order is sent. The list of orders must show the same amount at
  // the end.
  const [total] = await pricesIn(page.locator('price-footer'));
  await doubleTap(button(page, '提交'));

  await page.getByRole('radio', { name: '差旅授信' }).click();
  // Two taps on the hotel and two on the submit button must lead to one request each, or the user
  // could book the room twice.
  expect(await control.calls(detailRequest)).toHaveLength(1);
  expect((await control.calls(createRequest)).map(({ body }) => body)).toMatchObject([
    { tripDetailId: expect.stringMatching(/./), orderOptions: { costCenterId: expect.stringMatching(/./) } },
  ]);
  await button(page, '确认支付').click();
  await button(page, '查看订单').click();
  await expect(cards(page).filter({ hasText: name }).first()).toContainText(/(确认中|已确认).*林晓舟/);
  expect(await pricesIn(cards(page).filter({ hasText: name }).first())).toEqual([total]);
});

test('a room above the budget needs a reason, and a refused order can be sent again', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn);
  // Sorting by stars brings the expensive hotels into the list, where one above the budget can be
  // chosen.
  await sortBy(page, '星级');
  await leaveBy(rows(page).filter({ hasText: '豪华型' }).first());
  await fillIn(page);
  await button(page, '提交').click();
  // The first answer gives up the booking but keeps the form, so it can be submitted again. The
  // second answer goes on to the question for the reason.
  await leaveBy(button(page, '不订此票'));
  await button(page, '提交').click();
  await leaveBy(button(page, '继续提交'));
  // Set only now, because the order isn't sent until the reason is confirmed.
  await control.rules([{ match: createRequest, error: { code: 1, msg: '酒店已满' } }]);
  await page.getByRole('radio').first().click();
  await button(page, '确认').click();
  await dismissAlert(page, '酒店已满');
  expect(await sent(control, createRequest)).toMatchObject({
    overSpendsType: 'ID',
    overSpendsDesc: expect.stringMatching(/./),
  });
  // An empty list removes the refusal, so the next order reaches the server's usual answer. The
  // user has to give the reason again.
  await control.rules([]);
  await button(page, '提交').click();
  await explainExcess(page);
  await expect(button(page, '确认支付')).toBeVisible();
  // The refused order and the accepted one make two. The submission that the user gave up sent
  // nothing.
  expect(await control.calls(createRequest)).toHaveLength(2);
});

test('the hotel page shows the dates of the displayed rooms, even if a change of the dates fails', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn);
  // An empty reply means that there is no such hotel, so the user goes back. A lost reply, further
  // down, offers a button to load the page again instead.
  await control.rules([{ match: detailRequest, body: null }]);
  await leaveBy(rows(page).first());
  await expect(page.getByText('没有找到该酒店')).toBeVisible();
  await back(page);
  await control.rules([{ match: detailRequest, ...lost }]);
  await leaveBy(rows(page).first());
  await button(page, '重新加载').click();
  await expect(rooms(page).first()).toBeVisible();

  await stay(page).click();
  await leaveBy(button(page, '确认'));
  await stay(page).click();
  await expect(button(page, '确认')).toBeVisible();
  // A tap beside the dialog closes it without a choice, so the dates stay as they are.
  await page.locator('hotel-photos').click();
  await expect(modal(page)).toHaveCount(0);
  expect(await control.calls(detailRequest)).toHaveLength(4);

  await control.rules([{ match: detailRequest, ...lost }]);
  await stay(page).click();
  await checkOutLater(page);
  await expectToast(page, '日期修改失败，请重试');
  // The rooms on the page are still those of the old dates. Showing the new dates above them would
  // give the user wrong prices.
  await expect(stay(page)).toContainText('共2晚');

  await expect(page.locator('.page-cover')).toHaveCount(0);
  // The held answer keeps the cover on the page long enough to be seen. It must be gone before
  // this, or the check would find the one of the failed change.
  await control.rules([{ match: detailRequest, hold: true }]);
  await stay(page).click();
  await checkOutLater(page);
  await expect(page.locator('.page-cover')).toBeVisible();
  await control.release();
  await expect(page.locator('.page-cover')).toHaveCount(0);
  // `checkOutLater` moves the departure by three days here, from two nights to five.
  await expect(stay(page)).toContainText('共5晚');
  // The count was four before the failed change, so this change and the successful one made three
  // requests together.
  expect(await control.calls(detailRequest)).toHaveLength(7);
  await fillIn(page);
  await expect(page.locator('hotel-info')).toContainText('共5晚');
  // The first step leads from the form to the hotel page, the second from there to the list.
  await back(page);
  await back(page);
  await expect(rows(page).first()).toBeVisible();
});

test('days that the user changes on the page of a hotel also apply to the map, the list and the next hotel', async ({
  page,
  signIn,
  control,
}) => {
  // Gives the last day of every search so far, in the order of the searches. The number of entries
  // therefore also shows when a new search was made.
  const searchedUntil = async () =>
    (await control.calls(listRequest)).map(
      ({ body }) => (body as { conditions: { toDate: string } }).conditions.toDate,
    );
  await openList(page, signIn);
  await leaveBy(button(page, '地图'));
  const openFromMap = async (at: number) => {
    await page.locator('app-map [style*="hotel-mark"]').nth(at).dispatchEvent('click');
    await leaveBy(button(page, /起\/人$/));
  };
  await openFromMap(0);
  await expect(stay(page)).toContainText('共2晚');
  await stay(page).click();
  await checkOutLater(page);
  await expect(stay(page)).toContainText('共5晚');
  // The new dates apply to the hotel page first. No search is made while the user is still on it.
  const [planned, ...others] = await searchedUntil();
  expect(others).toEqual([]);

  await back(page);
  // The search is repeated when the user returns to the map. The next marker is tapped only after
  // it has finished, because the map still belongs to the old dates until then.
  await expect.poll(searchedUntil).toHaveLength(2);
  await expect(page.getByText('加载中...')).toHaveCount(0);
  await openFromMap(1);
  await expect(stay(page)).toContainText('共5晚');
  const { toDate } = await sent<{ toDate: string }>(control, detailRequest);
  await back(page);
  await back(page);
  await expect(rows(page).first()).toBeVisible();
  // The first search has the planned day, and the ones on the map and in the list have the changed
  // day. The list is searched only when the user comes back to it.
  expect(await searchedUntil()).toEqual([planned, toDate, toDate]);
  await leaveBy(rows(page).first());
  await expect(stay(page)).toContainText('共5晚');
});

test('only the visible photo of a hotel and its neighbours are loaded', async ({ page, signIn, control }) => {
  // The pictures are the same, but the number in the address tells their requests apart.
  const images = Array.from({ length: 9 }, (_, at) => ({ url: `/hotels/pictures/tower/0?photo=${at}` }));
  await control.rules([{ match: detailRequest, reply: { hotelName: '客栈', images, hotelRooms: [] } }]);
  const loaded = new Set<string>();
  page.on('request', (request) => {
    const photo = new URL(request.url()).searchParams.get('photo');
    if (photo) loaded.add(photo);
  });
  await openList(page, signIn);
  await leaveBy(rows(page).first());
  const photos = page.locator('hotel-photos');
  // The first photo is visible. Its neighbours are the second one and, because the row is closed
  // to a ring, the last one of nine.
  await expect.poll(() => [...loaded].sort()).toEqual(['0', '1', '8']);

  // The mouse is dragged to the right, from 10% to 90% of the width, which brings in the previous
  // photo. The moves in between make it a swipe and not a jump.
  const { x, y, width, height } = (await photos.boundingBox())!;
  // The first photo is followed by the last one.
  for (const at of [8, 7]) {
    await page.mouse.move(x + width * 0.1, y + height / 2);
    await page.mouse.down();
    await page.mouse.move(x + width * 0.9, y + height / 2, { steps: 4 });
    await page.mouse.up();
    // The photo must be almost completely in view before the next drag begins.
    await expect(photos.locator('img').nth(at)).toBeInViewport({ ratio: 0.9 });
  }
  // From photo 7 the neighbours are 6 and 8, so only 6 is new. The photos 2 to 5 were never
  // visible or next to a visible one, and must not be loaded.
  await expect.poll(() => [...loaded].sort()).toEqual(['0', '1', '6', '7', '8']);
});

test('a room shows five rates until the user asks for more, each with its own conditions', async ({
  page,
  signIn,
  control,
}) => {
  const plain = [100, 101, 102, 103, 104].map((value) => rate(value));
  // A room count of 0 means that the rate is full, whether it arrives as text or as a number. The
  // missing fields of the second rate must count as "not bookable" and "not refundable".
  const marked = [
    rate(500, { roomCount: '0' }),
    rate(400, { available: undefined, allowsReturn: undefined, roomCount: 0 }),
  ];
  // The four room types have 7, 0, 6 and 5 rates. The second one has nothing to offer, so it must
  // not appear.
  await openWith(page, signIn, control, [...marked, ...plain], [], [rate(99), ...plain], plain);
  await expect(rooms(page)).toHaveText([/房型1.*￥500起/, /房型3/, /房型4/]);
  for (const at of [0, 1, 2]) await unfold(page, at);
  await expect(rates(page).nth(0)).toHaveText(/2份\s*详情\s*￥500\s*明细\s*订\s*在线付\s*满房/);
  await expect(rates(page).nth(1)).toHaveText(/不可取消\s*￥400\s*明细\s*不可订\s*到店付\s*满房/);
  // Only the lists with 7 and 6 rates are longer than five. The list with exactly five needs no
  // button.
  await expect(button(page, /^查看更多报价/)).toHaveCount(2);
  await lookOver(page);

  await button(page, /^查看更多报价/)
    .first()
    .click();
  // After one tap, the items add up to all the rates of the three displayed room types.
  await expect(rooms(page).getByRole('listitem')).toHaveCount(7 + 6 + 5);
  await unfold(page, 2);
  await expect(rooms(page).getByRole('listitem')).toHaveCount(5 + 5);

  await button(rates(page).nth(1), /详情/).click();
  // The details of a rate that can't be booked may be read, but the button for the booking is
  // disabled.
  await expect(button(page, '不可预订')).toBeDisabled();
  await button(page, '关闭').click({ position: { x: 20, y: 20 } });
  await expect(modal(page)).toHaveCount(0);
  await button(rates(page).first(), /明细/).click();
  // The first night costs 1 more than the rate, as set by the helper above.
  await expect(modal(page)).toContainText(/03月05日\s*¥501.*03月06日\s*¥500/);
});

test('if there are too few rooms, the user can keep the form or return to the hotel', async ({
  page,
  signIn,
  control,
}) => {
  // The nights cost 300.5 and 299.5, so the footer must show 600. Rounding each night first could
  // give another total.
  await openWith(page, signIn, control, [rate(299.5, { roomCount: 0, allowsReturn: false })]);
  await fillIn(page);
  await expect(page.getByText('订单提交后暂不能取消，未入住房费无法退还。')).toBeVisible();
  await expect(page.locator('price-footer')).toContainText('¥600');
  // The order of the answers matters. The first one keeps the form, so it can be submitted again,
  // and the second one leaves it.
  for (const choice of ['取消', '重新预订']) {
    await button(page, '提交').click();
    await expect(page.getByRole('alertdialog', { name: '剩余房间数量不足' })).toBeVisible();
    await answer(page, choice);
  }
  await expect(page.locator('hotel-submit')).toBeHidden();
  // The app already knows that there are too few rooms, so it must not send an order at all.
  expect(await control.calls(createRequest)).toEqual([]);
});

test('if the last room is taken during the booking, the form and the hotel page show it', async ({
  page,
  signIn,
  control,
}) => {
  await openWith(page, signIn, control, [rate(299.5)]);
  // Keeps the days for which the displayed rooms were loaded, for the comparison at the end.
  const shownDays = await sent(control, detailRequest);
  // The failed change asks for a later departure. These days must not be used afterwards, because
  // the page still offers the rooms of the old ones.
  await control.rules([{ match: detailRequest, ...lost }]);
  await stay(page).click();
  await checkOutLater(page);
  await expectToast(page, '日期修改失败，请重试');
  await fillIn(page);
  await expect(page.getByText('剩余5间')).toBeVisible();
  const hotelRooms = [{ roomName: '房型1', items: [rate(299.5, { roomCount: 0 })] }];
  // The refusal of the order and the new room count belong together: when the app loads the hotel
  // again after the refusal, it learns that no room is left.
  await control.rules([
    { match: createRequest, error: { code: 1, msg: '剩余房间数量不足' } },
    { match: detailRequest, reply: { hotelName: '客栈', checkInDate: '2031-03-05', hotelRooms } },
  ]);
  await button(page, '提交').click();
  await dismissAlert(page, '剩余房间数量不足');
  await expect(page.getByText('剩余0间')).toBeVisible();
  // The reload asks for the days of the displayed rooms, not for those of the change that failed.
  expect(await sent(control, detailRequest)).toEqual(shownDays);
  // The hotel page must have the new room count too, or the user could choose the full rate again.
  await back(page);
  await unfold(page);
  await expect(rates(page).first()).toContainText('满房');
});

test('a tap opens the same photo, and the map shows the name of the hotel as plain text', async ({
  page,
  signIn,
  control,
}) => {
  const images = ['tower', 'lobby', 'king'].map((scene) => ({ url: `/hotels/pictures/${scene}/0` }));
  // The tags are part of the name. The search for this text further down finds it only if the map
  // shows them as characters and doesn't treat them as markup.
  const hotelName = '<b>客栈</b>';
  await control.rules([{ match: detailRequest, reply: { hotelName, images, latitude: 39.9, longitude: 116.4 } }]);
  await openLine(page, signIn, '酒店介绍、图片和交通');
  await button(page, /^酒店介绍 /).click();
  await expect(page.getByText("'酒店暂未提供描述信息'")).toBeVisible();
  await lookOver(page);
  await leaveBy(button(page, '关闭'));

  await openTab(page, '图片');
  await expect(page.getByText('全部:3张')).toBeVisible();
  await button(page, '第3张图片').click();
  // The viewer must open at the third photo. Being present isn't enough, because the other photos
  // may be in the same row, so it has to fill the view.
  await expect(modal(page).getByAltText('第3张图片')).toBeInViewport({ ratio: 0.9 });
  await lookOver(page);
  await leaveBy(button(modal(page), '返回'));

  await openTab(page, '交通');
  await expect(page.locator('app-map').getByText(hotelName)).toBeInViewport();
  await button(page, '查看房型').click();
  // The button returns to the rooms, so the page with the information must be closed and not just
  // covered.
  await expect(page.locator('hotel-information')).toHaveCount(0);
});
