/*
 * Drives the notification pages of the app in a browser, with a server whose replies and
 * connection the tests can disturb. Three of the tests start from one helper, which signs in and
 * goes as far as the list of notification kinds. The last one signs in itself, because a second
 * user has to act on the server meanwhile. Unread counts carry over from step to step, so the
 * steps depend on their order and on the four unread sample notifications.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { TestApp } from '../../local-server/testing/test-app';
import { type SignIn, expect, test } from '../app';
import { lookOver } from '../look-over';
import { back, button, leaveBy, openTab, shown } from '../screen';

async function openNotices(page: Page, signIn: SignIn): Promise<void> {
  await signIn('13800000001');
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, /^通知/));
}

test('notifications are marked as read one by one, or all at once', async ({ page, signIn }) => {
  await openNotices(page, signIn);
  const system = button(page, /系统通知/);
  await expect(system).toContainText('4');
  await lookOver(page);
  await leaveBy(system);

  const unread = page.getByRole('button', { name: '未读' });
  await expect(unread).toHaveCount(4);
  // This notification's text contains a "%", but isn't an encoded link.
  await leaveBy(button(page, /差旅标准调整说明/));
  await expect(page.getByRole('article')).toContainText('一线城市住宿标准上调 15%');
  await lookOver(page);
  await back(page);
  // One of the four was opened, so three remain unread. The same number must appear in the list
  // and, one page further back, on the entry for this kind.
  await expect(unread).toHaveCount(3);
  await back(page);
  await expect(system).toContainText('3');

  await button(page, '全部已读').click();
  await expect(page.getByLabel(/条未读/)).toHaveCount(0);
  await back(page);
  await expect(button(page, '通知')).toBeVisible();
});

test('the list of notifications loads page by page, and each one opens the page that it is about', async ({
  page,
  signIn,
  control,
}) => {
  await openNotices(page, signIn);
  // Only two calls fail, so a later retry can succeed and the list can reach its end.
  await control.rules([{ match: 'notice.getNotices', times: 2, error: { code: -500, msg: '系统错误' } }]);
  await leaveBy(button(page, /系统通知/));
  // `nth` counts from 0, so this is the tenth card.
  await shown(page, 'button.cf-card').nth(9).scrollIntoViewIfNeeded();
  await button(page, '加载失败，点击重试').click();
  await expect(page.getByText('没有更多')).toBeVisible();
  await button(page, /请完善个人信息/).click();
  await expect(page.getByRole('heading', { name: '个人资料' })).toBeVisible();
});

test('the list of notifications loads completely after the connection broke', async ({ page, signIn, control }) => {
  await openNotices(page, signIn);
  await expect(button(page, /系统通知/)).toContainText('4');
  // Earlier pages may have made matching calls already. The poll below therefore compares with
  // this count, not with zero.
  const before = (await control.calls('notice.getNotice')).length;
  await control.rules([{ match: 'notice.getNotice', drop: true }]);
  await leaveBy(button(page, /系统通知/));
  // The rule may be lifted only after a request has met it. Otherwise the list could load without
  // any disturbance.
  await expect.poll(async () => (await control.calls('notice.getNotice')).length).toBeGreaterThan(before);
  await control.rules([]);
  await control.disconnect();
  await expect(page.getByRole('button', { name: '未读' })).toHaveCount(4);
  await expect(button(page, /差旅标准调整说明/)).toBeVisible();
});

test('a user who returns to the app sees the changes of other users, on the home page and in the notifications', async ({
  page,
  signIn,
  server,
}) => {
  const traveller = await TestApp.connect(server, '13800000002');
  const withdraw = (at: number) =>
    traveller.call('tripApprove.oaCancelTripApprove', { id: sampleId('trip', '林晓舟', at), cancelRemark: '改期' });
  // The test page isn't really hidden, so the event that the browser would send on a return is
  // dispatched by hand.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await signIn('13800000003');
  await page.goto('./');
  const waiting = page.getByRole('button', { name: '待我审批' });
  // `textContent` reads only once, and a label without digits would become 0. This line waits
  // until a number is displayed.
  await expect(waiting).toHaveText(/[1-9]/);
  const count = Number((await waiting.textContent())!.replace(/\D/g, ''));
  await withdraw(1);
  await comeBack();
  // With "待我审批3", for example, the digits give 3, and the label must become "待我审批2" after one
  // withdrawal.
  await expect(waiting).toHaveText(`待我审批${count - 1}`);

  await openTab(page, '我的');
  await leaveBy(button(page, /^通知/));
  const kind = button(page, /出差请示|审批通知/);
  const unread = async () => Number((await kind.getByLabel(/条未读/).textContent())!.replace(/\D/g, ''));
  const before = await unread();
  await withdraw(0);
  await comeBack();
  // The withdrawal of another trip lowers no count here: it adds one unread notification.
  await expect.poll(unread).toBe(before + 1);
});
