import { expect, sentTo, test } from '../app';
import { lookOver } from '../look-over';
import { answer, button, cards, leaveBy } from '../screen';
import { openLine } from '../workshop/line';
import { priceOn } from './screen';

test('the user compares flights and trains for a journey, and starts a booking', async ({ page, signIn, control }) => {
  await openLine(page, signIn, '出行方式');
  const ways = cards(page);
  await expect(ways.first()).toContainText(/\d\d:\d\d.*\d+小时\d+分.*[12]家供应商\s*￥[\d.]+\s*起\/人/);
  await expect(page.getByText(/最晚到达 \d\d月\d\d日 10:00/)).toBeVisible();

  await button(page, '排序').click();
  await answer(page, '价格排序');
  const fares = await Promise.all((await ways.all()).map(priceOn));
  expect(fares).toEqual([...fares].sort((a, b) => a - b));

  await ways.last().getByRole('button', { name: '起/人' }).click();
  const seller = ways.last().getByRole('listitem').first();
  await expect(seller).toContainText(/(经济舱|二等座|硬卧)\s*￥[\d.]+\/人/);
  await expect(seller.getByRole('img', { name: /商旅$/ })).toBeVisible();
  await lookOver(page);
  await leaveBy(button(seller, '预订'));

  await page.goBack();
  await expect(page.getByText('未及时预订会导致该行程无票')).toBeVisible();
  await expect(ways.getByRole('listitem')).toHaveCount(0);
  await expect.poll(() => sentTo(control, 'company.getCommonSupplier')).toHaveLength(2);
});

test('the loading overlay closes after a failure, and without a travel policy all offers appear', async ({
  page,
  signIn,
  control,
}) => {
  const rules = [
    { match: 'model.call staff.getTravelPolicy', reply: false },
    { match: 'company.getCommonSupplier', error: { code: -500, msg: '系统繁忙' } },
  ];
  const timeout = { match: 'travelBudget.getTrafficsData', hold: true, error: { code: -500, msg: '查询超时' } };
  await control.rules([timeout, ...rules]);
  await openLine(page, signIn, '出行方式');
  await expect(page.getByText('获取飞机,火车信息列表中.....')).toBeVisible();
  await control.release();
  await button(page, '重新加载').waitFor();
  await control.rules(rules);
  await button(page, '重新加载').click();
  await expect(cards(page).first()).toContainText('0家供应商');
  expect(await control.calls('travelBudget.getTripTravelPolicy')).toEqual([]);
});

test('a dialog shows the data of a passenger to confirm', async ({ page, signIn }) => {
  await openLine(page, signIn, '确认乘机人');
  await expect(page.locator('.cf-dialog p')).toHaveText(['姓名 林晓舟', '姓 LIN', '名 XIAOZHOU', '护照 E20001379']);
  await button(page, '返回修改').click();
  await expect(page.getByText('请确认乘机人信息')).toHaveCount(0);
});
