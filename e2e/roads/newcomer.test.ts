/*
 * Follows a new staff member from the creation of the account to a booked trip, in a company whose
 * approvals have been turned off. The owner prepares the department, the person and the approval
 * setting, then logs out, and the rest runs as the newcomer. The application must be approved
 * without anyone's decision, which depends on the setting changed before. The prices of the
 * selected routes are read before they are adopted and compared with the adopted plan afterwards.
 */
import { type Locator } from '@playwright/test';
import { expect, test } from '../app';
import { choose, closed, fillInRoute, search } from '../application/form';
import { approvalSwitch, enter, flipApproval, openManagement, owner } from '../company/management';
import { expectInside, logOut, login, loginAsNewcomer } from '../login/screen';
import { lookOver } from '../look-over';
import {
  adoptButton,
  cardsOf,
  expectAdopted,
  numberField,
  openChange,
  otherNumber,
  priceOn,
  success,
} from '../recommendation/screen';
import { back, button, expectToast, leaveBy, modal, openTab, row, tab } from '../screen';

const department = '出海事业部';
const newcomer = { name: '阮青', mobile: '13512345678' };
const reason = '到北京向总部汇报出海的计划';

test('a new staff member in a new department books a recommended trip without an approval', async ({ page }) => {
  // Takes one step back for each landmark, so they must be given in the order in which the pages
  // reappear. Waiting for each landmark keeps the next step back from coming too early.
  const goBackTo = async (...landmarks: Locator[]) => {
    for (const below of landmarks) {
      await back(page);
      await expect(below).toBeVisible();
    }
  };
  // Can be defined before the trip exists, since a locator is looked up when it is used.
  const trip = page.locator('section').filter({ hasText: reason, visible: true });
  await page.goto('./');
  await login(page, owner);
  await expectInside(page, owner);

  await test.step('the owner adds a department', async () => {
    await openManagement(page, ['员工管理']);
    await button(page, '添加子部门').click();
    await page.getByLabel('部门名称').fill(department);
    await leaveBy(button(page, '完成'));
    // The new department starts with nobody. The count of 1人 after the next step proves that the
    // staff member was added to this department.
    await expect(row(page, department)).toContainText('0人');
  });

  await test.step('the owner adds a staff member to it', async () => {
    // Opens two pages, one above the other. After saving, the app is expected to return to the
    // page with 手动添加.
    for (const name of ['添加员工', '手动添加']) await leaveBy(button(page, name));
    await enter(page, newcomer.name, newcomer.mobile);
    await row(page, '部门').click();
    await button(page, '云岭智能科技 x').click();
    await modal(page).getByRole('checkbox', { name: department }).click();
    await leaveBy(button(page, '确定'));
    await button(page, '保存').click();
    await expectToast(page, '保存成功');
    await expect(button(page, '手动添加')).toBeVisible();
    await goBackTo(button(page, `${department} 1人`), button(page, '员工分布'));
  });

  await test.step('the owner turns off approvals', async () => {
    await leaveBy(row(page, '审批设置'));
    await flipApproval(page, '关闭审批功能', '确定');
    await expect(approvalSwitch(page)).not.toBeChecked();
    // Returns to the page with 个人信息, from where the owner logs out.
    await goBackTo(button(page, '员工分布'), button(page, '个人信息'));
    await logOut(page);
  });

  await test.step('the new staff member logs in, and has no trips yet', async () => {
    await loginAsNewcomer(page, newcomer.mobile);
    await openTab(page, '行程');
    // A new account must show the empty state here, so the trip found later can only come from
    // this test.
    await expect(page.locator('no-trip')).toBeVisible();
    await openTab(page, '首页');
  });

  await test.step('a trip that the new department pays is approved automatically', async () => {
    await leaveBy(row(page, '我要出差'));
    await choose(page, '部门 / 项目', department);
    // Chosen separately from the department above, because the settlement centre decides who pays
    // for the trip.
    await choose(page, '结算中心', department, 'radio');
    // The form always asks for an approver, even if none is needed. The new department has no manager to suggest.
    await row(page, '审批人').click();
    await search(page, '沈知远');
    await modal(page).getByRole('button', { name: '沈知远' }).click();
    await closed(page);
    await fillInRoute(page, reason);
    await row(page, '提交审批').click();
    await expect(page.getByText('无需审批，现在就可以预订')).toBeVisible();
    await leaveBy(button(page, '查看申请单'));
    await expect(page.getByRole('list', { name: '审批进度' })).toContainText('审批通过');
    await lookOver(page);
    // The form is closed, so the back button doesn't return to it.
    await goBackTo(row(page, '我要出差'));
  });

  const prices = await test.step('the new staff member selects recommended routes', async () => {
    await openTab(page, '行程');
    await leaveBy(button(trip, /^rudi/));
    await expect(page.locator('trip-band')).toContainText('杭州-北京-杭州');
    await expect(cardsOf(page)).toHaveCount(3);
    const offers = await openChange(page, 1);
    await button(page, '查看更多').click();
    await leaveBy(offers.nth(5).locator('.cf-journey'));
    // Of the three cards, these are the second and the third. The button must then count 3, so the
    // first card has to be selected without a click.
    for (const step of [1, 2]) await cardsOf(page).nth(step).getByRole('checkbox').click();
    await expect(adoptButton(page)).toHaveText('采纳方案(3)');
    // Read while the cards are still shown. `Promise.all` keeps the order of the cards, whichever
    // price arrives first.
    return Promise.all((await cardsOf(page).all()).map(priceOn));
  });

  await test.step('the new staff member books these routes after entering an identity card', async () => {
    await leaveBy(adoptButton(page));
    await expect(page.getByLabel('出差人', { exact: true })).toHaveValue(newcomer.name);
    // Nothing is known about the newcomer's identity card yet, so the field must be empty and not
    // filled with someone else's number.
    await expect(numberField(page)).toHaveValue('');
    await numberField(page).fill(otherNumber);
    await button(page, '确认提交').click();
    await expect(success(page)).toBeVisible();
    await leaveBy(button(page, '返回首页'));
    await expect(tab(page, '首页')).toHaveAttribute('aria-selected', 'true');
    await openTab(page, '行程');
    await leaveBy(button(trip, /^已采纳/));
    await expectAdopted(page, prices);
    await back(page);
    await leaveBy(button(trip, /^预订/));
    // `exact` keeps longer texts that contain 已预订 out of the count. The three matches stand for
    // the three adopted routes.
    await expect(page.getByText('已预订', { exact: true })).toHaveCount(3);
  });
});
