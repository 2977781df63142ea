/*
 * Tests that run the pickers on phones outside China, with the calendar and wheels of the page in
 * New York and the phone's own date picker in Tokyo. Both start from the same fixed moment and
 * compare the text in a field with the value that the page reports.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { FakeShell } from '../fake-shell';

// Pickers use China's time or the time zone of their field, not that of the phone.

const field = (page: Page, label: string) => page.locator('.cf-field', { hasText: label }).getByRole('button');
const told = (page: Page) => page.getByRole('status', { name: '得到的时间' });

async function openPickers(page: Page): Promise<void> {
  // The same moment is 21:20 on 26 February in New York and 11:20 on 27 February in Tokyo. It is
  // set before the page loads, so the initial values already use it.
  await page.clock.setFixedTime('2024-02-27T10:20:30+08:00');
  await page.goto('./#/workshop/PickersPage');
}

test.describe('on a phone in New York', () => {
  test.use({ timezoneId: 'America/New_York' });

  test('calendar and wheels return the selected time, also for a field with its own time zone', async ({ page }) => {
    await openPickers(page);
    const sheet = page.locator('ion-modal');
    const confirm = async () => {
      await sheet.getByRole('button', { name: '确定' }).click();
      await expect(sheet).toHaveCount(0);
    };
    await field(page, '最晚到达').click();
    // On the phone it is still 26 February, but in China that day is over.
    await expect(sheet.getByRole('button', { name: '2024年2月26日' })).toBeDisabled();
    await sheet.getByRole('button', { name: '2024年2月27日 今天' }).click();
    await expect(sheet.getByText('2月27日 周二 10:20')).toBeVisible();
    // In New York, the clocks skip an hour on this day.
    await sheet.getByRole('button', { name: '2024年3月10日' }).click();
    await confirm();
    await expect(field(page, '最晚到达')).toHaveAccessibleName('03月10号 10:20');

    await field(page, '纽约').click();
    await sheet.getByRole('spinbutton', { name: '时' }).press('ArrowDown');
    await confirm();
    await expect(field(page, '纽约')).toHaveText('02-27 11:20');
    // The field shows 11:20 in China, which is 22:20 of the previous day at the offset -05:00.
    await expect(told(page)).toHaveText('"2024-02-26T22:20:30-05:00"');
  });
});

test.describe('on a phone in Tokyo', () => {
  test.use({ timezoneId: 'Asia/Tokyo' });

  test('the date picker of the phone shows and returns the time of China', async ({ page }) => {
    const phone = await FakeShell.install(page);
    await openPickers(page);
    // The phone's picker will answer with 09:30 in Tokyo.
    phone.pickedDate = new Date('2024-03-02T09:30:00+09:00');
    await field(page, '纽约').click();
    await expect(field(page, '纽约')).toHaveText('03-02 09:30');
    // The digits 09:30 are taken as China's time, so the result is 01:30 UTC and not the 00:30 UTC
    // that the phone returned.
    await expect(told(page)).toHaveText('"2024-03-02T01:30:00.000Z"');
    // The phone is given 01:20:30 UTC, because that is when a clock in Tokyo shows 10:20:30, the
    // current time in China.
    expect(phone.callsOf('pickDate')).toEqual([
      [expect.objectContaining({ date: expect.stringMatching(/^2024-02-27T01:20:30/) })],
    ]);
  });
});
