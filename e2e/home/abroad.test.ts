import { daysFromToday } from '../../src/shared/dates';
import { expect, test } from '../app';
import { button, leaveBy } from '../screen';

test.describe('on a phone in New York', () => {
  test.use({ timezoneId: 'America/New_York' });

  test('the quick search uses the dates of China', async ({ page, signIn, control }) => {
    await signIn('13800000001');
    await control.rules([{ match: 'model.call staff.getValidTripDetails', reply: [] }]);
    await page.goto('./');
    await leaveBy(button(page, '住宿'));
    const sheet = page.locator('ion-modal');
    const [checkIn, checkOut] = [daysFromToday(6), daysFromToday(8)];
    for (const [usual, day] of [
      [daysFromToday(4), checkOut],
      [daysFromToday(3), checkIn],
    ]) {
      await button(page, new RegExp(`日期 ${usual.format('MM月DD日')}$`)).click();
      await sheet.getByRole('button', { name: day.format('YYYY年M月D日'), exact: true }).click();
      await sheet.getByRole('button', { name: '确定' }).click();
      await expect(sheet).toHaveCount(0);
      await expect(button(page, new RegExp(`日期 ${day.format('MM月DD日')}$`))).toBeVisible();
    }
    await button(page, /^住宿城市/).click();
    await button(sheet, 'S').click();
    await button(sheet, '三亚 (海南省)').click();
    await expect(sheet).toHaveCount(0);
    await leaveBy(button(page, '查询'));
    const list = 'POST /chengfan-tmc/hotel/list';
    await expect.poll(async () => (await control.calls(list)).length).toBeGreaterThan(0);
    const conditions = { fromDate: checkIn.toISOString(), toDate: checkOut.toISOString() };
    expect((await control.calls(list))[0].body).toMatchObject({ conditions });
  });
});
