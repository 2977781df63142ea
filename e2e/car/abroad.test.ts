/*
 * Books cars on phones outside China and checks that requests and pages use China's time. One test
 * works with the real time, one with a fixed time ten minutes before midnight in China, and one
 * looks at the order times in the list. Expected texts are computed from UTC plus eight hours, so
 * they don't depend on the time zone of the machine that runs the tests.
 */
import { expect } from '../app';
import { cards, leaveBy, openTab } from '../screen';
import { test } from './car-pages';

/** Month, day and time in China, as in "03-14T23:50". */
const minuteInChina = (time: string) => new Date(Date.parse(time) + 8 * 3_600_000).toISOString().slice(5, 16);
/**
 * Turns "03-14T23:50" into "03月14日 23:50", the form used on the pages.
 */
const shownAs = (time: string) => minuteInChina(time).replace('-', '月').replace('T', '日 ');

for (const [timezoneId, lateEvening] of [
  ['America/New_York', '2027-03-14T23:50+08:00'],
  // Daylight saving time has begun or ended here on the same day.
  ['Europe/London', '2027-03-28T23:50+08:00'],
  ['Pacific/Auckland', '2027-04-03T23:50+08:00'],
]) {
  // Crosses midnight in China: 23:50 on 14 March becomes 00:20 on 15 March, which is
  // 2027-03-14T16:20:00.000Z here.
  const halfAnHourLater = new Date(Date.parse(lateEvening) + 30 * 60_000).toISOString();

  test.describe(`on a phone in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('a car is booked for the right time in China', async ({ page, car }) => {
      await car.openLocated();
      await openTab(page, '预约');
      await car.button('选择用车时间').click();
      // Read before 确定 is pressed, so time spent on the following steps can't make the lower limit
      // too late.
      const earliest = Date.now() + 29 * 60_000;
      await leaveBy(car.button('确定'));
      await car.choose('请输入终点', '北京南站');
      await page.getByRole('checkbox', { name: '滴滴' }).click();
      await car.button('立即叫车 (1)').click();
      await expect(car.title('等待接单')).toBeVisible();

      const [{ departAt }] = (await car.sent('/order/create')) as { departAt: string }[];
      expect(departAt).toMatch(/:00\+08:00$/);
      // The sent time is a whole minute, so the limits leave some room. If 确定 is pressed at
      // 10:00:30, `earliest` is 10:29:30, and times between 10:28:30 and 10:34:30 pass.
      expect(Date.parse(departAt)).toBeGreaterThan(earliest - 60_000);
      expect(Date.parse(departAt)).toBeLessThan(earliest + 5 * 60_000);
      // The estimate must be for the same moment as the order. The array also has to match in
      // length, so a second estimate would fail.
      expect(await car.sent('/order/estimate-list')).toMatchObject([{ departTime: departAt }]);

      await car.back();
      await expect(car.text(`您预约的${shownAs(departAt)}的用车订单`)).toBeVisible();
      await leaveBy(car.button('不进入'));
      await expect(car.button(shownAs(departAt))).toBeVisible();
    });

    test('shortly before midnight in China, a car is booked for the next day', async ({ page, car }) => {
      await page.clock.setFixedTime(lateEvening);
      await car.openLocated();
      await openTab(page, '预约');
      await car.button('选择用车时间').click();
      await leaveBy(car.button('确定'));
      await expect(car.button(shownAs(halfAnHourLater))).toBeVisible();
      await car.choose('请输入终点', '北京南站');
      await page.getByRole('checkbox', { name: '滴滴' }).click();
      await car.button('立即叫车 (1)').click();
      await expect(car.text(`已预约 ${shownAs(halfAnHourLater)} 用车`)).toBeVisible();
      const [{ departAt }] = (await car.sent('/order/create')) as { departAt: string }[];
      // Both sides are brought to UTC, because the app sends the offset +08:00.
      expect(new Date(departAt).toISOString()).toBe(halfAnHourLater);
    });

    test("the list shows the order times of rides in China's time zone", async ({ page, car }) => {
      const now = () => minuteInChina(new Date().toISOString()).replace('T', ' ');
      await car.openLocated();
      const before = now();
      await car.call();
      // The minute may change during the call, so the time before and the time after are both
      // accepted. The hyphen in front is the one that follows the year in the list.
      const called = new RegExp(`-(${before}|${now()})`);
      await car.open('用车订单');
      await expect(cards(page).first()).toContainText(called);
    });
  });
}
