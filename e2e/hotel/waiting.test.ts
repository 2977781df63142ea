import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { pressBrowserBack } from '../navigation/browser-back';
import { back, button, expectToast, heading, leaveBy, shownText } from '../screen';
import { createRequest, detailRequest, fillIn, openList, rates, rooms, rows, unfold } from './hotels';

// Tests with answers that come late or never.

const cover = (page: Page) => page.locator('.page-cover');

test('the user can leave a hotel that loads slowly, and open another one', async ({ page, signIn, control }) => {
  await openList(page, signIn);
  await control.rules([{ match: detailRequest, times: 1, hold: true }]);
  const names = await rows(page).locator('b.cf-cut').allTextContents();
  await leaveBy(rows(page).first());
  await expect(page.getByRole('status', { name: '加载中' })).toBeVisible();
  await expect(shownText(page, '暂无评分')).toHaveCount(0);
  await back(page);
  await leaveBy(rows(page).nth(1));
  await expect(heading(page, names[1])).toBeVisible();
  await control.release();
  await unfold(page);
  await expect(rates(page).first()).toBeVisible();
  await expect(heading(page, names[1])).toBeVisible();
});

test("a slow order is sent only once, and the user can't leave the page", async ({ page, signIn, control }) => {
  await openList(page, signIn);
  await leaveBy(rows(page).first());
  await fillIn(page);
  await control.rules([{ match: createRequest, times: 1, hold: true }]);
  await button(page, '提交').click();
  await expect(cover(page)).toBeVisible();
  for (let presses = 0; presses < 2; presses++) await pressBrowserBack(page);
  await expect(cover(page)).toBeVisible();
  await control.release();
  await expect(page.getByRole('radio', { name: '差旅授信' })).toBeVisible();
  expect(await control.calls(createRequest)).toHaveLength(1);
});

test('after a timeout, the user can open the hotel with another tap', async ({ page, signIn, control }) => {
  await page.clock.install();
  await openList(page, signIn);
  await back(page);
  await control.rules([{ match: 'POST /api/v1/staff/byIds', times: 2, drop: true }]);
  await leaveBy(button(page, /^预订住宿/));
  await rows(page).first().click();
  await page.clock.fastForward(20_000);
  await expectToast(page, '连接超时，请重试');
  await leaveBy(rows(page).first());
  await expect(rooms(page).first()).toBeVisible();
});

test('if the script of the map never loads, the user can load it again', async ({ page, signIn }) => {
  await page.clock.install();
  await openList(page, signIn);
  const script = '**/baidu-maps.js*';
  await page.route(script, () => {}, { times: 1 });
  const asked = page.waitForRequest(script);
  await leaveBy(button(page, '地图'));
  await asked;
  await expect(page.getByRole('status').filter({ hasText: '加载中' })).toBeVisible();
  await page.clock.fastForward(20_000);
  await button(page, '重新加载').click();
  await expect(page.locator('app-map [style*="hotel-mark"]').first()).toBeVisible();
});
