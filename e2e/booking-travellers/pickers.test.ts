/*
 * These tests use the pickers for sorting, filters, cities and the dates of a stay, and read the
 * returned value from `result`. They separate choices that take effect with one tap from those
 * that need a confirmation. The workshop page keeps a confirmed filter, so the steps of the filter
 * test build on each other and their order matters.
 */
import { expect } from '../app';
import { lookOver } from '../look-over';
import { answer, button, expectToast, leaveBy, modal } from '../screen';
import { test } from './dialogs';

test('a sort order applies at once, and a filter only after a confirmation', async ({ page, result }) => {
  const box = (name: string) => modal(page).getByRole('checkbox', { name });
  await button(page, '排序').click();
  await answer(page, '耗时最短');
  // The result appears without a tap on a confirmation button.
  await expect(result).toHaveText('0');

  await button(page, '筛选').click();
  await box('厦门航空').click();
  await leaveBy(button(page, '确定'));
  await expect(result).toContainText('"planeTime":["0"],"airCompany":["厦门航空"]');
  await button(page, '筛选').click();
  await button(page, '重置').click();
  await expect(box('厦门航空')).not.toBeChecked();
  // The reset was only a draft in the dialog. Cancelling drops it, so 厦门航空 is still in the next
  // result.
  await leaveBy(button(modal(page), '取消'));

  await page.getByLabel('筛选火车').check();
  await button(page, '筛选').click();
  await box('杭州东').click();
  await lookOver(page);
  await leaveBy(button(page, '确定'));
  // The filter for trains adds its station and leaves the airline from the flight filter
  // unchanged.
  await expect(result).toContainText(/"startStation":\["杭州东"\].*"airCompany":\["厦门航空"\]/);
  await button(page, '筛选').click();
  await button(page, '重置').click();
  await leaveBy(button(page, '确定'));
  // A confirmed reset in the train dialog also clears the airline, which was chosen in the flight
  // dialog.
  await expect(result).toContainText(/"trainSeat":\["3"\].*"startStation":\["0"\].*"airCompany":\["0"\]/);
});

test('the user chooses a city by its first letter, and a sort order for the orders', async ({ page, result }) => {
  await button(page, '城市').click();
  await expect(page.getByRole('heading', { name: '出发地/目的地' })).toBeVisible();
  await button(page, 'H').click();
  await lookOver(page);
  await button(page, /^哈尔滨\s*\(黑龙江省\)/).click();
  await expect(result).toContainText('"name":"哈尔滨"');

  await button(page, '订单排序').click();
  await expect(page.getByRole('radio', { name: '最近出发' })).toBeChecked();
  await lookOver(page);
  await page.getByRole('radio', { name: '默认' }).click();
  // One tap on the option returns it and needs no confirmation.
  await expect(result).toHaveText('{"name":"默认","value":"bookTime"}');
});

test('the dates of a stay can only change within the allowed days, and closing the page cancels the change', async ({
  page,
  result,
}) => {
  // Days outside the allowed range are shown but disabled, so the counts below cover just the days
  // that can be chosen.
  const days = modal(page).locator('[data-day]:enabled');
  const open = (name: string) => page.getByRole('group', { name }).getByRole('button').click();
  // `day` is an index from 0 to 4 in the five allowed arrival days.
  async function checkInOn(day: number) {
    await open('入住');
    await expect(days).toHaveCount(5);
    await days.nth(day).click();
    await leaveBy(button(page, '确定'));
  }

  await button(page, '入住日期').click();
  await expect(page.getByText('共2晚')).toBeVisible();
  await lookOver(page);
  // Index 4 is the last allowed day. No day is left for the departure, and the old departure is no
  // longer after the arrival, so both the picker and the confirmation refuse.
  await checkInOn(4);
  await open('离店');
  await expectToast(page, '没有可选的日期');
  await button(page, '确认').click();
  await expectToast(page, '离店日期要大于入住日期');
  // From the first of five days, four later ones remain. The last of them makes a stay of four
  // nights.
  await checkInOn(0);
  await open('离店');
  await expect(days).toHaveCount(4);
  await days.last().click();
  await leaveBy(button(page, '确定'));
  await expect(page.getByText('共4晚')).toBeVisible();
  await button(page, '确认').click();
  await expect(result).toHaveText(/^{"startDate":".+","endDate":".+"}$/);

  // The title bar's button still works while the dialog for the dates is open.
  await button(page, '入住日期').click();
  // The four nights confirmed before don't carry over: the page starts with two nights again.
  await expect(page.getByText('共2晚')).toBeVisible();
  await button(page, '收起日期').click();
  await expect(result).toHaveText('false');

  await button(page, '入住日期').click();
  await open('入住');
  await expect(days).toHaveCount(5);
  // An ordinary click would wait because the open dialog covers the button, so the event is sent
  // directly to it.
  await page.getByText('收起日期').dispatchEvent('click');
  // Closing the page must take the dialog on top of it away too.
  await expect(modal(page)).toHaveCount(0);
});
