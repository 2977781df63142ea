/*
 * Checks a hotel search for a trip that began two days ago and was then prolonged. A search can't
 * start in the past, so it must run from today to the new end of the trip. The test reaches the
 * hotel list in two ways, from the home page and from the page of the trip, and expects the same
 * dates from both before it books a room.
 */
import { chinaTime } from '../../local-server/core/samples';
import { codeOf } from '../../local-server/world/cities';
import { daysFromToday } from '../../src/shared/dates';
import { expect, test } from '../app';
import { applicant } from '../approval/screen';
import { button, leaveBy, shown } from '../screen';
import { replaceTrip, trips } from '../trip-detail/screen';
import { createRequest, fillIn, listRequest, sent } from './hotels';

test('if a booked trip is prolonged after its first night, only the nights from today on are searched and booked', async ({
  page,
  signIn,
  server,
  control,
}) => {
  const stay = { destinationPlace: codeOf('深圳'), reason: '客户延长了会议' };
  // The trip runs from 18:00 two days ago to 09:00 in two days, in Chinese time. Of its four
  // nights, two are still to come.
  const times = { latestArrivalDateTime: chinaTime(-2, 18), earliestGoBackDateTime: chinaTime(2, 9) };
  const trip = await replaceTrip(server, trips.booked, { destinationPlacesInfo: [{ ...stay, ...times }] });

  const [today, checkOut] = [daysFromToday(0), daysFromToday(2)];
  const [from, to] = [today, checkOut].map((day) => day.format('MM月DD日'));
  const hotel = shown(page, 'hotel-row').first();
  // Checks the displayed dates and the request, because either could be right without the other.
  const expectSearch = async () => {
    await expect(hotel).toBeVisible();
    await expect(button(page, /^住 /)).toHaveText(new RegExp(`住 ${from}\\s+离 ${to}`));
    const conditions = { fromDate: today.toISOString(), toDate: checkOut.toISOString() };
    expect(await sent(control, listRequest)).toMatchObject({ conditions });
  };
  await signIn(applicant);
  await page.goto('./');
  await leaveBy(button(page, '住宿'));
  await leaveBy(button(page, '查询'));
  await expectSearch();

  await page.goto(`./#/trip/trip-list-detail/${trip}/1`);
  // The traveller still needs the room of this night, although its order doesn't fit the trip.
  await expect(page.getByText('仍需要的请勿重复预订')).toBeVisible();
  await leaveBy(button(page, /^预订住宿/));
  await expectSearch();
  // Each of the two ways has made exactly one search, so the second check didn't just see the
  // request of the first.
  expect(await control.calls(listRequest)).toHaveLength(2);

  await leaveBy(hotel);
  await expect(button(page, /^入住/)).toContainText('共2晚');
  await fillIn(page);
  await button(page, '提交').click();
  await expect(button(page, '确认支付')).toBeVisible();
  // The order must start today as well, not on the first day of the trip.
  expect(await sent(control, createRequest)).toMatchObject({ checkInDate: today.format('YYYY-MM-DD') });
});
