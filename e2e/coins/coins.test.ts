/*
 * Checks that a list loaded in pages recovers from errors on the first and on a later page, and
 * that converting points sends one request per intended conversion.
 */
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { button, doubleTap, expectToast, openTab, shownText } from '../screen';
import { openLine } from '../workshop/line';

test('the list of coin changes loads completely, and the user can retry a failed page', async ({
  page,
  signIn,
  control,
}) => {
  const match = 'model.call staff.getCoinAccountChanges';
  const error = { code: -500, msg: '系统错误' };
  await control.rules([{ match, error }]);
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  await button(page, /帆币/).filter({ hasText: '1.2万+' }).click();
  await expect(button(page, '重新加载')).toBeVisible();
  // Rules apply in order. The first lets one request pass, so the first page loads, and the second
  // makes the next page fail.
  await control.rules([
    { match, times: 1 },
    { match, error },
  ]);
  await button(page, '重新加载').click();

  const rows = button(page, /^周/);
  await rows.nth(9).scrollIntoViewIfNeeded();
  const retry = button(page, '加载失败，点击重试');
  await expect(retry).toBeVisible();
  await control.rules([]);
  await retry.click();
  // Each scroll to the last loaded row requests the next page. With ten rows a page, 34 rows end
  // at the indexes 19, 29 and 33.
  for (const last of [19, 29, 33]) await rows.nth(last).evaluate((row) => row.scrollIntoView());
  await expect(shownText(page, '没有更多')).toBeVisible();
  await expect(rows).toHaveCount(34);
  await lookOver(page);
});

test('a double tap converts points to coins only once', async ({ page, signIn, control }) => {
  const match = 'model.call staff.score2Coin';
  await openLine(page, signIn, '积分兑换帆币');
  const [entry, convert] = [page.getByLabel('兑换帆币数量(个)'), button(page, '立即兑换')];
  await entry.fill('9999999');
  await convert.click();
  await expectToast(page, /积分.*不足/);

  await entry.fill('25');
  await doubleTap(convert);
  await expect(convert).toBeHidden();
  // One call is the refused attempt with 9999999, the other comes from the double tap.
  expect(await control.calls(match)).toHaveLength(2);
});
