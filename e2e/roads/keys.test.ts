import { expect, test } from '../app';
import { seatButton } from '../flight/flights';
import { Keys } from '../keys';
import { expectInside, password, userName } from '../login/screen';
import { account } from '../pay/screen';
import { button, cards, tab } from '../screen';

const traveller = '13800000002';

test('somebody signs in, books and pays a flight and signs out again by keys alone', async ({ page }) => {
  test.setTimeout(180_000);
  const keys = new Keys(page);
  await page.goto('./');
  await expect(userName(page)).toBeVisible();
  await keys.type(userName(page), traveller);
  await keys.type(password(page), 'abc123');
  await page.keyboard.press('Enter');
  await expectInside(page, traveller);
  await keys.expectOn('杭州云岭智能科技有限公司');

  await keys.press(button(page, '飞机'));
  await keys.expectOn('飞机');
  await expect(button(page, /^审批通过的行程.+月/)).toBeVisible();
  await keys.press(button(page, '查询'));
  await keys.expectOn(/杭州/);
  const flight = cards(page).first();
  await keys.press(button(flight, /家供应商/));
  const seat = seatButton(flight, 'F');
  await keys.press(seat);
  await keys.expectOn('杭州—北京');
  await keys.press(button(page, '返回'));
  await expect(seat).toBeFocused();
  await page.keyboard.press('Enter');
  await keys.expectOn('杭州—北京');
  await keys.press(button(page, '提交'));
  await keys.press(button(page, '继续提交'));
  await keys.press(page.getByRole('radio', { name: '展会期间价格上涨' }), ' ');
  await keys.press(button(page, '确认'));
  await keys.press(account(page, '差旅授信'), ' ');
  await keys.press(button(page, '确认支付'));
  await keys.expectOn('支付成功');
  await keys.press(button(page, '返回首页'));

  await keys.press(tab(page, '我的'), ' ');
  await keys.press(button(page, '个人信息'));
  await keys.expectOn('个人资料');
  await keys.press(button(page, '退出登录'));
  await expect(userName(page)).toBeVisible();
});
