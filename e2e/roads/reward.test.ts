/*
 * Follows one user's coins through a single session: two trips pay a reward, the mall shows the
 * new balance, and a card is bought and used. Each step starts on the page where the previous one
 * stopped, so the steps can't be reordered or run alone. They share `coins`, the expected balance,
 * which starts at `coinsAtFirst` and grows with each reward. The server's clock is stopped at the
 * start, and the test advances it where the server has to move on.
 */
import { sampleTrips } from '../../local-server/samples/trips/trips';
import { expect, test } from '../app';
import { applicant, chooseFilter } from '../approval/screen';
import { exchange, openGoods, redeem } from '../coins/mall';
import { card, enterInvoice } from '../expenses/invoice-page';
import { lookOver } from '../look-over';
import { back, button, cards, leaveBy, openTab } from '../screen';
import { finish, handIn, trips } from '../trip-detail/screen';

/**
 * The mall's balance is compared exactly with this number plus both rewards, so it has to agree
 * with the applicant's balance in the samples.
 */
const coinsAtFirst = 12680;
const goods = { kind: '影音类', name: '听澜音乐会员季卡', price: 1900 };

/** A sample trip's first day, as its card shows it. */
function startOf(id: string): string {
  // The `!` signs mean that an unknown id throws here, instead of producing a text that no card
  // contains.
  const { startAt } = sampleTrips().find(({ plan }) => plan?.id === id)!.plan!;
  // The fixed time zone keeps the day the same on every machine. For 9 March the format gives
  // `03/09`, and the function returns `03月09日 - `.
  const day = startAt.toLocaleDateString('zh-CN', { timeZone: 'Asia/Shanghai', month: '2-digit', day: '2-digit' });
  return `${day.replace('/', '月')}日 - `;
}

// A trip with invoices ends with their audit, other trips end when the user taps 完成行程. Both pay the reward.
test('a user gets coins for money that trips have saved, exchanges them for a card and uses it', async ({
  page,
  signIn,
  server,
}) => {
  // Reads the parent of the term, because that also contains the value. Everything except digits
  // and dots is removed, so `节省 ¥1,234.50` gives 1234.5. A label that contains a digit would
  // falsify the number.
  const figure = async (label: string) => {
    const text = await page.getByRole('term').getByText(label, { exact: true }).locator('..').innerText();
    return Number(text.replace(/[^\d.]/g, ''));
  };
  let coins = coinsAtFirst;
  server.clock.stop();
  await signIn(applicant);
  await page.goto('./');

  await test.step('an invoice adds to the cost of a trip', async () => {
    await openTab(page, '行程');
    await leaveBy(button(page, /^上传票据/).first());
    const allowance = page.locator('tp-detail-item', { hasText: '补助日期' }).first();
    await expect(allowance).toBeVisible();
    // Read before the invoice is entered, so the check below doesn't depend on the costs in the
    // samples.
    const before = await figure('报销金额');
    await allowance.getByRole('button').click();
    await enterInvoice(page, 46, '打车费');
    await expect(card(page).getByRole('img', { name: '查看票据图片' })).toHaveJSProperty('naturalWidth', 200);
    await back(page);
    await expect.poll(() => figure('报销金额')).toBe(before + 46);
  });

  await test.step('the trip ends after the auditor has accepted the invoice', async () => {
    await handIn(page);
    server.clock.advance(10);
    await expect(button(page, '打印报销单')).toBeVisible();
    const saved = await figure('节省');
    // Without a saving, the reward would be 0, and the later sums would prove nothing about it.
    expect(saved).toBeGreaterThan(0);
    // Each saved unit of money pays ten coins: a saving of 120 adds 1200. The notice below must
    // name the same number.
    coins += saved * 10;
    await lookOver(page);
    await back(page);
    await openTab(page, '我的');
    await leaveBy(button(page, /^通知/));
    await leaveBy(button(page, /我的申请/));
    await expect(button(page, /您的出差票据已通过审核/)).toContainText(`节省奖励：${saved * 10}帆币`);
    await back(page);
    await back(page);
  });

  await test.step('the traveller ends a trip without invoices', async () => {
    await leaveBy(button(page, '我的行程'));
    await chooseFilter(page, '已预订');
    await leaveBy(page.locator('trip-plan', { hasText: startOf(trips.justOver) }));
    coins += await finish(page);
  });

  await test.step('the mall shows the coins for both trips, and the user buys a card', async () => {
    await leaveBy(button(page, '去商城逛逛'));
    await expect(page.getByText(`${coins}个`, { exact: true })).toBeVisible();
    await openGoods(page, goods.kind, goods.name);
    await exchange(page, goods.price);
  });

  await test.step('the user uses the card, and its price is deducted', async () => {
    await leaveBy(button(page, '我的卡包'));
    // A locator searches again at each use, so `bought` also finds the card on the page 使用记录
    // later.
    const bought = cards(page).filter({ hasText: goods.name });
    await bought.getByRole('button', { name: '立即使用' }).click();
    await redeem(page);
    await button(page, '关闭').click();
    await expect(bought).toContainText('使用中');
    server.clock.advance(20);
    await leaveBy(button(page, '使用记录'));
    await expect(bought).toContainText('已使用');
    await back(page);
    await back(page);
    await openTab(page, '首页');
    await leaveBy(button(page, /福利商城/));
    // With rewards of 1200 and 300, this would be 12680 + 1500 - 1900 = 12280.
    await expect(page.getByText(`${coins - goods.price}个`, { exact: true })).toBeVisible();
  });
});
