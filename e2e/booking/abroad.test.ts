/*
 * Books, pays and refunds one flight and one train with the browser in a time zone far from the
 * trip's, and checks that no date shifts on the way. The `kinds` table holds the steps and texts
 * that differ, and a single test body runs them for both zones. The expected day comes from the
 * sample trip. The departure is read from the order request and then becomes the expected text on
 * the order card and the refund page.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { sampleTrips } from '../../local-server/samples/trips/trips';
import { date } from '../../src/shared/dates';
import { expect, test } from '../app';
import { chooseReason } from '../flight-orders/orders';
import { reserve, submitForm, toggle, flightsOnSale } from '../flight/flights';
import { payWith } from '../pay/screen';
import { button, cards, heading, leaveBy, openTab, shown } from '../screen';
import { chooseSeat } from '../train/screen';
import { openTrip } from '../trip-detail/screen';

const id = sampleId('trip', '林晓舟', 17);
/**
 * This runs while the tests are being collected, so an id that no sample trip has would stop the
 * whole file before its first test.
 */
const { query } = sampleTrips().find(({ approve }) => approve.id === id)!.approve.data;
const day = date(query.destinationPlacesInfo![0].leaveDate);

const kinds = [
  {
    name: 'flight',
    leaves: '起飞',
    async choose(page: Page) {
      const offer = flightsOnSale(page).first();
      await toggle(offer);
      await reserve(offer, 'Y');
    },
    giveReason: (page: Page) => chooseReason(page, '个人原因'),
    refunded: '机票退票申请已提交',
  },
  {
    name: 'train',
    leaves: '出发',
    async choose(page: Page) {
      await openTab(page, '火车');
      await chooseSeat(page, '二等座');
    },
    // The shared body awaits this step for both kinds, and the train's refund continues without a
    // reason.
    giveReason: async () => {},
    refunded: '火车退票申请已提交',
  },
];

for (const timezoneId of ['America/New_York', 'Asia/Tokyo']) {
  test.describe(`on a phone in ${timezoneId}`, () => {
    test.use({ timezoneId });

    for (const { name, leaves, choose, giveReason, refunded } of kinds) {
      test(`a ${name} is searched, booked, paid and refunded in the time zone of its trip`, async ({
        page,
        signIn,
        control,
        server,
      }) => {
        await openTrip(page, signIn, id);
        await leaveBy(button(page, /^预订交通/).first());
        await choose(page);
        const [search] = await control.calls(`POST /chengfan-tmc/${name}/list`);
        expect(search.body).toMatchObject({ date: day.format('YYYY-MM-DD') });

        await submitForm(page);
        const [order] = await control.calls(`POST /chengfan-tmc/${name}/order/create`);
        // Taken from what the app sent, not from a page, so the later checks compare the screens
        // with the booked time.
        const departure = date((order.body as { departureTime: string }).departureTime);
        expect(departure.format('YYYY-MM-DD')).toBe(day.format('YYYY-MM-DD'));
        await payWith(page, '差旅授信');
        await expect(heading(page, '支付成功')).toBeVisible();
        server.clock.advance(5);

        await leaveBy(button(page, '查看订单'));
        const card = cards(page).first();
        await expect(card).toContainText(`${departure.format('YYYY-MM-DD HH:mm')} ${leaves}`);
        await leaveBy(card.getByText(leaves));
        await leaveBy(button(page, '退票'));
        // The square brackets keep `周.\s*` out of the date formatting, so it reaches the RegExp as
        // a pattern. A departure on 14 March at 08:30 gives `03月14日 周.\s*08:30`, which fits
        // whatever the weekday is.
        await expect(shown(page, 'journey-ends')).toContainText(
          new RegExp(departure.format('MM月DD日 [周.\\s*]HH:mm')),
        );
        await giveReason(page);
        await button(page, '确认退票').click();
        await expect(heading(page, refunded)).toBeVisible();
      });
    }
  });
}
