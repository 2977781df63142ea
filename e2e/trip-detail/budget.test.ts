/*
 * Checks how the app explains a budget, takes feedback on it and shows the travel policy. The
 * first test comes from a trip and the second from an approval request; both compare the feedback
 * that was sent with the budget or request on the screen. The third opens the policy from the
 * user's own page, then from a trip, where a note and other amounts apply.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { expect, test } from '../app';
import { approver, openRequest, requests } from '../approval/screen';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { button, doubleTap, expectToast, heading, leaveBy, openTab } from '../screen';
import { openTrip, trips } from './screen';

const feedback = 'POST /api/v1/BudgetFeedback';
const slides = (page: Page) => page.locator('app-budget-item');

test('each slide explains one budget of a trip, and the feedback is about the visible slide', async ({
  page,
  signIn,
  control,
}) => {
  await openTrip(page, signIn, trips.twoCities);
  await leaveBy(button(page, '了解预算'));
  // Two cities make five slides in the order of the journey: three rides and two stays. The
  // anchored patterns accept a city alone, so a ride such as 天津-深圳 can't pass as a stay.
  await expect(slides(page)).toHaveText([
    /杭州-天津\s*推荐出行方式：飞机.*排除廉价航空\s*运行时长: \dh/,
    /^\s*天津\s*推荐住宿：三星级.*满足企业住宿限价要求/,
    /天津-深圳/,
    /^\s*深圳/,
    /深圳-杭州/,
  ]);
  await expect(page.getByText('（包含补助费和机建燃油费）')).toBeVisible();
  await lookOver(page);

  await page.mouse.move(340, 260);
  await page.mouse.down();
  // Eight intermediate moves make this a drag of 280 pixels to the left. A single jump might not
  // be taken for a swipe.
  await page.mouse.move(60, 260, { steps: 8 });
  await page.mouse.up();
  // Waits until the second slide has almost arrived, because the feedback belongs to the slide
  // that is visible when the user taps.
  await expect(slides(page).nth(1)).toBeInViewport({ ratio: 0.95 });

  // The first failure is for 满意 and the second for 低于企业标准. The last feedback of the test then
  // succeeds.
  await control.rules([{ match: feedback, times: 2, body: { code: 500 } }]);
  await button(page, '满意').click();
  await expectToast(page, '服务器内部错误');
  await button(page, '不满意').click();
  // Both failures show the same text, so the first message must be gone before the second is
  // expected.
  await expect(page.locator('ion-toast')).toHaveCount(0);
  await button(page, '低于企业标准').click();
  await expectToast(page, '服务器内部错误');
  await button(page, '关闭').click();
  await button(page, '不满意').click();
  await expect(button(page, '低于企业标准')).toBeVisible();
  // The list of reasons was closed by its button before. The browser's back button must also close
  // just the list, since the test continues on the same page.
  await pressBrowserBack(page);
  await expect(button(page, '低于企业标准')).toHaveCount(0);
  // The message of thanks is only visible for a second, so an observer looks for it.
  const thanks = await page.evaluateHandle(() => {
    const thanks = { shown: false };
    // `||=` keeps the value true after the message has disappeared, so the poll below can't come
    // too late.
    const look = () => (thanks.shown ||= !!document.querySelector('app-submit-success'));
    new MutationObserver(look).observe(document, { subtree: true, childList: true });
    return thanks;
  });
  await doubleTap(button(page, '满意'));
  await expect.poll(() => thanks.jsonValue()).toEqual({ shown: true });
  await expect(heading(page, '行程详情')).toBeVisible();

  // The index counts from zero, like slides.nth(1), so it stands for the slide reached by the
  // swipe.
  const budgetId = sampleId('budget', trips.twoCities, 1);
  const about = { budgetId, outId: sampleId('tripDetail', budgetId), outIdType: 6, remark: '低于企业标准' };
  // Three entries for three attempts show that the double tap sent a single feedback.
  expect((await control.calls(feedback)).map(({ body }) => body)).toMatchObject([
    { satisfaction: 100 },
    { ...about, satisfaction: 0 },
    { ...about, satisfaction: 100 },
  ]);
});

test('an approver can give feedback on a budget even if its explanation fails to load', async ({
  page,
  signIn,
  control,
  server,
}) => {
  // Stops the updates of the live budget. They would reload the approval request, and get the errors that are meant for
  // the next page.
  server.clock.stop();
  await openRequest(page, signIn, approver, requests.waiting);
  await expect(button(page, '同意')).toBeVisible();
  await control.rules([
    { match: 'GET /api/v1/BudgetAnalysis', body: { code: 0 } },
    { match: 'tripApprove.getTripApprove', times: 2, error: { code: -500, msg: '系统繁忙' } },
  ]);
  await leaveBy(button(page, '了解预算'));
  await expect(button(page, '重新加载')).toBeVisible();
  // No feedback is possible until the request with its budget has loaded.
  await expect(button(page, '满意')).toHaveCount(0);
  await button(page, '重新加载').click();
  await expectToast(page, '服务器内部错误');
  await expect(page.getByText('（包含补助费）')).toBeVisible();
  // The labels appear without any amounts, because the explanation is missing. The feedback below
  // works nevertheless.
  await expect(slides(page).first()).toHaveText(/^\s*杭州-北京\s*预算范围元\s*低\s*高\s*标签\s*$/);
  await button(page, '满意').click();
  await expect(heading(page, '请示详情')).toBeVisible();
  const [{ body }] = await control.calls(feedback);
  // From a request, the feedback carries the request's own id and type 1. From a trip, it carried
  // the id of a trip detail and type 6.
  expect(body).toMatchObject({ outId: requests.waiting, outIdType: 1, satisfaction: 100, remark: '' });
});

test("the user can read their own travel policy and that of a trip's travellers", async ({ page, signIn, control }) => {
  const note = page.getByText('注：差旅标准按出差人中最高标准执行');
  await signIn(approver);
  await page.goto('./');
  await openTab(page, '我的');
  await button(page, '差旅标准').click();
  await expect(page.locator('ion-modal')).toContainText(/国内差旅标准.*一等座.*国际差旅标准.*补助模版.*¥150元\/天/);
  await expect(note).toHaveCount(0);
  await lookOver(page);
  await button(page, '取消').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await page.goto(`./#/trip/trip-list-detail/${trips.twoCities}/1`);
  await expect(heading(page, '行程详情')).toBeVisible();
  await page.locator('tp-header-two').getByRole('button').click();
  // First, the travellers' policy appears (¥100). After its deletion, the user's own policy appears (¥150).
  for (const subsidy of ['¥100元/天', '¥150元/天']) {
    await page.locator('ion-modal').getByRole('button', { name: '差旅标准' }).click();
    await expect(note).toBeVisible();
    await expect(page.getByText(subsidy)).toBeVisible();
    // The policy opens above the window that contains its button. The note tells the two apart, so
    // that 取消 closes the policy and the window stays for the next round.
    await page.locator('ion-modal', { has: note }).getByRole('button', { name: '取消' }).click();
    await expect(note).toHaveCount(0);
    await control.rules([{ match: 'travelPolicy.getTravelPolicy', reply: { data: null } }]);
  }
});
