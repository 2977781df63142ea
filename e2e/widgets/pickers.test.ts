/*
 * Browser tests for the pickers of a workshop page: calendars with and without a time, wheels for
 * a date of birth, and searches for people. Each test starts with a fresh page at the same fixed
 * time, which decides which days are in the past. The tests open a field, change the choice by
 * touch, keyboard or scrolling, and read the result from the field or the open sheet. Several also
 * measure the layout, as the selected day has to stay visible in both orientations.
 */
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { Keys } from '../keys';
import { lookOver } from '../look-over';
import { button, leaveBy } from '../screen';

test.beforeEach(async ({ page }) => {
  // Set before the page loads, so that today is 27 February 2024 and the time is 10:20 from the
  // start.
  await page.clock.setFixedTime('2024-02-27T10:20:30+08:00');
  await page.goto('./#/workshop/PickersPage');
});

const field = (page: Page, label: string) => page.locator('.cf-field', { hasText: label }).getByRole('button');

test('a day and a time are selected in a calendar, but not in the past', async ({ page }) => {
  const arrival = field(page, '最晚到达');
  await expect(arrival).toHaveText('');
  // The button has no text of its own, so its value can only be read from the accessible name.
  await expect(arrival).toHaveAccessibleName('03月01号 09:30');
  await arrival.click();
  const sheet = page.locator('ion-modal');
  await sheet.getByRole('button', { name: '2024年3月2日' }).click();
  await sheet.getByRole('spinbutton', { name: '时' }).press('ArrowDown');
  await expect(sheet.getByText('3月2日 周六 10:30')).toBeVisible();
  await lookOver(page);
  await sheet.getByRole('button', { name: '取消' }).click();
  await expect(sheet).toHaveCount(0);
  // The sheet had already shown 3月2日 10:30, but cancelling must not pass that on to the field.
  await expect(arrival).toHaveAccessibleName('03月01号 09:30');

  // The button covers the label, so the click has to be forced.
  await page.getByText('最晚到达').click({ force: true });
  await expect(sheet.getByRole('button', { name: '2024年2月26日' })).toBeDisabled();
  const today = sheet.getByRole('button', { name: '2024年2月27日 今天' });
  await today.click();
  // The field held 09:30, which has already passed today, so the time moves up to the current
  // 10:20.
  await expect(sheet.getByText('2月27日 周二 10:20')).toBeVisible();
  // The right arrow goes to 28 February, and the down arrow a week further to 6 March, since 2024
  // is a leap year. Enter then selects that day.
  await today.press('ArrowRight');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await sheet.getByRole('button', { name: '确定' }).click();
  await expect(arrival).toHaveAccessibleName('03月06号 10:20');
});

test('the Tab key goes to one day of the calendar, and other keys move between the days', async ({ page }) => {
  const keys = new Keys(page);
  await keys.press(field(page, '最晚到达'));
  // Out of all days, the Tab key reaches the selected one.
  await keys.goTo(button(page, '2024年3月1日'));
  // Weeks run from Sunday to Saturday, so End goes from Friday 1 March to the 2nd, and Home from
  // the 9th to the 3rd. A month before 3 March lies in the past, so PageUp stops at today.
  for (const [key, day] of [
    ['End', '2024年3月2日'],
    ['ArrowDown', '2024年3月9日'],
    ['Home', '2024年3月3日'],
    ['PageUp', '2024年2月27日 今天'],
    ['PageDown', '2024年3月27日'],
  ]) {
    await page.keyboard.press(key);
    await expect(button(page, day)).toBeFocused();
  }
  // Goes beyond the months that the calendar shows at first.
  for (let month = 0; month < 13; month++) await page.keyboard.press('PageDown');
  // Thirteen months after 27 March 2024.
  await expect(button(page, '2025年4月27日')).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('spinbutton', { name: '时' })).toBeFocused();
  // Leads back to the day that had the focus, and not to the selected one. Enter then selects it,
  // and the time stays at 09:30.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await expect(page.getByText('2025年4月27日 周日 09:30')).toBeVisible();
});

test('in landscape mode, the calendar shows four weeks next to the time', async ({ page }) => {
  await page.setViewportSize({ width: 844, height: 390 });
  await field(page, '最晚到达').click();
  await expect(page.getByRole('spinbutton', { name: '分' })).toBeInViewport({ ratio: 1 });
  // Puts the week of the 13th in the middle, so that the check doesn't depend on where the
  // calendar opens.
  await button(page, '2024年3月13日').evaluate((day) => day.scrollIntoView({ block: 'center' }));
  // 3 March is a Sunday and 30 March a Saturday, so these are the first and the last of 28 days. A
  // tenth of a day may be cut off.
  for (const day of [3, 30]) await expect(button(page, `2024年3月${day}日`)).toBeInViewport({ ratio: 0.9 });
  await expect(button(page.locator('ion-modal'), '确定')).toBeInViewport({ ratio: 1 });
});

test('a calendar opens with the selected day visible, no half-hidden week and no empty space at the end', async ({
  page,
}) => {
  for (const label of ['离店日期', '发票日期']) {
    await field(page, label).click();
    const sheet = page.locator('ion-modal');
    await expect(sheet.locator('[data-day][aria-pressed="true"]')).toBeInViewport({ ratio: 1 });
    const coveredParts = () =>
      sheet.locator('.months').evaluate((months) => {
        // The month's heading covers the top of the list, so days become visible only below its
        // lower edge.
        const edge = months.getBoundingClientRect().top + months.querySelector('h3')!.offsetHeight;
        const days = [...months.querySelectorAll('[data-day]')].map((day) => day.getBoundingClientRect());
        // Counts days that the edge cuts through, with one pixel of tolerance. With the edge at
        // 100, a day from 80 to 120 counts, but one from 99.5 to 140 doesn't.
        return days.filter(({ top, bottom }) => top < edge - 1 && bottom > edge + 1).length;
      });
    // Repeated until it holds, since the calendar may still be scrolling into place.
    await expect.poll(coveredParts, label).toBe(0);
    const roomBelow = await sheet.locator('.months').evaluate((months) => {
      const lastDay = [...months.querySelectorAll('[data-day]')].at(-1)!;
      return months.getBoundingClientRect().bottom - lastDay.getBoundingClientRect().bottom;
    });
    // Measures the gap between the last day and the lower end of the list, which must stay under 8
    // pixels.
    expect(roomBelow, label).toBeLessThan(8);
    await leaveBy(button(sheet, '取消'));
  }
});

test('the selected day stays visible after the phone is rotated', async ({ page }) => {
  await field(page, '发票日期').click();
  const sheet = page.locator('ion-modal');
  const upright = page.viewportSize()!;
  // Turns the phone to landscape and back, as the day could get lost in either direction.
  for (const size of [{ width: 844, height: 390 }, upright]) {
    await page.setViewportSize(size);
    await expect(sheet.locator('[data-day][aria-pressed="true"]')).toBeInViewport({ ratio: 1 });
  }
});

test('earlier months are added above the visible ones', async ({ page }) => {
  await field(page, '发票日期').click();
  await page.getByRole('button', { name: '更早的日期' }).click();
  // The last day of the added month and the first day of the old one are both visible, so the list
  // must not jump when months are inserted above.
  await expect(page.getByRole('button', { name: '2023年1月31日' })).toBeInViewport();
  await expect(page.getByRole('button', { name: '2023年2月1日' })).toBeInViewport();
});

test('a date of birth is selected with wheels', async ({ page }) => {
  const birthday = field(page, '出生日期');
  await birthday.click();
  // The exact name keeps the wheel apart from others whose names merely contain it.
  const wheel = (name: string) => page.getByRole('spinbutton', { name, exact: true });
  await wheel('年').getByText('1983').click();
  await expect(wheel('年')).toHaveAttribute('aria-valuenow', '1983');
  /** Turns the wheels like a finger. They are still moving when this returns. */
  const spin = (month: number, day: number, thenConfirm = false) =>
    page.locator('ion-modal').evaluate(
      (sheet, { month, day, thenConfirm }) => {
        // A row is 40 pixels high and the first one is at 0, so March is at 80 and the 10th at
        // 360.
        sheet.querySelector('[aria-label="月"]')!.scrollTo(0, (month - 1) * 40);
        sheet.querySelector('[aria-label="日"]')!.scrollTo(0, (day - 1) * 40);
        // Clicks within the same script as the scrolling, which leaves the wheels no time to
        // settle.
        if (thenConfirm) sheet.querySelector<HTMLElement>('footer button')!.click();
      },
      { month, day, thenConfirm },
    );
  await spin(3, 10);
  await expect(page.getByText('1983年3月10日')).toBeVisible();
  await lookOver(page);
  await spin(5, 20, true);
  // The field must get the date the wheels were turned to, and not the 10 March that was shown
  // before.
  await expect(birthday).toHaveAccessibleName('1983年05月20日');
});

test('an approver is searched and selected, and cancelling changes nothing', async ({ page }) => {
  await page.getByRole('button', { name: '审批人' }).click();
  await page.getByPlaceholder('请选择或输入审批人').fill('李雨桐');
  await page.getByPlaceholder('请选择或输入审批人').press('Enter');
  const found = page.locator('ion-modal').getByRole('button', { name: '李雨桐15' });
  await expect(found).toBeVisible();
  await lookOver(page);
  await found.click();
  await expect(page.getByRole('heading', { name: '李雨桐15' })).toBeVisible();

  // Opens the search again with an approver already selected, so that cancelling has something to
  // preserve.
  await page.getByRole('button', { name: '审批人' }).click();
  await page.getByRole('button', { name: '取消' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('heading', { name: '李雨桐15' })).toBeVisible();
});

test('staff are searched on a separate page', async ({ page }) => {
  await button(page, /整页搜索/).click();
  await page.locator('ion-modal').getByRole('searchbox').fill('李雨桐');
  // The search is started with the Enter key, as no button is clicked for it.
  await page.keyboard.press('Enter');
  await expect(page.locator('ion-modal').getByText('李雨桐15')).toBeVisible();
  await lookOver(page);
});
