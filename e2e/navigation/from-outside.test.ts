/*
 * Opens pages from outside the app while a dialog, an approval or a payment is in progress, and
 * checks what becomes of both. The fake shell is installed before the app opens, and the tests
 * wait for its `configureQuickActions` call before a link arrives. Where a server request has to
 * be still running, `control` holds it until the test releases it, so the link surely comes in
 * between.
 */
import { type Page } from '@playwright/test';
import { expect, sentTo, test } from '../app';
import { applicant, approver, openRequest, requests } from '../approval/screen';
import { FakeShell } from '../fake-shell';
import { payWith } from '../pay/screen';
import { answer, back, button, heading, shownText } from '../screen';
import { openLine } from '../workshop/line';

const decision = 'tripApprove.oaApproveTripPlan';
const linkTo = (id: string, view: 0 | 1) => `#/trip-approval/approve-detail/${id}/${view}`;
const dialogs = (page: Page) => page.locator('ion-alert, ion-action-sheet, ion-modal, ion-popover');

for (const [opener, way, mobile, view] of [
  ['同意', 'a notification', approver, 1],
  ['驳回', 'a web link', approver, 1],
  ['撤销申请', 'an address', applicant, 0],
] as const) {
  test(`a page opened by ${way} closes the dialog of ${opener}, and the request stays undecided`, async ({
    page,
    signIn,
  }) => {
    const phone = await FakeShell.install(page);
    await openRequest(page, signIn, mobile, requests.waiting);
    await button(page, opener).click();
    await expect(dialogs(page)).toBeVisible();
    const link = linkTo(requests.rejected, view);
    await expect.poll(() => phone.callsOf('configureQuickActions')).toHaveLength(1);
    if (way === 'a notification') await phone.tapNotice(link);
    else if (way === 'a web link') await phone.openLink(`https://app.example.com/${link}`);
    else await page.evaluate((hash) => (location.hash = hash), link);

    await expect(page).toHaveURL(new RegExp(requests.rejected));
    await expect(dialogs(page)).toHaveCount(0);
    await expect(button(page, opener)).toHaveCount(0);
    await back(page);
    // The button is offered again, so closing the dialog did not carry out its action.
    await expect(button(page, opener)).toBeVisible();
    await expect(dialogs(page)).toHaveCount(0);
  });
}

test('a web link that arrives while a dialog is opening still opens its page', async ({ page, signIn }) => {
  const phone = await FakeShell.install(page);
  await openRequest(page, signIn, approver, requests.waiting);
  await expect.poll(() => phone.callsOf('configureQuickActions')).toHaveLength(1);
  await page.evaluate((hash) => {
    // `ionModalWillPresent` fires before the modal is fully open, so the link arrives in the
    // middle of the opening. The hash is passed without its leading `#`.
    const open = () => window.phone.openLink({ event: 'cf_app_link', url: '', hash });
    document.addEventListener('ionModalWillPresent', open, { once: true });
  }, linkTo(requests.rejected, 1).slice(1));
  await button(page, '驳回').click();
  await expect(page).toHaveURL(new RegExp(requests.rejected));
  await expect(dialogs(page)).toHaveCount(0);
});

test('a page opened by a notification waits until a running approval is done, and no dialog of that request covers it', async ({
  page,
  signIn,
  control,
}) => {
  const phone = await FakeShell.install(page);
  await openRequest(page, signIn, approver, requests.waiting);
  await expect.poll(() => phone.callsOf('configureQuickActions')).toHaveLength(1);
  // The held decision keeps the approval running for as long as the test needs.
  await control.rules([{ match: decision, hold: true }]);
  await button(page, '同意').click();
  await answer(page, '直接同意');
  // The notification may only be tapped once the decision has been sent, or it could arrive before
  // the approval runs.
  await expect.poll(() => sentTo(control, decision)).toMatchObject([{ id: requests.waiting }]);
  // Two taps on the same notification must not stack the page twice: one back press at the end
  // already returns to the waiting request.
  for (const _ of ['once', 'again']) await phone.tapNotice(linkTo(requests.rejected, 1));
  await expect(page.getByText('处理中')).toBeVisible();
  await expect(page).toHaveURL(new RegExp(requests.waiting));
  await control.release();
  await expect(page).toHaveURL(new RegExp(requests.rejected));
  await expect(shownText(page, /^驳回原因/)).toBeVisible();
  await expect(dialogs(page)).toHaveCount(0);
  await back(page);
  await expect(page).toHaveURL(new RegExp(requests.waiting));
});

test('a page opened by a notification waits until a payment is done, and opens above its result', async ({
  page,
  signIn,
  control,
}) => {
  const payRequest = 'POST /chengfan-pay/trade/pay';
  const phone = await FakeShell.install(page);
  await openLine(page, signIn, '支付三张火车票');
  await expect.poll(() => phone.callsOf('configureQuickActions')).toHaveLength(1);
  await control.rules([{ match: payRequest, hold: true }]);
  await payWith(page, '差旅授信');
  await expect.poll(() => control.calls(payRequest)).toHaveLength(1);
  await phone.tapNotice('#/home/staff-info');
  await control.release();
  await expect(heading(page, '个人资料')).toBeVisible();
  // The payment result must lie directly below, so a single back press has to reveal it.
  await back(page);
  await expect(heading(page, '支付成功')).toBeVisible();
});
