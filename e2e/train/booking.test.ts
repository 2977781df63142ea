/*
 * Follows a train booking through the browser, from the list of trains over the seat and the form
 * to the payment. The hook logs in the applicant and opens the start page, from where searchTrains
 * and chooseSeat lead on to the form. control.rules sets how the server answers the requests that
 * match, and a new list of rules replaces the former one. control.calls returns what the app has
 * sent, which reveals repeated requests that the screen doesn't show.
 */
import { expect, test } from '../app';
import { applicant } from '../approval/screen';
import { dismissAlert } from '../booking/screen';
import { lookOver } from '../look-over';
import { payWith } from '../pay/screen';
import { back, button, doubleTap, expectToast, heading, leaveBy, scrollToEnd, shown } from '../screen';
import { busy, chooseSeat, create, filterBy, rows, search, searchTrains, sortBy, unfold } from './screen';

test.beforeEach(async ({ page, signIn }) => {
  await signIn(applicant);
  await page.goto('./');
});

test('trains appear ten at a time, and sorting and filtering need no new request', async ({ page, control }) => {
  // Two busy answers and a good one make the three searches counted at the end. The test taps 重试
  // once, so one of the repeats comes from the app itself.
  await control.rules([{ match: search, times: 2, ...busy }]);
  await searchTrains(page);
  await expect(page.getByRole('alert').getByText('网络繁忙')).toBeVisible();
  await button(page, '重试').click();
  await expect(rows(page)).toHaveCount(10);
  await expect(shown(page, '.cf-strip')).toHaveText(/^\d\d月\d\d日 周.$/);
  await scrollToEnd(page);
  expect(await rows(page).count()).toBeGreaterThan(20);
  await expect(rows(page).last()).toContainText(/Z\d+\s*\d\d:\d\d\s*\+1/);

  const night = rows(page).filter({ hasText: /Z\d/ });
  await unfold(night);
  await sortBy(page, '价格排序');
  // More than 20 rows were loaded before. Sorting has to begin again with ten rows, at the top of
  // the list.
  await expect(rows(page)).toHaveCount(10);
  await expect(rows(page).first()).toBeInViewport();
  // The list is sorted by price. If the night train's cheap seats are sold out today, it isn't among the first ten.
  await scrollToEnd(page);
  await night.scrollIntoViewIfNeeded();
  // The night train was unfolded before the sort and isn't tapped again, so this also checks that
  // it stays open.
  await expect(night.getByRole('listitem')).toHaveText([/硬座/, /硬卧/, /软卧/]);
  await lookOver(page);

  await filterBy(page, '软卧');
  await expect(rows(page).filter({ hasText: /[GD]\d/ })).toHaveCount(0);
  // The filter folds all rows, so the night train has to be unfolded again below.
  await expect(page.getByRole('listitem')).toHaveCount(0);
  await unfold(night);
  await expect(night.getByRole('listitem')).toHaveText([/软卧/]);
  await filterBy(page, '杭州东');
  await expect(page.getByText('未查询到符合条件的火车票')).toBeVisible();
  expect(await control.calls(search)).toHaveLength(3);
});

test('a seat above the budget needs a reason, is ordered once despite a double tap, and is then paid', async ({
  page,
  control,
}) => {
  await searchTrains(page);
  await chooseSeat(page, '商务座');
  // chooseSeat doesn't take a fixed train, so the number is read here to find the order and check
  // the request later.
  const trainNo = /G\d+/.exec(await page.locator('train-info').innerText())![0];
  await lookOver(page);
  await button(page, '预订须知').click();
  await expect(heading(page, '预订须知')).toBeVisible();
  await back(page);

  const email = page.getByRole('textbox', { name: '邮箱' });
  await email.fill('lin@yun-ling.cn');
  await button(page, '提交').click();
  await expectToast(page, '请确认联系人邮箱');
  await email.fill('lin@yunling.cn');
  await button(page, '提交').click();
  await leaveBy(button(page, '不订此票'));
  // Refusing the dialog above must leave a form that can still be sent.
  await doubleTap(button(page, '提交'));
  await leaveBy(button(page, '继续提交'));
  await page.getByRole('radio', { name: '同行人员统一安排' }).click();
  await leaveBy(button(page, '确认'));

  await payWith(page, '差旅授信');
  await button(page, '查看订单').click();
  await expect(shown(page, 'order-card').filter({ hasText: trainNo })).toContainText(
    /出票(中|成功).*林晓舟\s*商务座\s*¥\d/,
  );
  const id = expect.stringMatching(/^[\da-f-]{36}$/);
  // toMatchObject also compares the length of the array. One entry proves that neither the refused
  // e-mail, the refused dialog nor the second tap has created an order.
  expect((await control.calls(create)).map(({ body }) => body)).toMatchObject([
    {
      ...{ trainNo, tripId: id, tripDetailId: id, overSpendsDesc: id, overSpendsType: 'ID' },
      recipient: { contactInfo: { name: '林晓舟', phone: applicant, email: 'lin@yunling.cn' } },
    },
  ]);
});

test('a refused order shows one alert, and can be sent again from the same form', async ({ page, control }) => {
  await searchTrains(page);
  await chooseSeat(page, '二等座');
  for (const [failure, text] of [
    [busy, '提交订单失败，请重新提交！'],
    [{ error: { code: 501, msg: '余票不足' } }, '余票不足'],
  ] as const) {
    // Without `times`, the rule holds until the next call of control.rules. The app replaces the
    // text of the busy answer with its own, but shows the `msg` of the second failure as it is.
    await control.rules([{ match: create, ...failure }]);
    await button(page, '提交').click();
    await dismissAlert(page, text);
  }
  // An empty list removes the rule, so the same form now reaches the real answer of the server.
  await control.rules([]);
  await button(page, '提交').click();
  await expect(button(page, '确认支付')).toBeVisible();
});
