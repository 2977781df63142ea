/*
 * Books and cancels a hotel room on phones whose time zone isn't that of China, and follows the
 * dates of one sample trip from the search to the order. The expected dates are taken from the
 * sample trip, not from the screen. They are then compared with the displayed text and with the
 * requests, so a shift by one day at any step is noticed.
 */
import { sampleId } from '../../local-server/core/samples';
import { sampleTrips } from '../../local-server/samples/trips/trips';
import { date } from '../../src/shared/dates';
import { expect, test } from '../app';
import { payWith } from '../pay/screen';
import { answer, button, cards, heading, leaveBy } from '../screen';
import { createRequest, detailRequest, fillIn, listRequest, openList, rows, sent } from './hotels';

/** The dates of the hotel stay for which `openList` searches. */
const [checkIn, checkOut] = sampleTrips()
  .find(({ approve }) => approve.id === sampleId('trip', '林晓舟', 17))!
  .items.flatMap(({ kind }) => ('checkInDate' in kind ? [kind.checkInDate, kind.checkOutDate] : []))
  .map((day) => date(day).startOf('day'));
/**
 * The app displays days in this form, so the same two texts serve for every page below.
 */
const [firstDay, lastDay] = [checkIn, checkOut].map((day) => day.format('MM月DD日'));

// One zone is behind China and the other ahead of it. Midnight in China is 11:00 or 12:00 of the
// previous day in New York, but 04:00 or 05:00 of the same day in Auckland. A date formatted in
// the phone's own zone would thus be wrong in New York.
for (const timezoneId of ['America/New_York', 'Pacific/Auckland']) {
  test.describe(`on a phone in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('a room is searched, booked, paid and cancelled with the dates of its trip', async ({
      page,
      signIn,
      control,
      server,
    }) => {
      // ISO strings name moments in UTC, so the comparison doesn't depend on the zone of the
      // phone.
      const days = { fromDate: checkIn.toISOString(), toDate: checkOut.toISOString() };
      await openList(page, signIn);
      await expect(button(page, /^住 /)).toHaveText(new RegExp(`住 ${firstDay}\\s+离 ${lastDay}`));
      await button(page, /^住 /).click();
      await expect(page.getByRole('group', { name: '离店' })).toContainText(lastDay);
      await leaveBy(button(page, '确认'));
      // Confirming the unchanged dates searches again. Both the first search and the repeated one
      // must carry the days of the trip.
      await expect.poll(async () => (await control.calls(listRequest)).length).toBeGreaterThan(1);
      for (const { body } of await control.calls(listRequest)) expect(body).toMatchObject({ conditions: days });

      await leaveBy(rows(page).first());
      await expect(button(page, /^入住/)).toHaveText(new RegExp(`入住\\s*${firstDay}.*共2晚.*离店\\s*${lastDay}`));
      await expect.poll(() => sent(control, detailRequest)).toMatchObject(days);

      await fillIn(page);
      await expect(page.locator('hotel-info')).toContainText(
        new RegExp(`入住 ${firstDay}\\s*离店 ${lastDay}\\s*共2晚`),
      );
      await button(page, '提交').click();
      await payWith(page, '差旅授信');
      // The order carries its days as plain dates but its times as exact moments: 14:00 and
      // 23:59:59 of the first day. `endOf` gives 999 milliseconds, so they are set to zero.
      expect(await sent(control, createRequest)).toMatchObject({
        checkInDate: checkIn.format('YYYY-MM-DD'),
        checkOutDate: checkOut.format('YYYY-MM-DD'),
        arrivalTime: checkIn.hour(14).toISOString(),
        lateTime: checkIn.endOf('day').millisecond(0).toISOString(),
      });

      await expect(heading(page, '支付成功')).toBeVisible();
      server.clock.advance(5);
      await leaveBy(button(page, '查看订单'));
      const order = cards(page).first();
      await expect(order).toContainText(new RegExp(`${firstDay} 至 ${lastDay} （2晚）\\s*已确认`));
      await leaveBy(order.getByRole('heading'));
      // The order has one cell for each night, so the day of departure isn't among them.
      await expect(page.getByRole('cell', { name: /^\d\d-\d\d$/ })).toHaveText(
        [checkIn, checkIn.add(1, 'day')].map((day) => day.format('MM-DD')),
      );
      await button(page, '退订').click();
      await answer(page, '确认退订');
      await expect(heading(page, '酒店订单已提交')).toBeVisible();
    });
  });
}
