/*
 * Follows a single flight order through its details, refund, change and history, and on to a new
 * booking. Tests usually enter through `openOrder`, which signs in, opens the list and taps the
 * card, and then continue by the page's own buttons. The server's state is changed or its answers
 * are replaced before the step that loads them. Several tests also walk back through the app, as
 * the pages that the back button leads to are part of the expected behaviour.
 */
import { expect, test } from '../app';
import { chooseCity, status } from '../booking/screen';
import { lookOver } from '../look-over';
import { back, button, cards, doubleTap, expectToast, heading, leaveBy, modal, shown, shownText, tab } from '../screen';
import { openOtherPhone } from '../other-phone';
import { openLine } from '../workshop/line';
import { chooseReason, findCard, flights, openOrder, pickDay } from './orders';

const refundRequest = 'POST /chengfan-tmc/flight/order/return';

test('an order shows its ticket, its price details, and its rules as plain text', async ({ page, signIn, server }) => {
  const rules = '<b>不得</b>签转';
  // The rules must be on the server before the order opens, because the page loads them from
  // there.
  await page.request.post(`${server.url}_control/order`, { data: { orderNo: '8010000004', rules } });
  await openOrder(page, signIn, flights.issued);
  await expect(status(page)).toHaveText(/出票成功\s*订单总支出：\s*¥\d+/);
  await expect(page.getByRole('heading', { name: '预订航程（美亚商旅）' })).toBeVisible();
  await expect(shownText(page, /票号 999-\d+/)).toBeVisible();
  await lookOver(page);

  await button(page, '退改签规则').click();
  // Looks for the tags as visible characters. If the page rendered them as markup, the text would
  // read 不得签转 and not match.
  await expect(modal(page).getByText(rules)).toBeVisible();
  await back(page);
  await button(page, '费用明细').click();
  await expect(modal(page)).toContainText('票价');
});

test('a refund needs a reason, can be repeated after a failure, and is sent once despite a double tap', async ({
  page,
  signIn,
  control,
}) => {
  await openOrder(page, signIn, flights.issued);
  await leaveBy(button(page, '退票'));
  await button(page, '确认退票').click();
  await expectToast(page, '请选择退票原因');
  await chooseReason(page, '健康原因');
  await lookOver(page);

  // An empty reply lacks a success status, so the app has to treat it as a failure.
  await control.rules([{ match: refundRequest, times: 1, reply: {} }]);
  await button(page, '确认退票').click();
  await expectToast(page, '退票失败，请重新操作！');
  await doubleTap(button(page, '确认退票'));
  await expect(heading(page, '机票退票申请已提交')).toBeVisible();

  const calls = await control.calls(refundRequest);
  // One request failed and one came from the double tap. The attempt without a reason sent none.
  expect(calls).toHaveLength(2);
  // `chooseReason` matches just the start of the option, but the request carries its whole text.
  // The trip fields are empty, since the order belongs to no business trip.
  expect(calls[1].body).toEqual({
    ...{ orderNo: '8010000004', contact: { name: '林晓舟', phone: '13800000002' }, tripId: '', tripDetailId: '' },
    ...{ licenseNos: ['330106199203150027'], returnReason: '健康原因（经医生证明不宜乘机，需提供2级...' },
  });
  await leaveBy(button(page, '查看订单'));
  await expect(cards(page).first()).toContainText('起飞');
  await expect(button(page, '我预订的机票')).toBeVisible();
  // Going back from the list leads to 我的, and not into the refund form that was already sent.
  await back(page);
  await expect(page.getByRole('tab', { name: '我的', selected: true })).toBeVisible();
});

test('a message appears if the ticket was already refunded on another phone', async ({
  page,
  browser,
  signIn,
  server,
}) => {
  await openOrder(page, signIn, flights.issued);
  const other = await openOtherPhone(browser, server, '13800000002', './');
  // The other phone is already signed in to the same account, so an empty function takes the place
  // of `signIn`.
  await openOrder(other, async () => {}, flights.issued);
  // Both forms are filled in before either is sent. The first phone therefore still works with the
  // state from before the refund.
  for (const phone of [page, other]) {
    await leaveBy(button(phone, '退票'));
    await chooseReason(phone, '健康原因');
  }
  await button(other, '确认退票').click();
  await expect(heading(other, '机票退票申请已提交')).toBeVisible();
  await button(page, '确认退票').click();
  await expect(page.getByRole('alertdialog', { name: '该订单退票中，不能退订' })).toBeVisible();
  // The server's own explanation replaces the general request to try again, which would be
  // pointless here.
  await expect(page.getByText('请重新操作')).toHaveCount(0);
  // The browser is shared between tests and doesn't close this additional context by itself.
  await other.context().close();
});

test('a change of a ticket needs a reason, and only finds flights of the same airline', async ({
  page,
  signIn,
  control,
}) => {
  await openOrder(page, signIn, flights.issued);
  await leaveBy(button(page, '改签'));
  // The ticket may write the date with leading zeros, while the calendar's label has none.
  // `Number` turns 03月05日 into 3 and 5, which matches 年3月5日.
  const [, month, day] = /(\d+)月(\d+)日/.exec(await shown(page, 'refund-change-ticket').innerText())!;
  await button(page, /^选择改签日期/).click();
  await expect(page.locator('[data-day][aria-pressed=true]')).toHaveAccessibleName(
    new RegExp(`年${Number(month)}月${Number(day)}日`),
  );
  await leaveBy(button(page, '确定'));
  await expectToast(page, '请选择改签原因');
  await chooseReason(page, '不可抗力');
  // Confirms the same day once more. Confirming is what starts the search, and this time there is
  // a reason.
  await pickDay(page);

  const search = async () => (await control.calls('POST /chengfan-tmc/flight/list')).at(0)?.body;
  // The airline and the original order are part of the request, so the search is already limited
  // to flights that the ticket can be changed to.
  await expect.poll(search).toEqual({
    ...{ fromPlaceId: expect.stringMatching(/./), toPlaceId: expect.stringMatching(/./), originalId: '8010000004' },
    ...{ airlineCode: expect.stringMatching(/^\w\w$/), date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) },
  });
});

test('a message disappears after the user has read it, and the passenger stays even if the next load fails', async ({
  page,
  signIn,
  control,
}) => {
  const detail = 'GET /chengfan-tmc/flight/order/detail/8010000009';
  await openOrder(page, signIn, flights.changeRefused);
  await expect(page.getByRole('status')).toHaveText(/申改航程.*出发.*改签失败.*改签原因\s*航司拒绝改签/);
  // The order has been loaded once, so this error hits the load that follows 我知道了.
  await control.rules([{ match: detail, times: 1, error: { code: 9, msg: '繁忙' } }]);
  await button(page, '我知道了').click();
  await expect(button(page, '我知道了')).toHaveCount(0);
  // Waits for the failed load before going on. Otherwise the form for the change could open while
  // the first data is still untouched.
  await expect.poll(() => control.calls(detail)).toHaveLength(2);

  await leaveBy(button(page, '改签'));
  await expect(heading(page, '改签')).toBeVisible();
  await expect(shownText(page, /身份证/)).toBeVisible();

  await back(page);
  await expect(heading(page, '机票订单详情')).toBeVisible();
  await back(page);
  await leaveBy((await findCard(page, flights.changeRefused)).getByText('起飞'));
  await expect(status(page)).toBeVisible();
  await expect(button(page, '我知道了')).toHaveCount(0);
});

test('each entry in the history of a refunded ticket opens without buttons for changes', async ({ page, signIn }) => {
  await openOrder(page, signIn, flights.refundUnread);
  await leaveBy(button(page, '订单历史'));
  await expect(heading(page, '退改历史')).toBeVisible();
  const records = button(page, /更新于/);
  // An array makes Playwright compare the number of entries and their order too: the refund comes
  // first, and the original ticket last.
  await expect(records).toHaveText([
    /起飞 申改航程\s*退票成功.*自愿退票：个人原因.*更新于 [\d-]+ \d\d:\d\d:\d\d\s*应退票款\s*¥\d+/,
    /起飞\s*出票成功.*出票费用\s*¥\d+/,
  ]);
  await lookOver(page);

  await leaveBy(records.last());
  await expect(heading(page, '出票成功')).toBeVisible();
  await expect(button(page, /^(订单历史|退票|改签)$/)).toHaveCount(0);
  await expect(page.getByRole('link', { name: '联系客服' })).toHaveCount(0);
});

test('if a ticket without a trip couldn\'t be issued, "重新预订" opens the start of the booking', async ({
  page,
  signIn,
}) => {
  await openOrder(page, signIn, flights.failed);
  await expect(status(page)).toContainText('取消原因：供应商出票失败');
  await button(page, '重新预订').click();
  await expect(tab(page, '机票')).toHaveAttribute('aria-selected', 'true');
  await back(page);
  await expect(button(page, '机票')).toBeVisible();
});

test('after looking at the orders, the user returns to the search that they had begun', async ({ page, signIn }) => {
  await openOrder(page, signIn, flights.failed);
  // The second round starts from an order that was itself reached through the booking. If the app
  // piled up pages, the way back below would become longer.
  for (let round = 0; round < 2; round++) {
    await leaveBy(button(page, '重新预订'));
    // 机票 has to come last, because the step after this loop needs the link to the flight orders.
    for (const kind of ['火车票', '酒店', '机票']) {
      await tab(page, kind).click();
      await chooseCity(page, '目的地', '上海');
      await leaveBy(button(page, `查看${kind}订单`));
      await expect(cards(page).first()).toBeVisible();
      await back(page);
      await expect(button(page, /^目的地/)).toContainText('上海');
      await expect(tab(page, kind)).toHaveAttribute('aria-selected', 'true');
    }
    await leaveBy(button(page, '查看机票订单'));
    await leaveBy((await findCard(page, flights.failed)).getByText('起飞'));
  }
  // Despite two rounds with many pages, three steps lead back: to the list, to the booking, and to
  // 我的.
  for (const place of [button(page, '排序'), tab(page, '酒店'), tab(page, '我的')]) {
    await back(page);
    await expect(place).toBeVisible();
  }
  // Without a button to go back, 我的 is the bottom of the history, and no page is left over beneath
  // it.
  await expect(button(page, '返回')).toHaveCount(0);
});

test('after refunding a ticket, the user returns to the search that they had begun', async ({ page, signIn }) => {
  await openOrder(page, signIn, flights.failed);
  await leaveBy(button(page, '重新预订'));
  await chooseCity(page, '目的地', '上海');
  await leaveBy(button(page, '查看机票订单'));
  await leaveBy((await findCard(page, flights.issued)).getByText('起飞'));
  await leaveBy(button(page, '退票'));
  await chooseReason(page, '健康原因');
  await leaveBy(button(page, '确认退票'));
  await leaveBy(button(page, '查看订单'));
  await expect(await findCard(page, flights.issued)).toContainText(/退票/);
  // A single step back must skip the refund pages and the order, and reach the search with its
  // destination.
  await back(page);
  await expect(button(page, /^目的地/)).toContainText('上海');
});

test('a booking for three people has links to the orders of all three', async ({ page, signIn }) => {
  await openLine(page, signIn, '三人的机票预订');
  await expect(status(page)).toHaveText(/订单总价：\s*¥\d+\s*\/3人/);
  await expect(page.getByRole('heading', { name: '乘机人信息' })).toHaveCount(0);
  // Opens the last link. The details must then belong to 张伟, the third traveller, and not to the
  // first.
  await leaveBy(button(page, '查看详情').last());
  await expect(heading(page, '机票订单详情')).toBeVisible();
  await expect(shownText(page, '张伟')).toHaveCount(1);
});
