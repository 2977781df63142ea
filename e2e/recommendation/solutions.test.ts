import { type JourneyOffer, type StayOffer } from '@models/recommendation/travel-route';
import { type RouteRecord } from '@pages/trip/recommendation/solutions';
import { formatDate } from '@shared/dates';
import { expect, test } from '../app';
import { applicant } from '../approval/screen';
import { shortenTimeouts } from '../shorten-timeouts';
import { lookOver } from '../look-over';
import { fillIn, rows } from '../hotel/hotels';
import { payWith } from '../pay/screen';
import { back, button, expectToast, heading, leaveBy } from '../screen';
import { adoptButton, cardsOf, hotelOn, openChange, openSolutions, path, priceOn, success, tripId } from './screen';

const autoRecommend = `GET ${path(`autoRecommend/${tripId}`)}`;

test('a selected route appears in every solution, even after failed reloads', async ({ page, signIn, control }) => {
  await openSolutions(page, signIn);
  await expect(page.locator('trip-band')).toHaveText(
    /杭州(-\p{Script=Han}+){3}\s*\d\d-\d\d 至 \d\d-\d\d\s*总预算 ¥\d+/u,
  );
  await expect(adoptButton(page)).toBeDisabled();
  await lookOver(page);
  const [stay, otherStay] = [cardsOf(page).nth(1), cardsOf(page, 2).nth(1)];
  const [own, otherOwn] = [await stay.textContent(), await otherStay.textContent()];
  expect(otherOwn).not.toBe(own);

  await stay.locator('.cf-amount').click();
  await expect(otherStay).toHaveText(own!);
  await expect(page.locator('ion-footer')).toHaveText(`￥${await priceOn(stay)} 采纳方案(1)`);

  for (const rule of [{ error: { code: -1, msg: '暂无方案' } }, { status: 500, body: { msg: '推荐服务繁忙' } }]) {
    await control.rules([{ match: autoRecommend, ...rule }]);
    await leaveBy(button(page, '使用说明'));
    await expect(page.getByRole('heading', { name: '轻松一键预订！' })).toBeVisible();
    if (rule.error) await lookOver(page);
    // Only after status 500 does the app repeat the request.
    const asked = (await control.calls(autoRecommend)).length;
    await back(page);
    await expect.poll(() => control.calls(autoRecommend)).toHaveLength(asked + (rule.error ? 1 : 2));
    await expect(otherStay.getByRole('checkbox')).toBeChecked();
  }
  await expectToast(page, '推荐服务繁忙');
  await expect(page.getByText('暂无方案')).toHaveCount(0);

  await stay.getByRole('checkbox').click();
  await expect(otherStay).toHaveText(otherOwn!);
  await expect(page.locator('ion-footer')).toHaveText('￥0 采纳方案(0)');
});

test('a failed load can be tried again, and a trip may have no solutions', async ({ page, signIn, control }) => {
  await control.rules([
    { match: autoRecommend, status: 500, times: 2 },
    { match: autoRecommend, reply: [] },
  ]);
  await signIn(applicant);
  await page.goto(`./#/recommend/${tripId}`);
  await button(page, '重新加载').click();
  await expect(page.getByText('暂无推荐方案')).toBeVisible();
});

for (const [what, rule] of [
  ['refused', { error: { code: -500, msg: '系统繁忙' } }],
  ['never answered', { hold: true }],
] as const) {
  test(`solutions and other offers appear even if the request for a city is ${what}`, async ({
    page,
    signIn,
    control,
  }) => {
    await page.addInitScript(shortenTimeouts);
    await control.rules([{ match: 'place.getCityInfo', ...rule }]);
    await openSolutions(page, signIn);
    await expect(await openChange(page, 1)).toHaveCount(3);
  });
}

test("a tap on a hotel's name opens its details and selects nothing", async ({ page, signIn }) => {
  await openSolutions(page, signIn);
  await hotelOn(cardsOf(page).nth(1)).click();
  const details = page.locator('ion-modal');
  await expect(page.getByRole('dialog', { name: '酒店详情' })).toBeVisible();
  await expect(details).toContainText(/可免费取消.*\d\d月\d\d日入住 \d\d月\d\d日离开 共\d晚\s*22m2 大床 有窗 不含早/);
  await expect(details.getByRole('link', { name: '联系商家' })).toHaveAttribute('href', /^tel:400-/);
  await lookOver(page);
  await details.click({ position: { x: 20, y: 20 } });
  await button(page, '关闭').click();
  await expect(details).toHaveCount(0);
  await expect(adoptButton(page)).toHaveText('采纳方案(0)');
});

test('a hotel that the user has booked by hand is no longer selected, so the other routes can be adopted', async ({
  page,
  signIn,
}) => {
  await openSolutions(page, signIn);
  for (let at = 0; at < 5; at++) await cardsOf(page).nth(at).getByRole('checkbox').click();
  await openChange(page, 2);
  await leaveBy(button(page, '自行预订'));
  await leaveBy(button(page, /^预订住宿/).first());
  await leaveBy(rows(page).first());
  await fillIn(page);
  await button(page, '提交').click();
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
  await page.goBack();
  await expect(heading(page, '澄帆支付')).toBeVisible();
  for (let pages = 0; pages < 5; pages++) await back(page);
  await button(page, '取消').click();
  await expect(adoptButton(page)).toHaveText('采纳方案(4)');
  await leaveBy(adoptButton(page));
  await button(page, '确认提交').click();
  await expect(success(page)).toBeVisible();
});

test('the user replaces a route with an offer from the full list, which has five pages', async ({
  page,
  signIn,
  control,
}) => {
  await openSolutions(page, signIn);
  await openChange(page, 1);
  await expect(page.locator('ion-modal').getByRole('heading', { name: /^杭州-\p{Script=Han}+$/u })).toBeVisible();
  await leaveBy(button(page, '自行预订'));
  await expect(button(page, /^预订住宿/).first()).toBeVisible();
  await page.goBack();
  await button(page, '取消').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(adoptButton(page)).toHaveText('采纳方案(0)');

  const offers = await openChange(page, 2);
  await expect(offers).toHaveCount(3);
  await lookOver(page);
  await hotelOn(offers.first()).click();
  await expect(page.getByRole('dialog', { name: '酒店详情' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('dialog', { name: '酒店详情' })).toHaveCount(0);
  await offers.first().locator('.cf-amount').click();
  await button(page, '查看更多').click();
  await expect(offers).toHaveCount(20);
  await expect(button(page, '查看更多')).toHaveCount(0);
  // The list ignores scrolling while it still adds earlier offers, so the test scrolls repeatedly.
  await expect(async () => {
    await offers.first().scrollIntoViewIfNeeded();
    await offers.last().scrollIntoViewIfNeeded();
    await expect(offers).toHaveCount(100, { timeout: 300 });
  }).toPass({ intervals: [100] });
  await expect(page.locator('ion-infinite-scroll')).toHaveCount(0);
  expect((await control.calls(`POST ${path('changeRouteList')}`)).map(({ body }) => body)).toEqual(
    [0, 1, 2, 3, 4].map((offset) => ({
      id: expect.any(String),
      step: 2,
      type: 2,
      tripPlanId: tripId,
      limit: 20,
      offset,
    })),
  );

  const price = await priceOn(offers.last());
  await offers.last().getByText('入住').click();
  await expect(page.locator('ion-footer')).toHaveText(`￥${price} 采纳方案(1)`);
  await expect(cardsOf(page, 3).nth(1).getByRole('checkbox')).toBeChecked();
});

for (const timezoneId of ['America/New_York', 'Asia/Tokyo']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('departures, arrivals and nights are shown in the time zones of their cities', async ({ page, signIn }) => {
      const newYork = '5128581';
      let [journey, stay] = [] as RouteRecord[];
      // In the changed reply, the journey ends in New York, 37 hours after its start.
      await page.route(`**${path(`autoRecommend/${tripId}`)}`, async (route) => {
        const response = await route.fetch();
        const reply: { data: { routes: RouteRecord[] }[] } = await response.json();
        [journey, stay] = reply.data[0].routes;
        const { departTime } = journey.route as JourneyOffer;
        const nextDay = new Date(Date.parse(departTime) + 37 * 3_600_000).toISOString();
        Object.assign(journey.route, { toCity: newYork, arrivalTime: nextDay });
        await route.fulfill({ response, json: reply });
      });
      await openSolutions(page, signIn);
      const { departTime, arrivalTime } = journey.route as JourneyOffer;
      const { checkInDate, checkOutDate } = stay.route as StayOffer;
      await expect(cardsOf(page).first().locator('.cf-journey b')).toHaveText([
        formatDate(departTime, 'HH:mm'),
        `${formatDate(arrivalTime, 'HH:mm', 'America/New_York')} +1`,
      ]);
      const days = [checkInDate, checkOutDate].map((day) => formatDate(day, 'MM月DD日'));
      await expect(cardsOf(page).nth(1)).toHaveText(new RegExp(`${days[0]}\\s+入住\\s*${days[1]}\\s+离开`));
    });
  });
}
