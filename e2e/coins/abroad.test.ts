/*
 * Runs the same checks in a time zone behind China and in one ahead of it, so an error in either
 * direction shows. Dates of cards and the time left for a payment must not depend on the phone.
 */
import { expect, test } from '../app';
import { button, cards, leaveBy, openTab } from '../screen';
import { openLine } from '../workshop/line';

/**
 * Adds 8 hours, so the digits are China's time although the text still ends in Z: 20:00 on 31 May
 * in UTC becomes 04:00 on 1 June.
 */
const inChina = (time: string | number) => new Date(new Date(time).getTime() + 8 * 3_600_000).toISOString();

for (const timezoneId of ['America/New_York', 'Asia/Tokyo']) {
  test.describe(`on a phone in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('coins, cards and payments use the time of China', async ({ page, signIn, control }) => {
      await signIn('13800000002');
      await page.goto('./');
      await openTab(page, '我的');
      const listed = page.waitForResponse(/ticket\/list$/);
      await leaveBy(button(page, /我的卡包/));
      const [{ endDate }] = (await (await listed).json()).resultData;
      const [year, month, day] = inChina(endDate).split(/[-T]/);
      await expect(cards(page).first()).toContainText(`有效期${year}年${month}月${day}日`);

      // A time from the servers without a time zone is in China's time.
      const createDate = inChina(Date.now() - 60_000)
        .slice(0, 19)
        .replace('T', ' ');
      const reply = { createDate, amount: 12800, payModes: ['ALIPAY'] };
      await control.rules([{ match: 'POST /chengfan-pay/trade/getTradeRecord', reply }]);
      await openLine(page, signIn, '支付三张火车票');
      // The order is one minute old. Reading its time in the phone's zone would be wrong by at
      // least an hour.
      await expect(page.getByRole('timer')).toHaveText(/请您在 3分\d+秒 内支付订单/);
    });
  });
}
