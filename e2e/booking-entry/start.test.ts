import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { applicant, button } from '../approval/screen';
import { lookOver } from '../look-over';
import { chooseSeat, create, heading, rows, shown, unfold } from '../train/screen';

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const days = (page: Page) => page.locator('[data-day]:enabled');
const fields = (page: Page) => page.locator('plane-type b');

async function chooseCity(page: Page, field: string, city: string): Promise<void> {
  await button(page, field).click();
  await expect(heading(page, `${field}选择`)).toBeVisible();
  await page.locator('ion-modal').getByRole('button', { name: city, exact: true }).last().click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

async function chooseDay(page: Page, nth: number): Promise<void> {
  await days(page).nth(nth).click();
  await button(page, '确定').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/** Who travels, who pays and why. */
async function fillInForTwo(page: Page): Promise<void> {
  await button(page, '添加出差人').click();
  await button(page, '搜索').click();
  for (const name of ['周明轩', '林晓舟']) {
    await page.getByRole('searchbox').fill(name);
    await page.keyboard.press('Enter');
    await page.getByRole('checkbox', { name }).click();
  }
  await button(page, '确认').click();
  await button(page, /^项目\/部门/).click();
  await page.getByRole('radio', { name: '云岭智能科技', exact: true }).click();
  await button(page, /^事由/).click();
  await page.getByRole('radio', { name: '客户拜访' }).click();
  await page.getByPlaceholder('请输入事由10～20字内').fill('去北京拜访两家老客户');
  await button(page, '确认').click();
}

test.beforeEach(async ({ page, signIn }) => {
  await signIn(applicant);
  await page.goto('/#/workshop/lines');
  await page.getByRole('button', { name: '开始预订' }).click();
});

test('a train is booked without a trip, for as many as it has seats', async ({ page, control }) => {
  await tab(page, '火车票').click();
  await button(page, '下一步').click();
  await expect(page.getByText('请选择出发地')).toBeVisible();
  await chooseCity(page, '出发地', '北京');
  await chooseCity(page, '目的地', '上海');
  await button(page, '交换出发地和目的地').click();
  await button(page, '选择日期').click();
  await expect(days(page)).toHaveCount(30);
  await chooseDay(page, 4);
  await lookOver(page);

  await button(page, '下一步').dblclick();
  await expect(button(page, '添加出差人')).toBeVisible();
  await button(page, '返回').click();
  await expect(fields(page)).toHaveText(['上海', '北京', /^\d\d月\d\d日$/]);
  await button(page, '下一步').click();
  await fillInForTwo(page);

  const seats = [0, 1, 2].map((seatCount) => ({
    seatCount,
    seatType: 3 - seatCount,
    price: { value: 500 + seatCount },
  }));
  const [departurePlace, arrivalPlace] = ['上海虹桥', '北京南'].map((name) => ({ stationChineseName: name }));
  const scarce = { trainNo: 'G2', departurePlace, arrivalPlace, lowstPrice: { value: 500 } };
  const reply = [{ ...scarce, tmcSeats: [{ tmc: 'meiya', items: seats }] }];
  await control.rules([{ match: 'POST /chengfan-tmc/train/list', times: 1, reply }]);
  await button(page, '提交').click();
  await unfold(rows(page));
  await expect(button(page, '预订').first()).toBeDisabled();
  await button(page, '预订').nth(1).click();
  await expect(page.getByText('剩余票量过少，无法满足您的需求，请选择其他车次/席别')).toBeVisible();
  await button(page, '确定').click();
  await button(page, '预订').last().click();
  await expect(shown(page, 'price-footer')).toContainText('¥1,004');
  await button(page, '返回').click();
  await expect(rows(page)).toHaveCount(1);
  await button(page, '返回').click();

  await button(page, '提交').click();
  await chooseSeat(page, '商务座');
  await expect(shown(page, 'price-footer')).toBeVisible();
  await button(page, '提交').click();
  await expect(heading(page, '澄帆支付')).toBeVisible();
  const [{ body }] = await control.calls(create);
  expect(body).toMatchObject({ departurePlace: '上海', tripId: '', tripDetailId: '', passengers: [{}, {}] });
});

test('a hotel is booked without a trip, with a room for each traveller', async ({ page, control }) => {
  await tab(page, '酒店').click();
  await chooseCity(page, '目的地', '北京');
  await button(page, /^入住/).click();
  await chooseDay(page, 2);
  await button(page, /^离店/).click();
  await chooseDay(page, 2);
  await button(page, '下一步').click();
  await fillInForTwo(page);
  await button(page, '提交').click();

  await expect(page.locator('hotel-row')).toHaveCount(100);
  await expect(button(page, /^(地图|预算)|距地标/)).toHaveCount(0);
  await page.locator('hotel-row').first().click();
  await page.locator('room-card').getByRole('button').first().click();
  await button(page, /^订/).first().click();
  await page.getByLabel('邮箱').fill('lin@example.com');
  await button(page, '提交').click();
  await expect(heading(page, '澄帆支付')).toBeVisible();
  const [{ body }] = await control.calls('POST /chengfan-tmc/hotel/order/create');
  expect(body).toMatchObject({
    roomCount: 2,
    customers: [{}, {}],
    tripId: '',
    orderOptions: { causeType: '客户拜访' },
  });
});

test('the days of a stay limit each other, until a tap on a tab begins anew', async ({ page }) => {
  await expect(button(page, '查看机票订单')).toBeVisible();
  await tab(page, '酒店').click();
  await chooseCity(page, '目的地', '北京');
  await button(page, /^离店/).click();
  const all = await days(page).last().getAttribute('data-day');
  await chooseDay(page, 5);
  await button(page, /^入住/).click();
  await expect(days(page)).toHaveCount(6);
  await chooseDay(page, 5);
  await button(page, '下一步').click();
  await expect(page.getByText('离店时间应大于入住时间')).toBeVisible();

  await tab(page, '酒店').click();
  await expect(fields(page)).toHaveText(['目的地', '选择日期', '选择日期']);
  await button(page, /^入住/).click();
  await expect(days(page).last()).toHaveAttribute('data-day', all!);
  await button(page, '取消').click();

  await tab(page, '火车票').click();
  await button(page, '查看火车票订单').click();
  await expect(heading(page, '我预订的火车票')).toBeVisible();
});
