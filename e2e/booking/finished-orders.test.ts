/*
 * Pays one order and gives back another for flights, trains and hotels, while the servers' answers
 * are held back or fail, and checks that no page falls back to the state before the change. The
 * `kinds` table supplies the requests to hold, the issued order and the steps of its return. The
 * server's clock stands still from the start, so orders progress only when the test advances it.
 * Each rule for a slow or failing answer must be set before the navigation that triggers the
 * request.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { cardOf as flightCard, chooseReason, flights } from '../flight-orders/orders';
import { pressBrowserBack } from '../navigation/browser-back';
import { payWith } from '../pay/screen';
import { answer, back, button, cards, heading, leaveBy, openTab, scrollToEnd, shown } from '../screen';
import { cardOf as trainCard, samples as trains } from '../train/screen';
import { status } from './screen';

const kinds = [
  {
    name: '机票',
    list: 'POST /chengfan-tmc/flight/order/list',
    detail: 'GET /chengfan-tmc/flight/order/detail/8010000004',
    ticket: (page: Page) => flightCard(page, flights.issued),
    async giveBack(page: Page) {
      await leaveBy(button(page, '退票'));
      await chooseReason(page, '健康原因');
      await button(page, '确认退票').click();
    },
  },
  {
    name: '火车票',
    list: 'POST /chengfan-tmc/train/order/list',
    detail: 'GET /chengfan-tmc/trainOrder/createOrderDetail/8020000003',
    ticket: (page: Page) => trainCard(page, trains.issued),
    async giveBack(page: Page) {
      await leaveBy(button(page, '退票'));
      await button(page, '确认退票').click();
    },
  },
  {
    name: '酒店',
    list: 'POST /chengfan-tmc/hotel/order/list',
    detail: 'GET /chengfan-tmc/hotel/order/detail/8030000003',
    // The `s` flag lets `.` cross line breaks between the nights and the state. Cards containing 、
    // are left out.
    ticket: (page: Page) =>
      cards(page)
        .filter({ hasText: /晚.*已确认/s, hasNotText: '、' })
        .first(),
    async giveBack(page: Page) {
      await button(page, '退订').click();
      await answer(page, '确认退订');
    },
  },
];

for (const { name, list, detail, ticket, giveBack } of kinds) {
  test(`${name}: after a payment or a refund, an order never shows its old state, even if the answers are slow`, async ({
    page,
    signIn,
    server,
    control,
  }) => {
    await signIn('13800000002');
    await page.goto('/');
    await openTab(page, '我的');
    await leaveBy(button(page, name));
    // The counts below see only cards that are in the page, so the list is scrolled to its end
    // first.
    await scrollToEnd(page);
    server.clock.stop();
    const unpaid = cards(page).getByRole('button', { name: /^去支付/ });
    const before = await unpaid.count();
    await leaveBy(unpaid.first());
    // Leaving the payment without paying must keep the order payable, so the same button is
    // pressed again.
    await button(page, '返回').click();
    await answer(page, '暂不支付');
    await unpaid.first().click();
    await payWith(page, '差旅授信');
    await expect(heading(page, '支付成功')).toBeVisible();
    await pressBrowserBack(page);
    await expect(button(page, '已支付')).toBeVisible();
    await control.rules([{ match: list, hold: true }]);
    await pressBrowserBack(page);
    await expect(button(page, '排序')).toBeVisible();
    // The list's answer is still held here. A page that kept its former cards would show the paid
    // order with 去支付. After the release one fewer is expected: if `before` was 3, then 2.
    await expect(unpaid).toHaveCount(0);
    await control.release();
    await expect(unpaid).toHaveCount(before - 1);
    const underWay = cards(page).filter({ hasText: /出票中|改签中|确认中/ });
    const waiting = await underWay.count();
    server.clock.advance(5);
    await expect.poll(() => underWay.count(), 'the new ticket appears without a reload').toBeLessThan(waiting);

    await scrollToEnd(page);
    // One alternative for each kind: 起飞 on a flight's card, 晚） on a hotel's and G7322 on the
    // train's.
    await leaveBy(ticket(page).getByText(/起飞|晚）|G7322/));
    await giveBack(page);
    await expect(heading(page, /已提交$/)).toBeVisible();
    // The held detail shows what the order page displays while it waits: no status at all instead
    // of the old one. The failing list matters at the end of the test, where 重新加载 must appear
    // without any cards.
    await control.rules([
      { match: detail, hold: true },
      { match: list, status: 503 },
    ]);
    await pressBrowserBack(page);
    await expect(heading(page, /已提交$/)).toHaveCount(0);
    await expect(status(page)).toHaveCount(0);
    await control.release();
    await expect(status(page)).toContainText(/退[票房订]中/);
    await leaveBy(button(page, '订单历史'));
    const newest = shown(page, 'history-card').first();
    await expect(newest).toContainText(/退[票房订]中/);
    await leaveBy(newest.getByRole('button'));
    // The return completes while a page above the history is open, so both the history and the
    // order page beneath it have to catch up when the user comes back to them.
    server.clock.advance(5);
    await back(page);
    await expect(newest).toContainText(/退[票房]成功|已退订/);
    await back(page);
    await expect(status(page)).toContainText(/退[票房]成功|已退订/);
    await pressBrowserBack(page);
    await expect(button(page, '重新加载')).toBeVisible();
    await expect(cards(page)).toHaveCount(0);
    await back(page);
    await expect(button(page, name)).toBeVisible();
  });
}
