import { orderSamples } from '../../local-server/samples/orders/orders';
import { expect, test } from '../app';
import { back, button, heading, leaveBy } from '../screen';
import { openTrip, trips } from '../trip-detail/screen';

test('an order of a trip opens again after a way back, and a failed one leads to the trip', async ({
  page,
  signIn,
  server,
}) => {
  const { id } = orderSamples.records().find(({ tripId, hotel }) => tripId === trips.booked && !hotel)!;
  await page.request.post(`${server.url}_control/order`, { data: { orderNo: id, status: 21 } });
  await openTrip(page, signIn, trips.booked);
  await leaveBy(button(page, '我的订单'));
  const failed = page.locator('app-tp-order-item').filter({ hasText: '出票失败' });
  await expect(failed).toHaveText(/\S+-\S+\s*出票失败\s*\d\d-\d\d\s*实际：\s*¥\d+/);

  await leaveBy(failed);
  await expect(heading(page, '火车票订单详情')).toBeVisible();
  await back(page);
  await leaveBy(failed);
  await button(page, '重新预订').click();
  await expect(button(page, '我的订单')).toBeVisible();
});
