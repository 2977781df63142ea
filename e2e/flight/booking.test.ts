/*
 * Takes flight bookings and ticket changes from the choice of a seat through the form to the
 * payment page. The tests start from a prepared page or from a trip, submit the form, and compare
 * the recorded `create` or `change` requests with what the user entered. Many of them break
 * something on the way, such as an answer, a script file or the connection, and check where the
 * user ends up. The number of recorded requests matters throughout, because a repeated one could
 * mean a second order.
 */
import { sampleId } from '../../local-server/core/samples';
import { expect, test } from '../app';
import { dismissAlert } from '../booking/screen';
import { lookOver } from '../look-over';
import { fileOf, loseFile } from '../lost-file';
import { pressBrowserBack } from '../navigation/browser-back';
import { answer, button, cards, doubleTap, expectToast, heading, leaveBy, modal, shown } from '../screen';
import { openLine } from '../workshop/line';
import {
  explainExcess,
  flightsOnSale,
  payOverBudget,
  reserve,
  reserveFirstClass,
  seatButton,
  submitForm,
  toggle,
} from './flights';

const create = 'POST /chengfan-tmc/flight/order/create';
const change = 'POST /chengfan-tmc/flight/order/change';

test('a connecting flight for three people is booked after all errors in the form are corrected', async ({
  page,
  signIn,
  control,
}) => {
  await openLine(page, signIn, '三人的航班');
  const row = cards(page).nth(4);
  await toggle(row);
  await reserve(row, 'M');
  const submit = button(page, '提交');
  await expect(page.locator('price-footer')).toContainText(/订单总价\(参考\)\s*¥\d,\d{3}/);
  await lookOver(page);

  await button(page, /杭州.*北京/).click();
  await expect(page.locator('plan-line')).toContainText(
    /杭州萧山机场 T\d.+(青岛|郑州)中转.+北京(首都|大兴)机场.+经济舱\/M/,
  );
  // The "+1" for an arrival on the next day also fits on a narrow phone.
  const usual = page.viewportSize()!;
  // Switches to a narrow phone for the measurement. The usual size is restored afterwards, so that
  // the remaining steps run as before.
  await page.setViewportSize({ width: 320, height: 568 });
  const days = page.locator('plan-line sup').last();
  // Writes the "+1" itself, so the result doesn't depend on whether the sample flight arrives on
  // the next day. The result is how far the text sticks out of the journey on the right, and is
  // negative if it fits.
  const overhang = await days.evaluate((element) => {
    element.textContent = '+1';
    return element.getBoundingClientRect().right - element.closest('.cf-journey')!.getBoundingClientRect().right;
  });
  // Allows for fractions of a pixel: an overhang of 0.4 passes, and 1 fails.
  expect(overhang).toBeLessThan(1);
  await page.setViewportSize(usual);
  await leaveBy(button(page, '关闭'));
  await button(page, '退改签规则').click();
  await expect(page.getByText('收取票面价20%的手续费')).toBeVisible();
  await leaveBy(button(modal(page), '返回'));

  // The form reports one problem at a time: first the missing document, then the terms, then the
  // e-mail address.
  await submit.click();
  await expectToast(page, '请输入出差人证件号信息');
  await button(page, /^方子墨.*添加证件信息/).click();
  await page.getByRole('textbox', { name: '证件号' }).fill('330106199203150027');
  await button(page, '完成').click();
  await answer(page, '确认正确');
  await expect(button(page, /^方子墨.*身份证 330106199203150027/)).toBeVisible();

  const terms = page.getByRole('checkbox', { name: '我已阅读并接受' });
  // Differs from the later address by a hyphen. It is entered before the terms are unchecked, so
  // both are wrong at the next attempt, and the terms are reported first.
  await page.getByLabel('邮箱').fill('lin-xz@yunling.com');
  await terms.uncheck();
  await submit.click();
  await expectToast(page, '请同意条款');
  await terms.check();
  await submit.click();
  await expectToast(page, '请确认联系人邮箱');
  await page.getByLabel('邮箱').fill('linxz@yunling.com');

  // The rules are used up in turn. The first attempt gets code 9 and a general message, the second
  // gets code 501 and shows the server's own text, and the third reaches the server.
  await control.rules([
    { match: create, times: 1, error: { code: 9, msg: '供应商繁忙' } },
    { match: create, times: 1, error: { code: 501, msg: '余票不足' } },
  ]);
  for (const alert of ['提交订单失败，请重新提交！', '余票不足']) {
    await submit.click();
    await dismissAlert(page, alert);
  }
  await doubleTap(submit);
  await expect(button(page, '确认支付')).toBeVisible();
  await expect(page.locator('price-footer .cf-button')).toBeDisabled();
  const sent = await control.calls(create);
  // Two failed attempts and one order. The double tap must not add a fourth request.
  expect(sent).toHaveLength(3);
  expect(sent[2].body).toMatchObject({
    passengers: ['林晓舟', '方子墨', '周明轩'].map((passengerName) => ({ passengerName, licenseType: 'ID' })),
    contact: { name: '林晓舟', phone: '13800000002', email: 'linxz@yunling.com' },
    arrAirportIata: expect.stringMatching(/PEK|PKX/),
  });
});

test('a flight above the budget of its trip needs a reason, and is then paid', async ({ page, signIn, control }) => {
  await signIn('13800000002');
  await page.goto('./');
  await reserveFirstClass(page);

  await button(page, '提交').click();
  // Declining the expensive ticket must not send an order. The comparison at the end allows
  // exactly one request.
  await leaveBy(button(page, '不订此票'));
  await payOverBudget(page);

  // The ids differ between runs, so any text that isn't empty will do.
  const id = expect.stringMatching(/./);
  const body = { tripId: id, tripDetailId: id, overSpendsType: 'ID', overSpendsDesc: id, orderOptions: {} };
  expect(await control.calls(create)).toMatchObject([{ body }]);
});

test("a flight abroad can't be booked with an identity card; a tap on the traveller offers the passport", async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000003');
  await page.goto(`./#/trip/trip-list-detail/${sampleId('trip', '周明轩', 4)}/1`);
  await leaveBy(button(page, /^预订交通/).first());
  const offer = flightsOnSale(page).first();
  await toggle(offer);
  await reserve(offer, 'F');
  await button(page, '提交').click();
  await explainExcess(page);
  await dismissAlert(page, '周明轩的身份证不能用于杭州—新加坡的航班，请点击乘机人，改用护照');

  await button(page, /^周明轩.*身份证/).click();
  // The form already offers the passport number, so the traveller just has to confirm it.
  await expect(page.getByRole('textbox', { name: '证件号' })).toHaveValue('E20033096');
  await button(page, '完成').click();
  await answer(page, '确认正确');
  await expect(button(page, /^周明轩.*护照 E20033096/)).toBeVisible();
  await submitForm(page);
  // The attempt with the identity card did reach the server and was refused there. The second
  // request differs in the type of document.
  const sent = await control.calls(create);
  expect(sent).toMatchObject(['ID', 'PASSPORT'].map((licenseType) => ({ body: { passengers: [{ licenseType }] } })));
});

test('if the payment page of a new order never opens, the list of orders opens and not the form', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  // Has to be set up before the app loads, so that the file with the payment page can't arrive
  // early.
  await loseFile(page, '企业支付方式', 'hangs');
  await signIn('13800000002');
  await page.goto('./');
  await reserveFirstClass(page);
  await button(page, '提交').click();
  await explainExcess(page);
  await expect.poll(() => control.calls(create)).toHaveLength(1);
  // Waits until the app is waiting for the file. If time moved on earlier, the timeout might not
  // have started yet.
  await expect(page.locator('.page-awaited')).toBeAttached();
  await page.clock.fastForward(20_000);
  await expectToast(page, '连接超时，请重试');
  await expect(button(page, '我预订的机票')).toBeVisible();
  // The order exists although its payment page didn't open, so the list must offer to pay for it.
  await expect(button(page, /^去支付/)).not.toHaveCount(0);
});

for (const [next, words, isAnswered] of [
  ['payment page of an order', '企业支付方式', true],
  ['list of orders after a missing answer', '我预订的机票', false],
] as const) {
  test(`the ${next} opens even if the connection breaks after the order was sent`, async ({
    page,
    signIn,
    control,
  }) => {
    await page.clock.install();
    await signIn('13800000002');
    await page.goto('./');
    // Starts to watch for the file before the steps that may load it. It is awaited before the
    // connection breaks, so the next page can open without the network.
    const fetched = fileOf(page, words);
    await reserveFirstClass(page);
    await fetched;
    await control.rules(isAnswered ? [] : [{ match: create, drop: 'answer' }]);
    // Blocks script files from the moment the order is sent. Blocking them earlier would stop the
    // app from reaching the form.
    await page.route('**/flight/order/create', async (route) => {
      await page.route('**/*.js', (file) => file.abort());
      await route.continue();
    });
    await button(page, '提交').click();
    await explainExcess(page);
    await expect.poll(() => control.calls(create)).toHaveLength(1);
    // With an answer, the test ends at the payment page. The steps below are for the missing
    // answer, which shows after the timeout.
    if (isAnswered) return expect(button(page, '确认支付')).toBeVisible();
    await page.clock.fastForward(20_000);
    await answer(page, '查看机票订单');
    await expect(button(page, '我预订的机票')).toBeVisible();
  });
}

test("the user can't leave while an order is being sent; without an answer, the list of orders opens", async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000002');
  await page.goto('./');
  await reserveFirstClass(page);
  // Keeps the request open, so that the user's attempts to leave fall into the time of sending.
  await control.rules([{ match: create, times: 1, hold: true }]);
  // The server creates the order, but its answer is lost.
  await page.route('**/flight/order/create', (route) => route.fetch().then(() => route.fulfill({ body: '' })));
  await button(page, '提交').click();
  await explainExcess(page);
  await expect.poll(() => control.calls(create)).toHaveLength(1);
  // Presses twice, in case the first press is caught but uses up the protection against leaving.
  for (let press = 0; press < 2; press++) await pressBrowserBack(page);
  await expect(page.locator('.page-cover')).toBeVisible();

  await control.release();
  await answer(page, '查看机票订单');
  await expect(button(page, '我预订的机票')).toBeVisible();
  // The app can't know whether the order exists, so it must point to the list and not send the
  // order again.
  expect(await control.calls(create)).toHaveLength(1);
});

test("a ticket can only be changed to a flight of the same airline that isn't cheaper", async ({
  page,
  signIn,
  control,
}) => {
  await openLine(page, signIn, '改签的航班');
  await expect(heading(page, '改签')).toBeVisible();
  await expect(shown(page, '.cf-strip')).toHaveText(/杭州—广州\s*\d\d月\d\d日 周./);
  // The array demands exactly four flights, each with the same airline code.
  await expect(cards(page)).toHaveText(Array(4).fill(/南方航空CZ/));
  const row = cards(page).first();
  await toggle(row);
  // This seat costs less than the original ticket, so the app refuses it before the form opens.
  await seatButton(row, 'V').click();
  await dismissAlert(page, '改签票价不能小于原票价');
  await reserve(row, 'Y');

  await expect(button(page, '改签规则')).toBeVisible();
  await expect(page.locator('passenger-info')).toContainText('身份证 330106199203150027');
  await expect(page.locator('price-footer')).toContainText(/新票价\s*¥/);
  await expect(page.getByText('以支付页金额为准')).toBeVisible();
  await button(page, '提交').click();
  await expect(button(page, '确认支付')).toBeVisible();
  const body = {
    ...{ id: '8010000004', orderType: 'change', changeReason: '个人原因（临时行程有变，选错时间等）' },
    passengers: [{ passengerId: '', ticketNo: '999-1234567890' }],
    contact: { phone: '13800000002' },
  };
  // One request for the change, sent for the seat in `Y`. The refused seat must not have caused
  // another.
  expect(await control.calls(change)).toMatchObject([{ body }]);
});
