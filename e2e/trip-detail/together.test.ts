/*
 * Books trips for two travellers in the browser against the local server and checks that nobody
 * gets booked twice. The first test runs once for flights and once for hotels, and pays one order
 * per traveller, each begun from a different page. The second opens one trip in two tabs, orders
 * in one and pays in the other. Both take their trip from `replaceTrip`, which has to approve it
 * before a page can open the new id.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { applicant } from '../approval/screen';
import { flightsOnSale, submitForm, toggle } from '../flight/flights';
import { fillIn, rows as hotels } from '../hotel/hotels';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { payWith } from '../pay/screen';
import { answer, back, button, heading, leaveBy, shown } from '../screen';
import { openTrip, replaceTrip } from './screen';

const flight = async (page: Page) => {
  const offer = flightsOnSale(page).first();
  await toggle(offer);
  await leaveBy(button(offer, /^预订 /).first());
};
const room = async (page: Page) => {
  await leaveBy(hotels(page).first());
  await fillIn(page);
};

// `kind` is the button on the home page and `item` the start of the button on the trip page.
// `create` goes into the path of the order call and also picks the field with the name, while
// `people` is the key of the list in its body.
for (const { kind, item, route, choose, create, people } of [
  { kind: '飞机', item: '预订交通', route: '杭州-大连', choose: flight, create: 'flight', people: 'passengers' },
  { kind: '住宿', item: '预订住宿', route: '大连', choose: room, create: 'hotel', people: 'customers' },
]) {
  test(`a trip for two people is booked once for each of them: ${kind}`, async ({ page, signIn, server, control }) => {
    const staffList = ['林晓舟', '张伟'].map((name) => sampleId('staff', yunling, name));
    const id = await replaceTrip(server, sampleId('trip', '林晓舟', 16), { staffList });
    const order = async () => {
      await choose(page);
      await expect(button(page, '提交')).toBeVisible();
    };
    const pay = async () => {
      await submitForm(page);
      await payWith(page, '差旅授信');
      await expect(heading(page, '支付成功')).toBeVisible();
      server.clock.advance(5);
    };
    // Hides the imported `openTrip` within this test. Addresses that differ only after the `#`
    // share one document, so the detour over about:blank is what makes the app start afresh and
    // load the trip again.
    const openTrip = async () => {
      await page.goto('about:blank');
      await page.goto(`./#/trip/trip-list-detail/${id}/1`);
    };
    const booked = shown(page, 'tp-detail-item').filter({ hasText: /预订/ });
    await signIn(applicant);

    await page.goto('./');
    await leaveBy(button(page, kind));
    await leaveBy(page.getByRole('button', { name: '审批通过的行程' }));
    // The pattern is anchored and ends in a bracket, so 大连 matches a button that starts with `大连(`
    // but not one that starts with `杭州-大连(`.
    await leaveBy(button(page, new RegExp(`^${route}\\(`)).first());
    await expect(page.getByText('本次只为您本人预订，不含同行的张伟')).toBeVisible();
    await lookOver(page);
    await leaveBy(button(page, '查询'));
    await order();
    await pay();

    await openTrip();
    await expect(booked).toHaveText([/还差 张伟\s*部分预订/]);
    await lookOver(page);
    await leaveBy(button(page, new RegExp(`^${item}`)).first());
    await order();
    await expect(page.getByText('林晓舟已预订，不在本次预订之列')).toBeVisible();
    await lookOver(page);
    await pay();
    const orders = await control.calls(`POST /chengfan-tmc/${create}/order/create`);
    // `toMatchObject` also compares the lengths of arrays, so this demands two orders with one
    // person in each. A second order with 林晓舟 beside 张伟 would fail.
    expect(orders.map(({ body }) => (body as Record<string, unknown[]>)[people])).toMatchObject([
      [expect.objectContaining(create === 'hotel' ? { customerName: '林晓舟' } : { passengerName: '林晓舟' })],
      [expect.objectContaining(create === 'hotel' ? { customerName: '张伟' } : { passengerName: '张伟' })],
    ]);

    await openTrip();
    await expect(booked).toHaveText([/已预订/]);
    await button(page, new RegExp(`^${item}`))
      .first()
      .click();
    await expect(page.getByRole('alertdialog', { name: '该行程已预订' })).toBeVisible();
    await answer(page, '取消');
    await expect(booked).toHaveCount(1);
  });
}

test('an order that was made in another tab can be paid, and is not made twice', async ({
  page,
  context,
  signIn,
  server,
  control,
}) => {
  const staffList = ['林晓舟', '张伟'].map((name) => sampleId('staff', yunling, name));
  const id = await replaceTrip(server, sampleId('trip', '林晓舟', 16), { staffList });
  await openTrip(page, signIn, id);
  const elsewhere = await context.newPage();
  await elsewhere.goto(page.url());
  // Both tabs reach the order form before either submits, so the form in `page` was opened when no
  // order existed yet.
  for (const each of [page, elsewhere]) {
    await leaveBy(button(each, /^预订交通/).first());
    await flight(each);
  }
  await submitForm(elsewhere);

  await button(page, '提交').click();
  await expect(page.getByRole('alertdialog', { name: '该行程有待支付的订单' })).toContainText('林晓舟、张伟');
  await lookOver(page);
  await answer(page, '去支付');
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
  await pressBrowserBack(page);
  await expect(button(page, '已支付')).toBeVisible();
  await back(page);

  await button(page, '提交').click();
  await expect(page.getByRole('alertdialog', { name: '该行程已预订' })).toBeVisible();
  await answer(page, '取消');
  await expect(button(page, '提交')).toBeEnabled();
  // Submit was used three times, once in the other tab and twice here, and only the first may
  // create an order.
  expect(await control.calls('POST /chengfan-tmc/flight/order/create')).toHaveLength(1);
});
