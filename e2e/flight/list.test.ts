import { expect, test } from '../app';
import { dismissAlert } from '../booking/screen';
import { lookOver } from '../look-over';
import { answer, button, cards, heading, leaveBy, modal, shown } from '../screen';
import { openLine } from '../workshop/line';
import { seatButton, toggle } from './flights';

const search = 'POST /chengfan-tmc/flight/list';
const prices = 'POST /chengfan-tmc/flight/detail';
const busy = { code: 9, msg: '供应商繁忙' };

test('flights appear ten at a time, and the list returns to the top after sorting or filtering', async ({
  page,
  signIn,
  control,
}) => {
  await control.rules([{ match: search, times: 1, error: busy }]);
  await openLine(page, signIn, '三人的航班');
  await expect(heading(page, '杭州—北京')).toBeVisible();
  await expect(page.getByText('网络繁忙')).toBeVisible();
  await button(page, '重试').click();
  await expect(cards(page)).toHaveCount(10);
  await expect(shown(page, '.cf-strip')).toHaveText(/^\d\d月\d\d日 周.$/);
  await expect(cards(page).nth(2)).toContainText(/共享\(.+\d{4}\)/);
  await expect(cards(page).nth(4).locator('plane-info')).toHaveText(/萧山机场.+分\s*(青岛|郑州)\s*\d.+(首都|大兴)机场/);
  await expect(cards(page).nth(6)).toContainText('停');

  for (const count of [20, 28]) {
    await cards(page).last().scrollIntoViewIfNeeded();
    await expect(cards(page)).toHaveCount(count);
  }
  await expect(cards(page).last()).toContainText('+1');
  await button(page, '排序').click();
  await answer(page, '价格排序');
  await expect(cards(page)).toHaveCount(10);
  await expect(cards(page).first()).toBeInViewport();
  await expect(cards(page).first()).toContainText(/0家供应商\s*暂无报价/);
  await button(page, '排序').click();
  await expect(page.locator('ion-action-sheet [aria-current]')).toHaveText('价格排序');
  await answer(page, '取消');

  await button(page, '筛选').click();
  await modal(page).getByText('海南航空').click();
  await leaveBy(button(page, '确定'));
  await expect(cards(page)).toHaveText(Array(4).fill(/海南航空HU/));
  await button(page, '筛选').click();
  await modal(page).getByText('00:00-05:59').click();
  await leaveBy(button(page, '确定'));
  await expect(page.getByText('未查询到符合条件的机票')).toBeVisible();
  expect(await control.calls(search)).toHaveLength(2);
});

test('the prices of a flight can be loaded again after a failure, and a booking needs seats for all', async ({
  page,
  signIn,
  control,
}) => {
  await control.rules([{ match: prices, times: 1, error: busy }]);
  await openLine(page, signIn, '三人的航班');
  const row = cards(page).first();
  await toggle(row);
  await expect(row.getByRole('button', { expanded: true })).toBeVisible();
  await expect(row.getByRole('listitem')).toHaveCount(0);
  await button(row, '加载失败，点击重试').click();
  await expect(row.getByRole('listitem')).toHaveText([
    /\/V [\d.]+折 2张/,
    /折 有票/,
    /\/Y 全价 有票/,
    /张/,
    /头等舱\/F/,
  ]);
  await lookOver(page);
  await seatButton(row, 'V').click();
  await dismissAlert(page, '剩余票量过少，无法满足您的需求，请选择其他航班/价格');

  await toggle(row);
  await toggle(row);
  await button(page, '排序').click();
  await answer(page, '到达时间');
  await expect(cards(page).getByRole('listitem')).toHaveCount(5);
  const [{ body: asked }] = await control.calls(search);
  const date = `${(asked as { date: string }).date}T00:00:00.000Z`;
  const query = { companyId: '', departureAirportCode: '1808925', arrivalAirportCode: '2038349', date };
  expect(await control.calls(prices)).toMatchObject([{ body: query }, { body: query }]);
});
