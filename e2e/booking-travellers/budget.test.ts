/*
 * These tests open the dialogs for price details, trip budget and excess reason from the workshop
 * page. The `result` fixture shows what a dialog handed back, so each way of closing it can be
 * told apart. The budget test takes its IDs from the same sample data that it expects on the
 * cards.
 */
import { ETripType } from '@models/trip/trip.enums';
import { yunling } from '../../local-server/samples/people';
import { sampleTrips } from '../../local-server/samples/trips/trips';
import { sampleId } from '../../local-server/core/samples';
import { expect } from '../app';
import { lookOver } from '../look-over';
import { button, expectToast, modal } from '../screen';
import { test } from './dialogs';

test('the price details cover the page until the user closes them', async ({ page }) => {
  await button(page, '机票费用').click();
  const card = page.getByRole('region', { name: '费用明细' });
  // 1200.5 x 2 + 70 x 2 = 2401 + 140 = 2541, which is also the order amount in the budget test.
  await expect(card).toContainText(/票价\s*¥1200.5x2人\s*机建\+燃油\s*¥70x2人\s*订单总支出 ¥2541/);
  await lookOver(page);
  // A tap at this point must leave the card open, since the next step still needs its close
  // button.
  await page.mouse.click(195, 800);
  await button(page, '关闭').click();
  await expect(card).toHaveCount(0);
});

test('the budget shows the limit per night; an order above the budget is marked and needs a confirmation', async ({
  page,
  result,
}) => {
  const own = sampleId('staff', yunling, '林晓舟');
  // The trip must belong to the signed-in user and include a hotel, because the test needs a limit
  // per night.
  const { plan, items } = sampleTrips().find(
    ({ plan, items }) => plan?.accountId === own && items.some(({ detail }) => detail.type === ETripType.HOTEL),
  )!;
  await page.getByLabel('行程编号').fill(plan!.id);
  await page.getByLabel('明细编号').fill(items.find(({ detail }) => detail.type === ETripType.HOTEL)!.detail.id);
  const cards = modal(page).getByRole('listitem');

  await button(page, '行程预算').click();
  await expect(cards).toHaveCount(3);
  await expect(cards.first()).toContainText(/^杭州 - \S+预算：¥\d+$/);
  // Exactly one card, the hotel's, has a limit per day.
  await expect(cards.filter({ hasText: /¥[\d.]+\/天/ })).toHaveCount(1);
  await button(page, '我知道了').click();
  await expect(result).toHaveText('false');

  await button(page, '超出预算').click();
  // The array requires exactly one marked card. Its text may contain neither "-" nor "/", so it is
  // neither a journey between two cities nor a limit per day.
  await expect(cards.filter({ hasText: '预订：¥2541' })).toHaveText([/^[^-/]+$/]);
  await lookOver(page);
  await button(modal(page), '返回').click();
  await expect(result).toHaveText('无');

  // The app also asks for a confirmation if the budget can't be loaded.
  await page.getByLabel('行程编号').fill('');
  await button(page, '超出预算').click();
  await expect(button(modal(page), '重新加载')).toBeVisible();
  await expect(modal(page)).not.toContainText('¥');
  await button(page, '继续提交').click();
  await expect(result).toHaveText('true');
});

test('the reason for exceeding the budget is one from the list, or a text of 10 to 20 characters', async ({
  page,
  result,
}) => {
  const choose = (name: string) => page.getByRole('radio', { name }).click();
  const field = page.getByPlaceholder('请填写具体原因 10～20字内');
  await button(page, '超标原因').click();
  await button(page, '确认').click();
  await expectToast(page, '请选择超出预算原因！');
  await choose('其他原因');
  await button(page, '确认').click();
  await expectToast(page, '请输入超出预算原因！');
  // Nine characters, one fewer than allowed.
  await field.fill('九个字的原因写不够');
  await button(page, '确认').click();
  await expectToast(page, '内容需要在10～20字内！');

  // The space at the end is the tenth character. It counts towards the length and stays in the
  // result.
  await field.fill('九个字的原因写不够 ');
  await choose('展会期间价格上涨');
  // The field disappears with the other choice, but its text is kept: the confirmation below
  // succeeds without typing it again.
  await expect(field).toHaveCount(0);
  await choose('其他原因');
  await button(page, '确认').click();
  await expect(result).toHaveText('{"premiumId":"","premiumStr":"九个字的原因写不够 "}');

  await button(page, '超标原因').click();
  await choose('其他原因');
  await field.fill('写了却没有用上的一个原因');
  await lookOver(page);
  await choose('展会期间价格上涨');
  await button(page, '确认').click();
  // A reason from the list has an ID, and the unused text must not appear in the result.
  await expect(result).toHaveText(/^{"premiumId":"[^"]+","premiumStr":"展会期间价格上涨"}$/);
});
