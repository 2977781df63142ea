import { type Locator, type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { sumMoney } from '../../src/shared/money';
import { expect, test } from '../app';
import { status } from '../booking/screen';
import { enterInvoice } from '../expenses/invoice-page';
import { chooseReason, pickDay } from '../flight-orders/orders';
import { explainExcess, reserve, toggle, flightsOnSale } from '../flight/flights';
import { lookOver } from '../look-over';
import { payWith } from '../pay/screen';
import { back, button, cards, heading, leaveBy, modal, shown, shownText } from '../screen';
import { handIn, openTrip } from '../trip-detail/screen';

/** A trip for three people. Its first journey isn't booked yet. */
const forThree = sampleId('trip', '林晓舟', 19);
/** A trip for three people that is over, but whose invoices are missing. */
const overForThree = sampleId('trip', '林晓舟', 34);

/** All amounts in a part of the screen, except amounts per day. */
async function amounts(within: Locator): Promise<number[]> {
  const text = (await within.innerText()).replace(/¥[\d.]+\/天/g, '');
  return [...text.matchAll(/(-?)[¥￥]\s*([\d,]+(?:\.\d+)?)/g)].map(([, sign, digits]) =>
    Number(sign + digits.replaceAll(',', '')),
  );
}

const amountAt = async (within: Locator, at = 0) => (await amounts(within))[at];
const breakdown = (page: Page) => page.getByRole('region', { name: '费用明细' });

/** Checks that each group's total in 费用明细 is the sum of its amounts. Returns the totals. */
async function totalsOf(page: Page): Promise<number[]> {
  await button(page, '费用明细').click();
  await expect(breakdown(page)).toBeVisible();
  await lookOver(page);
  const totals = [];
  for (const group of await breakdown(page).locator('dl').all()) {
    const total = await amountAt(group.locator('+ p'));
    expect(sumMoney(await amounts(group))).toBe(total);
    totals.push(total);
  }
  await button(page, '关闭').click();
  await expect(breakdown(page)).toHaveCount(0);
  return totals;
}

async function pay(page: Page): Promise<number> {
  const due = page.getByText('应付金额');
  await expect(due).toHaveText(/￥[1-9]/);
  const amount = await amountAt(due);
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
  return amount;
}

test('the amounts of a trip for three people match on all pages, from the budget to the refund of a changed ticket', async ({
  page,
  signIn,
  server,
}) => {
  const suppliersAnswer = () => server.clock.advance(5);
  await openTrip(page, signIn, forThree);
  const item = shown(page, 'tp-detail-item').first();
  const budget = (await amounts(item)).at(-1)!;

  await test.step('prices are shown with the budget of one traveller, orders with the budget of all', async () => {
    await leaveBy(button(page, /^预订交通/).first());
    const label = button(page, /^预算 ￥/);
    expect(await amountAt(label)).toBe(budget / 3);
    await label.click();
    await expect(modal(page)).toContainText('每人总预算');
    await lookOver(page);
    const [total, ...parts] = await amounts(modal(page).locator('budget-overview'));
    expect([parts[0], sumMoney(parts)]).toEqual([budget / 3, total]);
    await button(page, '我知道了').click();
  });

  const price = await test.step('form, dialog, payment and order show the same price', async () => {
    await toggle(flightsOnSale(page).first());
    await reserve(flightsOnSale(page).first(), 'F');
    // Unlike a button, a text is also found while the form is covered.
    const missing = shownText(page, '添加证件信息');
    for (let left = await missing.count(); left > 0; left--) {
      await missing.first().click();
      await page.getByRole('textbox', { name: '证件号' }).fill('330106199203150027');
      await button(page, '完成').click();
      await button(page, '确认正确').click();
      await expect(missing).toHaveCount(left - 1);
    }
    await page.getByLabel('邮箱').fill('linxz@yunling.com');
    const total = await amountAt(page.locator('price-footer'));
    await button(page, '提交').click();
    await expect(modal(page)).toContainText('3人总预算');
    await lookOver(page);
    expect(await amounts(modal(page).getByRole('listitem').first())).toEqual([budget, total]);
    await explainExcess(page);
    expect(await pay(page)).toBe(total);
    suppliersAnswer();
    await leaveBy(button(page, '查看订单'));
    return total / 3;
  });

  await test.step('a changed ticket shows the cost of the change and the total that was paid', async () => {
    await button(cards(page).first(), /^展开/).click();
    const tickets = cards(page).first().getByRole('button').filter({ hasText: '¥' });
    expect(await amounts(cards(page).first())).toEqual([price, price, price]);
    await leaveBy(tickets.first());
    expect([await amountAt(status(page)), await totalsOf(page)]).toEqual([price, [price]]);
    await leaveBy(button(page, '改签'));
    await chooseReason(page, '个人原因');
    await pickDay(page);
    await toggle(flightsOnSale(page).last());
    await reserve(flightsOnSale(page).last(), 'F');
    await expect(shown(page, 'price-footer')).toContainText('新票价');
    await lookOver(page);
    await button(page, '提交').click();
    await explainExcess(page);
    const cost = await pay(page);
    suppliersAnswer();
    await leaveBy(button(page, '查看订单'));
    await leaveBy(cards(page).first().getByText('起飞'));
    await expect(page.locator('order-notice')).toContainText(`¥${cost}`);
    const paid = sumMoney([price, cost]);
    expect([await amountAt(status(page)), await totalsOf(page)]).toEqual([paid, [paid]]);
  });

  await test.step('the refund of the changed ticket is its price without the fees', async () => {
    await leaveBy(button(page, '退票'));
    await chooseReason(page, '个人原因');
    await button(page, '确认退票').click();
    await expect(heading(page, '机票退票申请已提交')).toBeVisible();
    suppliersAnswer();
    await leaveBy(button(page, '查看订单'));
    const refund = cards(page).first();
    await expect(refund).toContainText('退票成功');
    const fees = (await amounts(refund)).at(-1);
    await leaveBy(refund.getByText('起飞'));
    const returned = await amountAt(page.locator('order-notice'));
    expect([await amountAt(status(page)), await totalsOf(page)]).toEqual([returned, [fees, returned]]);
  });

  await test.step('the cost of the trip is the sum of its orders', async () => {
    await openTrip(page, signIn, forThree);
    const [, spent] = await amounts(shown(page, '.totals'));
    await leaveBy(button(page, '我的订单'));
    const orders = shown(page, 'app-tp-order-item');
    await expect(orders.first()).toBeVisible();
    await lookOver(page);
    const each = await Promise.all((await orders.all()).map(amounts));
    expect(sumMoney(each.flat())).toBe(spent);
  });
});

test('the reward for a trip of three people depends on what all of them have saved', async ({
  page,
  signIn,
  server,
}) => {
  server.clock.stop();
  await openTrip(page, signIn, overForThree, 2);
  await page.locator('tp-detail-item', { hasText: '补助日期' }).first().getByRole('button').click();
  await enterInvoice(page, 46, '打车费');
  await back(page);
  await handIn(page);
  server.clock.advance(10);
  await expect(button(page, '打印报销单')).toBeVisible();
  await expect(shown(page, '.totals')).toContainText('节省');
  const [budget, spent, saved] = await amounts(shown(page, '.totals'));
  expect(saved).toBe(sumMoney([budget, -spent]));
  await lookOver(page);
  await page.goto('./');
  await leaveBy(button(page, /福利商城/));
  await expect(page.getByText(`${12680 + saved * 10}个`, { exact: true })).toBeVisible();
});
