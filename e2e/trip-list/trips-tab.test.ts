/*
 * Checks the tab 行程, from its cards and their buttons to failed loads, hidden cards and a user
 * without trips. Rules for the first load are set before `openTrips`, because the tab sends its
 * requests as it opens. Later rules take effect through a change to 首页 and back, which makes the
 * tab ask again. Several tests wait for a button first, so that cards are counted only once they
 * are there.
 */
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { type SignIn, expect, test } from '../app';
import { applicant } from '../approval/screen';
import { lookOver } from '../look-over';
import { button, cards, heading, leaveBy, openTab } from '../screen';
import { trips as sampleTrips } from '../trip-detail/screen';

const trips = (page: Page) => page.locator('section', { has: page.locator('approve-date') });

async function openTrips(page: Page, signIn: SignIn, mobile = applicant): Promise<void> {
  await signIn(mobile);
  await page.goto('./');
  await openTab(page, '行程');
}

test('the tab shows requests, trips to book with their orders, and trips that wait for invoices', async ({
  page,
  signIn,
  control,
}) => {
  await control.rules([
    { match: 'GET /api/v1/app/isDisplayCheck', body: { code: 0, data: null } },
    { match: 'place.getCityInfo', hold: true },
  ]);
  await openTrips(page, signIn);
  await expect(button(page, /^上传票据/).first()).toBeAttached();
  // Replies about cities are held until `release`, so this sees the card while its route is still
  // incomplete.
  await expect(trips(page).first(), 'the origin alone is no route').not.toContainText('杭州');
  await control.release();
  await expect(button(page, /^预订 /)).toHaveCount(10);
  await expect(button(page, /^已采纳/)).toHaveCount(1);
  // The ten trips that can be booked split into one with an adopted solution and nine without.
  await expect(button(page, /^rudi/)).toHaveCount(9);
  const orders = cards(page);
  await expect(orders.filter({ hasText: '航班' }).first()).toContainText(
    /\(周.\).*\d时\d\d分.*经济舱\/Y \| \w+\(.+\) \| .餐食 \| 非?共享航班/,
  );
  await expect(orders.filter({ hasText: '入住' }).first()).toContainText(/\d\d月\d\d日入住.*离开\s+\d晚/);
  await lookOver(page);

  const waiting = trips(page).filter({ hasText: '修改待审批' });
  await expect(waiting).toContainText(/杭州-\p{Script=Han}+.*● \d\d-\d\d - \d\d-\d\d.*事由：\p{Script=Han}{5}/u);
  // `force` skips the check that the text itself would receive the click, so the click goes to
  // whatever lies on top at that point.
  await waiting.getByText('事由').click({ force: true });
  await expect(page.getByRole('heading', { name: '申请详情' })).toBeVisible();
});

test('a past trip that needs invoices cannot be booked', async ({ page, signIn, control }) => {
  const reply = { __class: 'Pager', ids: [sampleTrips.awaitsInvoices], count: 1, model: 'tripPlan', query: {} };
  await control.rules([{ match: 'model.call staff.getTripPlans', reply }]);
  await openTrips(page, signIn);
  // Comes first because it proves that the card is there. The count of 0 below would also hold for
  // an empty tab.
  await expect(button(page, /^上传票据/)).toHaveCount(1);
  await expect(button(page, /^预订 /)).toHaveCount(0);
});

test('a trip has no button for solutions while it is unknown whether one was adopted, and this is requested again', async ({
  page,
  signIn,
  control,
}) => {
  const match = `GET /api/v1/recommend/getAdoptedSolution/${sampleId('trip', '林晓舟', 21)}`;
  await control.rules([{ match, times: 3, status: 502 }]);
  await openTrips(page, signIn);
  await expect(button(page, /^rudi/)).toHaveCount(9);
  // Nothing has been tapped to ask again, so the second call is the app's own repeat. The rule
  // covers three calls, which leaves one failure for the return to the tab, and 已采纳 must appear in
  // spite of it.
  await expect.poll(() => control.calls(match)).toHaveLength(2);
  await expect(button(page, /^预订 /)).toHaveCount(10);
  await expect(button(page, /^(rudi|已采纳)/)).toHaveCount(9);

  await openTab(page, '首页');
  await openTab(page, '行程');
  await expect(button(page, /^已采纳/)).toHaveCount(1);

  // The app sends this request without a tap, so a refusal shows no toast.
  await control.rules([{ match, body: { code: -1, msg: '系统错误' } }]);
  await openTab(page, '首页');
  await openTab(page, '行程');
  // The count falls from ten to nine when the refusal arrives, so the search for a toast below
  // doesn't come too early.
  await expect(button(page, /^(rudi|已采纳)/)).toHaveCount(9);
  await expect(page.locator('ion-toast')).toHaveCount(0);
});

test('a card shows an error if its orders fail to load, and can load them again', async ({ page, signIn, control }) => {
  await control.rules([{ match: `GET /chengfan-tmc/order/trip/${sampleTrips.awaitsInvoices}`, times: 2, status: 502 }]);
  await openTrips(page, signIn);
  const failed = trips(page).filter({ hasText: '预订信息加载失败' });
  await expect(failed).toHaveCount(1);
  const booked = await cards(page).count();
  await button(failed, '预订信息加载失败，点击重试').click();
  await expect(failed).toHaveCount(0);
  await expect.poll(() => cards(page).count()).toBeGreaterThan(booked);
});

test('a rejected modification disappears from the tab after a newer one', async ({ page, signIn, control }) => {
  await openTrips(page, signIn);
  await expect(button(page, /^上传票据/).first()).toBeAttached();
  const before = await trips(page).count();
  const [search] = await control.calls('approve.getApproves');
  expect(search.arguments).toMatchObject([
    { where: { oldId: expect.any(String), createdAt: { $gt: expect.anything() } } },
  ]);

  // The id comes from the app's own search. Sent back as a result, it makes the app find a newer
  // request, and one card fewer is expected.
  const { oldId } = (search.arguments![0] as { where: { oldId: string } }).where;
  await control.rules([{ match: 'approve.getApproves', reply: { ids: [oldId], count: 1 } }]);
  await openTab(page, '首页');
  await openTab(page, '行程');
  await expect(trips(page)).toHaveCount(before - 1);
});

test('removed cards stay hidden, unless the user cancels', async ({ page, signIn, control }) => {
  await openTrips(page, signIn);
  await expect(button(page, /^上传票据/).first()).toBeAttached();
  const before = await trips(page).count();
  // Marks one more card. `marked` is the total since 删除 was tapped, not the number to mark: after
  // the second call, `before - 2` cards are left. A marked card goes at once, so the first button
  // then belongs to another card.
  const mark = async (marked: number) => {
    await button(page, /^删除此行程/)
      .first()
      .click();
    await expect(trips(page)).toHaveCount(before - marked);
  };

  await button(page, '删除').click();
  await expect(button(page, /^预订 /)).toHaveCount(0);
  await mark(1);
  await button(page, '取消').click();
  await expect(trips(page)).toHaveCount(before);

  await button(page, '删除').click();
  await mark(1);
  await mark(2);
  await button(page, '确认').click();
  await expect(button(page, '删除')).toBeVisible();
  // Three cards were marked in all, but the one before 取消 was not sent, so there is one call for
  // each of the two confirmed cards.
  expect(await control.calls('POST /api/v1/app/hideItem')).toHaveLength(2);
  // Clears what the page holds in memory, so the two cards stay away only if the choice was
  // stored.
  await page.reload();
  await openTab(page, '行程');
  await expect(button(page, /^上传票据/).first()).toBeAttached();
  await expect(trips(page)).toHaveCount(before - 2);
});

test('a user without trips sees a button to apply for one, but not after a failed load', async ({
  page,
  signIn,
  control,
}) => {
  // Two calls fail, then the load works. After the failure the tab offers 重新加载, and the heading
  // about no trips is expected only after that click.
  await control.rules([{ match: 'model.call staff.getApproves', times: 2, error: { code: -500, msg: '系统繁忙' } }]);
  await openTrips(page, signIn, '13900000001');
  await button(page, '重新加载').click();
  await expect(page.getByRole('heading', { name: '最近没有行程~' })).toBeVisible();
  await expect(button(page, '删除')).toHaveCount(0);
  await expect(page.locator('mall-goods').first()).toContainText('帆币');
  await lookOver(page);
  await leaveBy(button(page, '我要出差'));
  await expect(heading(page, '我要出差')).toBeVisible();
});
