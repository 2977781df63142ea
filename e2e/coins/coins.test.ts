import { expect, test } from '../app';

test('coin records load to their end, and a failed page is asked for again', async ({ page, signIn, control }) => {
  const match = 'model.call staff.getCoinAccountChanges';
  const error = { code: -500, msg: '系统错误' };
  await control.rules([
    { match, error, times: 1 },
    { match, times: 1 },
    { match, error, times: 1 },
  ]);
  await signIn('13800000002');
  await page.goto('./');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: /帆币/ }).filter({ hasText: '1.2万+' }).click();
  await page.getByRole('button', { name: '重新加载' }).click();

  const rows = page.getByRole('button', { name: /^周/ });
  await rows.nth(9).scrollIntoViewIfNeeded();
  await page.getByRole('button', { name: '加载失败，点击重试' }).click();
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(page.getByText('没有更多')).toBeVisible({ timeout: 300 });
  }).toPass();
  await expect(rows).toHaveCount(34);
});

test('points become coins once, however often the button is tapped', async ({ page, signIn, control }) => {
  const match = 'model.call staff.score2Coin';
  await signIn('13800000002');
  await page.goto('./#/workshop/lines');
  await page.getByRole('button', { name: '积分兑换帆币' }).click();
  const [entry, convert] = [
    page.getByLabel('兑换帆币数量(个)'),
    page.getByRole('button', { name: '立即兑换', exact: true }),
  ];
  await entry.fill('9999999');
  await convert.click();
  await expect(page.getByText(/积分.*不足/)).toBeVisible();

  await control.rules([{ match, delay: 300 }]);
  await entry.fill('25');
  await convert.dblclick();
  await expect(convert).toBeHidden();
  expect(await control.calls(match)).toHaveLength(2);
});
