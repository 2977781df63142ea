/*
 * Checks the approver's and the applicant's request lists in the browser: paging, filters, sort
 * order, retry after errors, and the queries sent for them. The tests open a list through
 * `openMine`, change it with `chooseFilter` and count its cards. `queries` then picks the matching
 * queries out of the calls that `control` has recorded. Rules set on `control` hold, replace or
 * fail server replies, so they are set just before the step they should affect.
 */
import { type Page } from '@playwright/test';
import { type Control, expect, test } from '../app';
import { lookOver } from '../look-over';
import { back, button, leaveBy, scrollToEnd } from '../screen';
import { applicant, approver, chooseFilter, openMine } from './screen';

const requestCards = (page: Page) => page.locator('trip-approve');

/** The queries that the app has sent with this method of `Staff`. */
async function queries(control: Control, method: string): Promise<unknown[]> {
  // The second argument is the method's name and the fourth its parameter list, whose first item
  // is the query. The order of the calls is kept, since the tests take the last query as the
  // newest.
  const calls = (await control.calls('model.call')).map(
    (call) => call.arguments as [string, string, string, unknown[]],
  );
  return calls.filter(([, name]) => name === method).map(([, , , [query]]) => query);
}

test('the list of an approver has filters, sorting and pages, and is counted once for each filter or sort order', async ({
  page,
  signIn,
  control,
  server,
}) => {
  const { staffId } = server.signIn(approver);
  // With the city lookup held, the cards must appear without the city name, and gain it after the
  // release.
  await control.rules([{ match: 'place.getCityInfo', hold: true }]);
  await openMine(page, signIn, approver, '出差请示');
  await expect(button(page, '返回')).toBeVisible();
  await expect(requestCards(page)).toHaveCount(10);
  await expect(requestCards(page).first()).toContainText('总预算');
  await expect(requestCards(page).first()).not.toContainText('杭州');
  await control.release();
  await expect(requestCards(page).first()).toContainText(/\d\d-\d\d 至 \d\d-\d\d.*待我审批.*杭州 - .*总预算：￥\d/);
  await lookOver(page);
  await scrollToEnd(page);
  expect(await requestCards(page).count()).toBeGreaterThan(20);

  // With ten cards a page, index 15 is on the second page, so going back must restore both the
  // loaded pages and the scroll position.
  await leaveBy(requestCards(page).nth(15));
  await expect(page.getByRole('heading', { name: '请示详情' })).toBeVisible();
  await back(page);
  await expect(requestCards(page).nth(15)).toBeInViewport();

  await chooseFilter(page, '未完结审批');
  await expect(requestCards(page).first()).toContainText('未完结审批');
  await button(page, '排序').click();
  await page.getByRole('radio', { name: '最早出发' }).click();

  const handedOn = { status: 0, $or: [{ approvedUsers: { $like: `%${staffId}%` } }] };
  await expect
    .poll(async () => (await queries(control, 'getTripApprovesByApproverUser')).at(-1))
    .toEqual({ where: handedOn, pz: 10, p: 1, order: [['startAt', 'asc']] });
  // The default filter is counted once, then the new filter once for its choice and once for the
  // sort order.
  const waiting = { status: 0, approveUserId: staffId };
  expect(await queries(control, 'getTripApproveNumber')).toEqual(
    [waiting, handedOn, handedOn].map((where) => ({ where })),
  );
});

test('the list of an applicant hides replaced requests, and ends after its last request', async ({
  page,
  signIn,
  control,
}) => {
  await openMine(page, signIn, applicant, '我的申请');
  await chooseFilter(page, '审批通过');
  await lookOver(page);
  await scrollToEnd(page);
  await expect(page.getByText(/已修改|总预算/)).toHaveCount(0);
  // With 49 cards shown, the last page is ceil(51 / 10) = 6, while the shown cards alone would
  // give 5.
  const shown = await requestCards(page).count();
  expect(shown).toBeGreaterThan(40);
  // `p` is the last page of the server's list, which includes two replaced requests that the app hides.
  expect((await queries(control, 'getApproves')).at(-1)).toMatchObject({
    where: { status: 1 },
    p: Math.ceil((shown + 2) / 10),
  });
});

for (const [list, mobile, count] of [
  ['出差请示', approver, 'getTripApproveNumber'],
  ['我的申请', applicant, 'getApproveNumber'],
] as const) {
  test(`${list} also shows requests that have arrived since the server counted them`, async ({
    page,
    signIn,
    control,
  }) => {
    // A count of 10 fills just one page, so more than 20 cards prove that loading goes on past the
    // count.
    await control.rules([{ match: `model.call staff.${count}`, reply: 10 }]);
    await openMine(page, signIn, mobile, list);
    await scrollToEnd(page);
    expect(await requestCards(page).count()).toBeGreaterThan(20);
  });
}

test('the user can retry when the first page or a later page of a list fails', async ({ page, signIn, control }) => {
  // The app repeats a failed call once, so two failures are needed before the user sees an error.
  // The retry by hand is then the third call and succeeds.
  const failure = {
    match: 'model.call staff.getTripApprovesByApproverUser',
    times: 2,
    error: { code: -500, msg: '系统繁忙' },
  };
  await control.rules([failure]);
  await openMine(page, signIn, approver, '出差请示');
  await button(page, '重新加载').click();
  await expect(requestCards(page)).toHaveCount(10);

  // The first two failures are used up, so the rule is set again for the next page.
  await control.rules([failure]);
  await scrollToEnd(page, '加载失败，点击重试');
  await button(page, '加载失败，点击重试').click();
  await expect(requestCards(page).nth(19)).toBeAttached();

  // Cards of the previous filter must not stay on screen when the new filter fails to load.
  await control.rules([failure]);
  await chooseFilter(page, '已撤销');
  await expect(page.getByRole('alert')).toContainText('系统繁忙');
  await expect(requestCards(page)).toHaveCount(0);
  await button(page, '重新加载').click();
  await expect(requestCards(page)).toContainText(['已撤销', '已撤销']);
});
