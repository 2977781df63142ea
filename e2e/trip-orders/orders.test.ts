/*
 * Browser tests for the list of a user's trip orders and for the records of unused tickets, both
 * reached through a line on a workshop page. Rules given to the control object replace chosen
 * answers of the server, while its record of calls shows what the page really asked for. A rule
 * has to be set before the action that sends the request it should catch.
 */
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { answer, back, button, cards, expectToast, leaveBy, scrollToEnd } from '../screen';
import { openLine } from '../workshop/line';

/**
 * Used both to find recorded calls and to make one of them fail, so the two must name the same
 * request.
 */
const listRequest = 'POST /api/v1/order/manage/trip/getOrderListByStaffid';

test('the list keeps its filter and sort order while paging, and resets them at each visit', async ({
  page,
  signIn,
  control,
}) => {
  // Gives undefined while no call was recorded. It is polled below because the request may leave
  // some time after the click.
  const lastQuery = async () => (await control.calls(listRequest)).at(-1)?.body;
  await openLine(page, signIn, '我的出差订单');
  await expect(cards(page)).toHaveCount(20);
  await expect(cards(page).filter({ hasText: '入住' }).first()).toHaveText(/酒店.*\p{sc=Han}+入住 \d\d月\d\d日 离店/u);
  await lookOver(page);

  await button(page, '全部').click();
  await page.getByRole('radio', { name: '已成功' }).click();
  await button(page, '排序').click();
  await page.getByRole('radio', { name: '最早出发' }).click();
  // The whole body is compared, so an extra field would fail. Page 1 shows that a new filter or
  // order starts the list from the beginning.
  await expect.poll(lastQuery).toEqual({
    ...{ staffid: expect.any(String), states: [2, 8, 9], sortBy: 'asc' },
    ...{ pageIndex: 1, pageSize: 20, shielDing: '1' },
  });

  await leaveBy(button(page, /^飞机/).first());
  await expect(page.getByRole('heading', { name: '机票订单详情' })).toBeVisible();
  await back(page);
  await expect(button(page, '全部')).toBeVisible();
  // The states -1, 4 and 12 were not part of the filter 已成功, so finding them again proves that it
  // was dropped.
  await expect.poll(lastQuery).toMatchObject({ sortBy: 'updatetime', states: expect.arrayContaining([-1, 4, 12]) });
});

test('a failed page can be loaded again, and orders appear even if a city fails to load', async ({
  page,
  signIn,
  control,
}) => {
  // This rule has no limit on its number of uses, unlike the one for the list below.
  await control.rules([{ match: 'place.getCityInfo', error: { code: 9, msg: '繁忙' } }]);
  await openLine(page, signIn, '我的出差订单');
  await expect(cards(page)).toHaveCount(20);

  // Set only after the first 20 cards are there, so that the failure hits the second page.
  await control.rules([{ match: listRequest, times: 1, error: { code: 9, msg: '繁忙' } }]);
  await scrollToEnd(page, '加载失败，点击重试');
  await button(page, '加载失败，点击重试').click();
  // Index 20 is the 21st card, the first one of the second page.
  await expect(cards(page).nth(20)).toBeVisible();
  const pages = (await control.calls(listRequest)).map(({ body }) => (body as { pageIndex: number }).pageIndex);
  // Page 2 is asked for twice, once in vain and once by the retry. Later requests are ignored,
  // since more pages may load after that.
  expect(pages.slice(0, 3)).toEqual([1, 2, 2]);
});

test('an unused ticket shows its order, with flight and price in dialogs', async ({ page, signIn }) => {
  await openLine(page, signIn, '未使用记录');
  await expect(page.getByRole('heading', { name: /\S+-\S+\s共有\d+条未使用的记录/ })).toBeVisible();
  await button(page, '使用').first().click();
  await expect(page.getByText(/票号 999-/)).toBeVisible();

  const dialog = page.locator('ion-modal');
  await button(page, '航班详情').click();
  await expect(dialog).toHaveText(/\d+小时\d+分.*经济舱/);
  await lookOver(page);
  await button(page, '关闭').click();
  // Both dialogs match the same locator, so the first must be gone before the second is checked.
  await expect(dialog).toHaveCount(0);
  await button(page, '价格明细').click();
  await expect(dialog).toHaveText(/订单总价明细\s*票价\s*￥\d+\s*×1人.*机建\+燃油.*总计\s*¥\d+/);
});

test('an unused ticket without an order number cannot be used, and a missing order leads back', async ({
  page,
  signIn,
  control,
}) => {
  const ticket = { orderNo: 'gone', orderType: 'order', depDate: '2027-03-05', arrDate: '2027-03-05' };
  // The times tell the two tickets apart. In the second one, undefined comes after the spread and
  // therefore replaces the order number.
  const reply = [
    { ...ticket, depTime: '08:00', arrTime: '10:30' },
    { ...ticket, depTime: '20:00', arrTime: '22:30', orderNo: undefined },
  ];
  await control.rules([
    { match: 'POST /api/v1/order/tmc/changeRemind', reply },
    { match: 'travelBudget.getCompanyInfo', reply: [{ status: 5, service: 3 }] },
  ]);
  await openLine(page, signIn, '未使用记录');
  await expect(page.getByText('08:00至10:30')).toBeVisible();
  await button(page, '不使用').click();
  await expect(page.getByText('您的供应商暂未开通国内交通预订')).toBeVisible();
  await answer(page, '确定');

  // The last ticket has no order number, so there is only a message and the records stay open for
  // the next click.
  await button(page, '使用').last().click();
  await expectToast(page, '未获取到该机票的订单号，请联系客服使用');
  await button(page, '使用').first().click();
  await expectToast(page, '未找到该订单');
  // The number "gone" belongs to no order, so after the message the user ends up on the page with
  // this heading.
  await expect(page.getByRole('heading', { name: '没有入口的页面' })).toBeVisible();
});
