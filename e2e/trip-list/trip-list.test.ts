/*
 * Checks the lists of trips and of reimbursements in the browser, as well as empty lists and the
 * way back from a list opened by a link. Tests that need a filtered list start with `openList`,
 * and then use `control.rules` to bring about failures and empty results. Each call of it drops
 * the rules set before, so an empty array brings the normal replies back.
 */
import { type Page } from '@playwright/test';
import { type SignIn, expect, test } from '../app';
import { applicant, chooseFilter } from '../approval/screen';
import { lookOver } from '../look-over';
import { answer, back, button, heading, leaveBy, openTab, scrollToEnd, shownText } from '../screen';

const plans = (page: Page) => page.locator('trip-plan');
const contracts = 'travelBudget.getCompanyInfo';

/**
 * Waits for the first ten cards before it picks the filter, so the choice is made on a list that
 * has loaded. `kind` is the last part of the address, and `filter` the label to choose.
 */
async function openList(page: Page, signIn: SignIn, kind: 1 | 2, filter: string): Promise<void> {
  await signIn(applicant);
  await page.goto(`./#/trip/trip-list/${kind}`);
  await expect(plans(page)).toHaveCount(10);
  await chooseFilter(page, filter);
}

test('a trip in the list shows its items, and the user can book them', async ({ page, signIn, control }) => {
  await openList(page, signIn, 1, '待预订');
  const card = plans(page).first();
  await expect(card).toContainText(/\d\d月\d\d日 - \d\d月\d\d日.*待预订.*总预算：¥\d/);
  const stay = card.locator('tp-list-item', { hasText: '入住日期' }).first();
  await expect(stay).toContainText(/^\s*\p{Script=Han}+ 待支付入住日期：.* \d晚\s*总预算 ¥\d/u);
  await lookOver(page);
  await card.getByRole('button', { name: '行程明细' }).click();
  // `stay` is looked up anew on each use, so the same locator finds nothing while the details are
  // folded and works again after the second click, which the steps below need.
  await expect(stay).toHaveCount(0);
  await card.getByRole('button', { name: '行程明细' }).click();

  await control.rules([{ match: contracts, reply: [{ service: 1, type: 1, status: 5 }] }]);
  await stay.getByRole('button', { name: '预订' }).click();
  await expect(page.getByRole('alertdialog', { name: '您的供应商暂未开通酒店合同' })).toBeVisible();
  await answer(page, '确定');

  // The user can still book if the suppliers can't be loaded.
  await control.rules([{ match: 'travelBudget.getCFAgentSupplier', error: { code: -500, msg: '系统繁忙' } }]);
  await stay.getByRole('button', { name: '预订' }).click();
  await expect(page.getByRole('alertdialog', { name: '该行程有待支付的订单' })).toBeVisible();
  await answer(page, '继续预订');
  await expect(card).toBeHidden();
});

test('the list keeps its filter after a visit to a trip, and the card of that trip is loaded again', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn, 1, '已预订');
  const card = plans(page).first();
  await expect(card).toContainText(/预订总价\(￥\)\s*[1-9].*(节省|超支)\(￥\)\s*--/);
  // The first round replies with empty details, the second has no rule at all. The rules change
  // while the trip is open, so the price can go to 0 and back only if the return loads the card
  // again.
  for (const details of [[{ match: 'tripPlan.getTripDetails', reply: { ids: [], count: 0 } }], []]) {
    await leaveBy(card);
    await control.rules(details);
    await back(page);
    await expect(page.getByRole('heading', { name: '已预订' })).toBeVisible();
    await expect(card).toContainText(details.length ? /预订总价\(￥\)\s*0/ : /预订总价\(￥\)\s*[1-9]/);
  }
  await control.rules([{ match: 'model.call staff.getTripPlans', reply: [] }]);
  // The page is not really hidden here, so the event is sent by hand. The list must load again on
  // it and, with the empty reply, lose its cards.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(card).toHaveCount(0);
});

test('the list of reimbursements shows the amounts to reimburse and the costs of trips', async ({
  page,
  signIn,
  control,
}) => {
  await openList(page, signIn, 2, '待传票');
  await expect(plans(page)).toHaveCount(10);
  await expect(page.getByText(/待报销：¥[1-9]/)).toHaveCount(4);
  await scrollToEnd(page);

  // Two calls fail and later ones succeed, so a single click on 重新加载 is enough to bring the list.
  await control.rules([{ match: 'model.call staff.getTripPlans', times: 2, error: { code: -500, msg: '系统繁忙' } }]);
  await chooseFilter(page, '已完成');
  await button(page, '重新加载').click();
  await expect(plans(page).first()).toContainText(/已完成.*实际支出\(￥\)\s*[1-9].*(节省|超支)\(￥\)\s*\d/);
  await lookOver(page);
  await scrollToEnd(page);
  await expect(plans(page)).toHaveCount(12);
});

test('from a list that was opened in WeChat, the user can go back to the tabs', async ({ page, server }) => {
  // The code stands in the query, before the `#`, and takes the place of `signIn`. The list is the
  // first page of the app here, so `back` has no earlier one to return to.
  await page.goto(`./?state=123&code=${server.platformCode('wechat', applicant)}#/trip/list`);
  await expect(plans(page)).toHaveCount(10);
  await back(page);
  await openTab(page, '我的');
  await leaveBy(button(page, '我的行程'));
  await expect(plans(page)).toHaveCount(10);
});

test('empty lists of requests and trips have a button to apply for a trip', async ({ page, signIn, control }) => {
  await signIn(applicant);
  await control.rules(
    ['getApproves', 'getTripPlans'].map((call) => ({ match: `model.call staff.${call}`, reply: [] })),
  );
  await page.goto('./');
  await openTab(page, '我的');
  for (const list of ['我的申请', '我的行程']) {
    await leaveBy(button(page, list));
    await leaveBy(button(page, '我要出差'));
    await expect(heading(page, '我要出差')).toBeVisible();
    await back(page);
    await back(page);
  }
  await leaveBy(button(page, '我的报销'));
  await expect(shownText(page, '没有更多数据~')).toBeVisible();
  // Checked after the text above has appeared, since a count of 0 would also pass before the list
  // has loaded.
  await expect(button(page, '我要出差')).toHaveCount(0);
});
