/*
 * Checks that the app can be used without a pointer, and where the focus lands after dialogs,
 * searches and steps back. The tests are independent: each opens the app itself, most of them
 * through the `signIn` fixture, and drives it with `Keys` or with raw key presses. A raw press
 * goes to whatever has the focus, so it also proves that the focus was in the right place. The
 * last test uses touch instead, where a search must end with a different focus.
 */
import { stay } from '../application/form';
import { expect, test } from '../app';
import { approver, openMine } from '../approval/screen';
import { seatButton } from '../flight/flights';
import { Keys } from '../keys';
import { expectInside, password, userName } from '../login/screen';
import { account } from '../pay/screen';
import { button, cards, modal, row, tab } from '../screen';

const traveller = '13800000002';

test('a user logs in, books and pays a flight and logs out with the keyboard only', async ({ page }) => {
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
  // Kept in a variable because the same button must have the focus again after the user comes back
  // from the next page.
  const seat = seatButton(flight, 'F');
  await keys.press(seat);
  await keys.expectOn('杭州—北京');
  await keys.press(button(page, '返回'));
  await expect(seat).toBeFocused();
  // Pressed without moving first: the restored focus must also work, so Enter has to open the same
  // page again.
  await page.keyboard.press('Enter');
  await keys.expectOn('杭州—北京');
  await keys.press(button(page, '提交'));
  await keys.press(button(page, '继续提交'));
  await keys.choose(page.getByRole('radio', { name: '展会期间价格上涨' }));
  await keys.press(button(page, '确认'));
  await keys.choose(account(page, '差旅授信'));
  await keys.press(button(page, '确认支付'));
  await keys.expectOn('支付成功');
  await keys.press(button(page, '返回首页'));

  await keys.press(tab(page, '我的'), ' ');
  await keys.press(button(page, '个人信息'));
  await keys.expectOn('个人资料');
  await keys.press(button(page, '退出登录'));
  await expect(userName(page)).toBeVisible();
});

test('a user applies for a trip with the keyboard only, and the focus never returns to the top of the form', async ({
  page,
  signIn,
}) => {
  const keys = new Keys(page);
  await signIn(traveller);
  await page.goto('./');
  await keys.press(button(page, '我要出差'));
  await keys.expectOn('我要出差');
  await keys.press(row(page, '部门 / 项目'));
  await keys.press(button(modal(page), '智慧园区平台'));
  // Closing the dialog must give the focus back to the row that opened it. Otherwise a keyboard
  // user would have to start again from the top of the form.
  await expect(row(page, '部门 / 项目')).toBeFocused();

  await keys.press(row(page, '添加出发地'));
  await keys.press(button(modal(page), '搜索'));
  // Escape ends just the search. The dialog stays open, and its search button has the focus, so
  // the following Enter opens the search again.
  await page.keyboard.press('Escape');
  await expect(button(modal(page), '搜索')).toBeFocused();
  await page.keyboard.press('Enter');
  await page.keyboard.type('杭州');
  await page.keyboard.press('Enter');
  // After a search by keyboard the focus stays in the field, unlike after a search by touch, which
  // the last test covers.
  await expect(page.getByRole('searchbox')).toBeFocused();
  await keys.press(button(modal(page), /杭州/).first());
  // A row with the chosen city replaces the row 添加出发地 and gets the focus.
  await expect(button(page, '出发地 杭州')).toBeFocused();
  await keys.press(row(page, '添加目的地'));
  await keys.press(button(modal(page), '北京').first());
  await expect(button(stay(page), '北京')).toBeFocused();

  const leaving = stay(page).getByRole('group', { name: '最早离开' });
  // Read before the calendar opens, for the comparison after the new day is confirmed.
  const before = await leaving.innerText();
  await keys.press(leaving.getByRole('button'));
  // The day that is already selected is the starting point for the arrow key, so its focus has to
  // be in place before ArrowRight is pressed.
  await keys.expectSeen(modal(page).locator('[data-day][aria-pressed=true]'));
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  await keys.press(button(modal(page), '确定'));
  // `before` comes from `innerText`, but this check reads `textContent` by default. The two can
  // differ for hidden text, and then the negated check would pass although the day hadn't changed.
  await expect(leaving).not.toHaveText(before, { useInnerText: true });

  await keys.press(button(stay(page), /^出差事由/));
  await keys.choose(page.getByRole('radio', { name: '客户拜访' }));
  await keys.type(page.getByRole('textbox', { name: '具体出差事由' }), '拜访客户并洽谈明年的合同');
  await keys.goTo(button(modal(page), '确定'), { back: true });
  await page.keyboard.press('Enter');
  await keys.press(row(page, '提交审批'));
  await keys.expectOn('提交成功');
  await keys.press(button(page, '返回首页'));
  await keys.expectOn('杭州云岭智能科技有限公司');
});

test('the Tab key moves from the filter button of a list to the selected filter, and skips the other filters', async ({
  page,
  signIn,
}) => {
  const keys = new Keys(page);
  await signIn(traveller);
  await page.goto('./#/trip/trip-list/1');
  const filter = page.locator('.cf-title-menu');
  await keys.press(filter);
  // Found by its state and not by its name, so the test doesn't depend on which filter the list
  // starts with.
  const chosen = page.getByRole('radio', { checked: true });
  await expect(chosen).toBeFocused();
  const shade = button(page, '关闭');
  // One continuous walk, in which each key starts from the stop before it: back from the selected
  // filter to the shade and the filter button, then forward the same way. A single Tab leads from
  // the shade to the selected filter, so the other filters are no stops. Escape ends at the filter
  // button.
  for (const [key, stop] of [
    ['Shift+Tab', shade],
    ['Shift+Tab', filter],
    ['Tab', shade],
    ['Tab', chosen],
    ['Escape', filter],
  ] as const) {
    await page.keyboard.press(key);
    await expect(stop).toBeFocused();
  }
});

test('the focus is visible on buttons, also on a blue background', async ({ page, signIn }) => {
  const keys = new Keys(page);
  await signIn(traveller);
  await page.goto('./');
  await keys.press(button(page, '住宿'));
  await keys.expectOn('住宿');
  await keys.expectSeen(button(page, '返回'));
  await keys.expectSeen(button(page, '查询'));
});

test('the keyboard cannot reach the page below an open calendar, and the focus returns after the calendar closes', async ({
  page,
  signIn,
}) => {
  const keys = new Keys(page);
  await signIn(traveller);
  await page.goto('./');
  await keys.press(button(page, '住宿'));
  await keys.press(button(page, '查询'));
  await keys.press(button(page, /酒店（/).first());
  // Hides the imported `stay` within this test. The pattern accepts a single digit for the number
  // of nights.
  const stay = button(page, /^入住.*共\d晚/);
  await keys.press(stay);
  // Asks for the focus by script, which is stricter than pressing Tab: the button below the
  // calendar must refuse even a direct request.
  await stay.focus();
  await expect(stay).not.toBeFocused();
  await keys.goTo(button(page, '返回'));
  await keys.press(button(modal(page), '关闭'));
  await expect(stay).toBeFocused();
});

test('the focus returns to the button after a cancelled decision, and to the list after a decision', async ({
  page,
  signIn,
}) => {
  const keys = new Keys(page);
  await openMine(page, signIn, approver, '出差请示');
  // The locator is looked up again on each use. After the approval it means the first request that
  // still matches, which may be another one than the request opened here.
  const first = page.getByRole('button', { name: /待我审批.+总预算/ }).first();
  await keys.press(first);
  // Both decisions are cancelled before one is really made, since they need a request that is
  // still open.
  for (const [decision, choice] of [
    ['同意', button(page, '直接同意')],
    ['驳回', button(modal(page), '重新安排时间')],
  ] as const) {
    await keys.press(button(page, decision));
    // Without this wait, Escape could arrive before the choices are open and go to the page
    // itself.
    await expect(choice).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(button(page, decision)).toBeFocused();
  }
  await keys.press(button(page, '同意'));
  await keys.press(button(page, '直接同意'));
  const question = page.getByRole('alertdialog', { name: '审批通过' });
  await keys.press(button(question, '取消'));
  await expect(question).toHaveCount(0);
  // Uses the history of the browser instead of a button of the app, so the focus must be restored
  // on this way too.
  await page.goBack();
  await expect(first).toBeFocused();
});

test('the focus returns to the same button after the user goes back from a list of orders', async ({
  page,
  signIn,
}) => {
  const keys = new Keys(page);
  await signIn(traveller);
  await page.goto('./');
  await keys.press(tab(page, '我的'));
  // The loop also shows that the focus isn't simply set to the first entry: four different buttons
  // must get it back in turn.
  for (const orders of ['机票', '火车票', '酒店', '用车订单']) {
    await keys.press(button(page, orders));
    await expect(cards(page).first()).toBeVisible();
    await keys.goTo(button(page, '返回'), { back: true });
    await page.keyboard.press('Enter');
    await expect(button(page, orders)).toBeFocused();
  }
});

test('after a search by touch, the focus leaves the search field, so the keyboard of the phone closes', async ({
  page,
  signIn,
}) => {
  // `tap` needs a browser context with touch enabled, and Playwright throws without it.
  await signIn(traveller);
  await page.goto('./');
  await button(page, '我要出差').tap();
  await row(page, '添加出发地').tap();
  await button(modal(page), '搜索').tap();
  await expect(page.getByRole('searchbox')).toBeFocused();
  await page.keyboard.type('杭州');
  await page.keyboard.press('Enter');
  // The focus goes to the element around the field instead of to nothing, so it keeps its place in
  // the dialog.
  await expect(page.locator('search-box')).toBeFocused();
  await button(modal(page), /杭州/).first().tap();
  await expect(button(page, '出发地 杭州')).toBeFocused();
});
