/*
 * These tests start bookings from the booking page itself, where no trip supplies a place or a
 * day. They fill in the form under a train or hotel tab, and `searchForTwo` then adds two
 * travellers, a payer and a reason before the results load. Two tests go on to the payment page
 * and check the order that the server received, whose trip ID must be empty. The other two stay on
 * the form and check its dialogs, its date limits and its reset.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { pickPayerAndReason, pickStaff } from '../booking-travellers/dialogs';
import { chooseCity, chooseDay, days, dismissAlert } from '../booking/screen';
import { fillIn, rows as hotels } from '../hotel/hotels';
import { lookOver } from '../look-over';
import { back, button, doubleTap, expectToast, heading, leaveBy, modal, shown, tab } from '../screen';
import { chooseSeat, create, rows, unfold } from '../train/screen';
import { openLine } from '../workshop/line';

/**
 * The values shown in the form, in page order: departure, destination and day for trains, or
 * destination, arrival and departure day for hotels.
 */
const fields = (page: Page) => page.locator('plane-type b');

/** Continues from the filled search form to the results. */
async function searchForTwo(page: Page): Promise<void> {
  await leaveBy(button(page, '下一步'));
  await pickStaff(page, '周明轩', '林晓舟');
  await pickPayerAndReason(page);
  await leaveBy(button(page, '提交'));
}

test.beforeEach(({ page, signIn }) => openLine(page, signIn, '开始预订'));

test('a train is booked without a trip, if it has enough seats for all travellers', async ({ page, control }) => {
  await tab(page, '火车票').click();
  await button(page, '下一步').click();
  await expectToast(page, '请选择出发地');
  await chooseCity(page, '出发地', '北京');
  await chooseCity(page, '目的地', '上海');
  // The swap turns 北京 to 上海 into 上海 to 北京, which both the fields and the order must show later.
  await button(page, '交换出发地和目的地').click();
  await button(page, /选择日期/).click();
  await expect(days(page)).toHaveCount(30);
  await chooseDay(page, 4);
  await lookOver(page);

  // A single step back must lead to the form again, so the second tap mustn't have opened the next
  // page twice.
  await doubleTap(button(page, '下一步'));
  await expect(button(page, '添加出差人')).toBeVisible();
  await back(page);
  await expect(fields(page)).toHaveText(['上海', '北京', /^\d\d月\d\d日$/]);

  // Three seat types with 0, 1 and 2 seats left, at 500, 501 and 502. For two travellers the first
  // can't be tapped, the second gives a message, and the last can be booked for 2 x 502 = 1004.
  const seats = [0, 1, 2].map((seatCount) => ({
    seatCount,
    seatType: 3 - seatCount,
    price: { value: 500 + seatCount },
  }));
  const [departurePlace, arrivalPlace] = ['上海虹桥', '北京南'].map((name) => ({ stationChineseName: name }));
  const scarce = { trainNo: 'G2', departurePlace, arrivalPlace, lowstPrice: { value: 500 } };
  const reply = [{ ...scarce, tmcSeats: [{ tmc: 'meiya', items: seats }] }];
  // The rule applies once. The search after the user has gone back to the travellers gets the
  // server's usual trains, which include a 商务座.
  await control.rules([{ match: 'POST /chengfan-tmc/train/list', times: 1, reply }]);
  await searchForTwo(page);
  await unfold(rows(page));
  await expect(button(page, /^预订 /).first()).toBeDisabled();
  await button(page, /^预订 /)
    .nth(1)
    .click();
  await dismissAlert(page, '剩余票量过少，无法满足您的需求，请选择其他车次/席别');
  await leaveBy(button(page, /^预订 /).last());
  await expect(shown(page, 'price-footer')).toContainText('¥1,004');
  await back(page);
  await expect(rows(page)).toHaveCount(1);
  await back(page);

  await leaveBy(button(page, '提交'));
  await chooseSeat(page, '商务座');
  await expect(shown(page, 'price-footer')).toBeVisible();
  await button(page, '提交').click();
  await expect(heading(page, '澄帆支付')).toBeVisible();
  const [{ body }] = await control.calls(create);
  expect(body).toMatchObject({ departurePlace: '上海', tripId: '', tripDetailId: '', passengers: [{}, {}] });
});

test('after quick taps on two fields, only the dialog of the second field opens', async ({ page }) => {
  await tab(page, '火车票').click();
  // Both clicks run in one go inside the browser, so the second arrives before a dialog can cover
  // the field. Playwright's own click would wait until the field can be reached.
  await fields(page).evaluateAll((all) => {
    for (const field of all.slice(0, 2)) (field as HTMLElement).click();
  });
  await expect(heading(page, '目的地选择')).toBeVisible();
  await leaveBy(button(modal(page), '上海').last());
  await expect(fields(page)).toHaveText(['请选择', '上海', '选择日期']);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a hotel is booked without a trip, with a room for each traveller', async ({ page, control }) => {
  await tab(page, '酒店').click();
  await chooseCity(page, '目的地', '北京');
  await button(page, /^入住/).click();
  await chooseDay(page, 2);
  await button(page, /^离店/).click();
  // The list of departure days depends on the arrival, so the same index gives a later day here.
  await chooseDay(page, 2);
  await searchForTwo(page);

  await expect(hotels(page)).toHaveCount(100);
  await expect(button(page, /^(地图|预算)|距地标/)).toHaveCount(0);
  await leaveBy(hotels(page).first());
  await fillIn(page);
  await button(page, '提交').click();
  await expect(heading(page, '澄帆支付')).toBeVisible();
  const [{ body }] = await control.calls('POST /chengfan-tmc/hotel/order/create');
  expect(body).toMatchObject({
    roomCount: 2,
    customers: [{}, {}],
    tripId: '',
    orderOptions: { causeType: '客户拜访' },
  });
});

test('the arrival limits the days for the departure and vice versa, until a tap on a tab resets the form', async ({
  page,
}) => {
  await expect(button(page, '查看机票订单')).toBeVisible();
  await tab(page, '酒店').click();
  await chooseCity(page, '目的地', '北京');
  await button(page, /^离店/).click();
  // The last day of the list while nothing limits it. The end of the arrival list is compared with
  // it after the reset.
  const all = await days(page).last().getAttribute('data-day');
  await chooseDay(page, 5);
  await button(page, /^入住/).click();
  // The departure at index 5 leaves the arrival days 0 to 5, which makes six. The last of them is
  // the departure day itself, so the form can hold a stay of no nights, and 下一步 has to refuse it.
  await expect(days(page)).toHaveCount(6);
  await chooseDay(page, 5);
  await button(page, '下一步').click();
  await expectToast(page, '离店时间应大于入住时间');

  // This tab is already open, and a tap on it still clears the city and both days.
  await tab(page, '酒店').click();
  await expect(fields(page)).toHaveText(['请选择', '选择日期', '选择日期']);
  await button(page, /^入住/).click();
  await expect(days(page).last()).toHaveAttribute('data-day', all!);
  await leaveBy(button(page, '取消'));

  await tab(page, '火车票').click();
  await button(page, '查看火车票订单').click();
  await expect(heading(page, '我预订的火车票')).toBeVisible();
});
