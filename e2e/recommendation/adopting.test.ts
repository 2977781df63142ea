/*
 * Adopts recommended routes for a trip, from their selection over the page for the ID card to the
 * success page, and checks the requests on the way. The button for adopting first looks up each
 * selected route on the server and creates those it doesn't know; then the page for the ID card
 * opens. Submitting there stores the number if it has changed and then confirms the solution.
 * Tests use `control` to hold, drop or refuse single steps of this chain, so a rule must be set
 * before the step it concerns.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { expect, sentTo, type SignIn, test } from '../app';
import { applicant } from '../approval/screen';
import { FakeShell } from '../fake-shell';
import { lookOver } from '../look-over';
import { answer, back, button, cards, doubleTap, expectToast, heading, leaveBy, openTab } from '../screen';
import {
  adoptButton,
  cardsOf,
  expectAdopted,
  hotelOn,
  numberField,
  openChange,
  openSolutions,
  otherNumber,
  path,
  priceOn,
  success,
  tripId,
} from './screen';

const confirmSolution = `POST ${path('confirmSolution')}`;

const home = (page: Page) => page.getByRole('tab', { name: '首页', selected: true });

/**
 * Selects the first route and goes on to the page for the ID card. By then the requests that store
 * the route are over, so rules for them must be set earlier.
 */
async function openIdentity(page: Page, signIn: SignIn): Promise<void> {
  await openSolutions(page, signIn);
  await cardsOf(page).first().getByRole('checkbox').click();
  await leaveBy(adoptButton(page));
}

test('routes are adopted once, in the order of their selection, and appear on the trips tab', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(applicant);
  await page.goto('./');
  await openTab(page, '行程');
  await expect(button(page, /^已采纳/)).toHaveCount(1);
  const trips = page.locator('section', { has: page.locator('approve-date') });
  // Nothing is booked yet for the trip to two cities.
  const open = trips.filter({ hasText: /杭州(-\p{Script=Han}+){3}/u, has: button(page, /^rudi/) }).first();
  await expect(open.locator('approve-date')).toContainText(/\d\d-\d\d - \d\d-\d\d/);
  // Finds the same trip by its dates from now on. `open` looks for a button that the trip loses
  // once its solution is adopted, so it would no longer match.
  const trip = trips.filter({ hasText: await open.locator('approve-date').innerText() });
  await leaveBy(button(open, /^rudi/));
  const offers = await openChange(page, 2);
  await button(page, '查看更多').click();
  // The hotel of the second step is selected before the route of the first, so the order of
  // selection differs from the order on the page.
  await offers.nth(5).getByText('入住').click();
  await expect(adoptButton(page)).toHaveText('采纳方案(1)');
  await cardsOf(page).first().getByRole('checkbox').click();
  // Read before the adoption, to compare them with the prices of the adopted solution at the end.
  const prices = [await priceOn(cardsOf(page).nth(0)), await priceOn(cardsOf(page).nth(1))];

  await doubleTap(adoptButton(page));
  await expect(heading(page, '填写身份信息')).toBeVisible();
  await expect(numberField(page)).toHaveValue(/^33010619920315/);
  await lookOver(page);
  // Going back and adopting again must not create the hotel stay twice; the list of created routes
  // below has a single entry.
  await back(page);
  await leaveBy(adoptButton(page));
  await doubleTap(button(page, '确认提交'));
  await expect(success(page)).toBeVisible();
  await lookOver(page);

  const created = await sentTo(control, 'recommendation.createTravelRoute');
  expect(created).toEqual([expect.objectContaining({ step: 2, type: 2 })]);
  // The server had no record of the hotel stay, so the app created one, with a new id.
  const [stay, journey] = (await sentTo(control, 'recommendation.getTravelRoute')) as { id: string }[];
  // The stay comes first because it was selected first. Its id must not be the one from the
  // lookup, while the journey keeps its own.
  expect((await control.calls(confirmSolution)).map(({ body }) => body)).toEqual([
    { tripPlanId: expect.any(String), routes: [expect.not.stringContaining(stay.id), journey.id] },
  ]);
  // The number was left as it was filled in, so there is nothing to update.
  expect(await control.calls('staff.updateIdentityInfo')).toEqual([]);

  await button(page, '返回首页').click();
  await expect(home(page)).toBeVisible();
  await openTab(page, '行程');
  await expect(button(page, /^已采纳/)).toHaveCount(2);
  await leaveBy(button(trip, /^已采纳/));
  await expectAdopted(page, prices);
  await expect(page.getByRole('heading', { name: /月\d\d日$/ })).toHaveCount(1);
  await lookOver(page);
  await hotelOn(cards(page)).click();
  await expect(page.getByRole('dialog', { name: '酒店详情' })).toBeVisible();
});

test('the price of an adopted solution appears only after its routes are loaded', async ({ page, signIn, control }) => {
  const match = `GET ${path('getAdoptedSolution')}/${sampleId('trip', '林晓舟', 21)}`;
  await signIn(applicant);
  await page.goto('./');
  await openTab(page, '行程');
  await expect(button(page, /^已采纳/)).toBeVisible();
  // The request first hangs and then fails, so one rule covers both states in which the price must
  // stay a dash.
  await control.rules([{ match, hold: true, error: { code: -500, msg: '系统繁忙' } }]);
  await leaveBy(button(page, /^已采纳/));
  const total = page.locator('trip-band');
  await expect(total).toContainText('方案总价 ¥–');
  await control.release();
  await expect(page.getByRole('alert')).toContainText('系统繁忙');
  await expect(total).toContainText('方案总价 ¥–');
  // Removes the rule, so that the retry gets the real solution.
  await control.rules([]);
  await button(page, '重新加载').click();
  await expect(total).toContainText(/方案总价 ¥\d/);
});

test('if a route cannot be stored, the user sees an error but can still adopt it', async ({
  page,
  signIn,
  control,
}) => {
  // Both the lookup and the creation fail, yet the page for the ID card must still open.
  await control.rules([
    { match: 'recommendation.getTravelRoute', error: { code: -500, msg: '读取失败' } },
    { match: 'recommendation.createTravelRoute', error: { code: -500, msg: '保存失败' } },
  ]);
  await openIdentity(page, signIn);
  await expectToast(page, '保存失败');
  await button(page, '确认提交').click();
  await expect(success(page)).toBeVisible();
});

test('if the user goes back while routes are being stored, the page for the ID card does not open', async ({
  page,
  signIn,
  control,
}) => {
  await openSolutions(page, signIn);
  // A lookup that finds nothing makes the app create the route, and that fails. The error
  // therefore arrives after the user has left.
  await control.rules([
    { match: 'recommendation.getTravelRoute', hold: true, reply: null },
    { match: 'recommendation.createTravelRoute', error: { code: -500, msg: '保存失败' } },
  ]);
  await cardsOf(page).first().getByRole('checkbox').click();
  await adoptButton(page).click();
  await page.goBack();
  // The old page must be gone before the release, or the answer could arrive while it is still
  // open.
  await expect(page.locator('recommend-item')).toHaveCount(0);
  await control.release();
  await expectToast(page, '保存失败');
  await openTab(page, '我的');
  await expect(button(page, '个人信息')).toBeVisible();
  // Checked after another tab has opened. The page for the ID card would have asked for this data.
  expect(await control.calls('staff.getIdentityInfoBy')).toEqual([]);
});

test('the selected routes cannot change while they are being adopted', async ({ page, signIn, control }) => {
  await openSolutions(page, signIn);
  for (const step of [0, 1]) await cardsOf(page).nth(step).getByRole('checkbox').click();
  await control.rules([{ match: 'recommendation.getTravelRoute', hold: true }]);
  await adoptButton(page).click();
  // The lookup is still held, so neither this tap nor the next may have an effect: the count stays
  // at 2 and no modal opens.
  await cardsOf(page).first().getByRole('checkbox').click();
  await button(cardsOf(page).first(), '换一换').click();
  await expect(adoptButton(page)).toHaveText('采纳方案(2)');
  await control.release();
  await expect(heading(page, '填写身份信息')).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('the user cannot leave while a solution is being adopted, and is led to the trips if no answer comes', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await openIdentity(page, signIn);
  // The confirmation gets no answer, so the app can't know whether the solution was adopted.
  await control.rules([{ match: confirmSolution, drop: true }]);
  await button(page, '确认提交').click();
  await expect(page.getByRole('status', { name: '提交中' })).toBeVisible();
  // The request must be under way before going back and before the clock jumps.
  await expect.poll(() => control.calls(confirmSolution)).toHaveLength(1);
  await page.goBack();
  await expect(numberField(page)).toBeVisible();
  await page.clock.fastForward(20_000);
  await expect(page.getByRole('alertdialog', { name: '还没有收到结果' })).toBeVisible();
  await answer(page, '查看行程');
  await expect(page.getByRole('tab', { name: '行程', selected: true })).toBeVisible();
});

test('a changed ID card number is checked, and stored before the tickets are booked', async ({
  page,
  signIn,
  control,
}) => {
  await openIdentity(page, signIn);
  // The rules are used up in turn: the first confirmation is refused, the second fails with status
  // 500, and the third gets the normal answer.
  await control.rules([
    { match: confirmSolution, times: 1, error: { code: -1, msg: '余票不足' } },
    { match: confirmSolution, times: 1, status: 500, body: { msg: '服务繁忙' } },
  ]);
  // The leading space makes the first number invalid, and the page rejects it without a request.
  // The other two attempts meet the two rules above.
  const attempts = [
    [` ${otherNumber}`, '你输入的身份证长度或格式错误'],
    [otherNumber, '采纳失败，请重新提交'],
    [otherNumber, '服务繁忙'],
  ];
  for (const [number, outcome] of attempts) {
    await numberField(page).fill(number);
    await button(page, '确认提交').click();
    await expectToast(page, outcome);
  }
  await button(page, '确认提交').click();
  await expect(success(page)).toBeVisible();
  const adoptions = await control.calls(confirmSolution);
  // The two failed attempts and the final one; the invalid number never got this far.
  expect(adoptions).toHaveLength(3);
  const updates = await control.calls('staff.updateIdentityInfo');
  // One update for three confirmations, because a number that is already stored isn't sent again.
  expect(updates.map((update) => update.arguments)).toEqual([[expect.any(String), { idNo: otherNumber }]]);
  // Both calls may fall into the same millisecond, so equal times are accepted.
  expect(new Date(updates[0].at) <= new Date(adoptions[0].at)).toBe(true);
});

test('a first ID card number creates a new card; if that fails, nothing is booked, and the number is never logged', async ({
  page,
  signIn,
  control,
}) => {
  const logged: string[] = [];
  // Must listen before the page opens, to catch its first messages too.
  page.on('console', (line) => logged.push(line.text()));
  // Lookups fail twice and then find no card, which makes the app create one. The refusal of the
  // first creation contains the number, so logging that error as it is would fail the last check.
  await control.rules([
    { match: 'staff.getIdentityInfoBy', error: { code: -500, msg: '读取证件失败' }, times: 2 },
    { match: 'staff.getIdentityInfoBy', reply: null },
    { match: 'staff.createIdentityInfo', error: { code: -500, msg: `${otherNumber} 已存在` }, times: 1 },
  ]);
  await openIdentity(page, signIn);
  await expectToast(page, '读取证件失败');
  await expect(numberField(page)).toHaveValue('');
  await numberField(page).fill(otherNumber);
  await button(page, '确认提交').click();
  await expectToast(page, '身份证信息保存失败，请重新提交');
  // While the card isn't stored, the solution must not be confirmed.
  expect(await control.calls(confirmSolution)).toEqual([]);
  await button(page, '确认提交').click();
  await expect(success(page)).toBeVisible();
  const card = { fullName: '林晓舟', mobile: applicant, idNo: otherNumber, staffId: expect.any(String) };
  // The refused card and the repeated one are equal, so the failure lost none of the data.
  expect(await sentTo(control, 'staff.createIdentityInfo')).toEqual([card, card]);
  expect(logged.join()).not.toContain(otherNumber);
});

for (const way of ['关闭', 'the back key', "the browser's back button"]) {
  test(`${way} leads from the success page to the home page`, async ({ page, signIn }) => {
    // The fake shell has to be there before the app starts, and just one of the three ways needs
    // it.
    const phone = way === 'the back key' ? await FakeShell.install(page) : undefined;
    await openIdentity(page, signIn);
    await leaveBy(button(page, '确认提交'));
    await expect(success(page)).toBeVisible();
    if (way === '关闭') await button(page, way).click();
    else await (phone ? phone.pressBack() : page.goBack());
    await expect(home(page)).toBeVisible();
    // Neither the form nor the trip's address may remain, or the user could submit the same
    // solution again.
    await expect(page.getByText('确认提交')).toHaveCount(0);
    await expect(page).not.toHaveURL(new RegExp(tripId));
  });
}
