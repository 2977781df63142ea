import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/samples/people';
import { daysBetween } from '../../src/shared/dates';
import { type Control, expect, test } from '../app';
import { applicant } from '../approval/screen';
import { days } from '../booking/screen';
import { toggle } from '../flight/flights';
import { rows as hotels } from '../hotel/hotels';
import { login, loseLogin, userName } from '../login/screen';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { answer, back, button, cards, doubleTap, expectToast, leaveBy, row, shownText } from '../screen';
import { replaceTrip, trips as sampleTrips } from '../trip-detail/screen';

const trips = 'model.call staff.getValidTripDetails';
const needsNoApproval = { match: 'POST /company/getNoNeedApproveUsers', reply: { number: 1 } };

const open = async (page: Page, kind: string) => {
  await page.goto('./');
  await leaveBy(button(page, kind));
};

/** Orders the first flight that the search finds, and returns the request. */
async function orderFlight(page: Page, control: Control): Promise<unknown> {
  await leaveBy(button(page, '查询'));
  await toggle(cards(page).first());
  await leaveBy(button(page, /^预订 /).first());
  await button(page, '提交').click();
  await expect(button(page, '确认支付')).toBeVisible();
  return (await control.calls('POST /chengfan-tmc/flight/order/create'))[0].body;
}

test('a user selects another approved trip, which sets the places and dates of the search', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000002');
  await open(page, '住宿');
  const trip = page.getByRole('button', { name: '审批通过的行程' });
  const place = page.getByRole('button', { name: '住宿城市' });
  await expect(trip).toContainText(/^审批通过的行程.+\(\d\d月\d\d日-\d\d月\d\d日 \d晚\)/);
  await expect(place).toBeDisabled();

  await control.rules([{ match: trips, times: 2, error: { code: -500, msg: '系统错误' } }]);
  await leaveBy(trip);
  await button(page, '重新加载').click();
  const booked = page.getByRole('heading', { name: '已有订单' });
  await expect(page.getByRole('heading', { name: '待预订' })).toBeVisible();
  await expect(booked).toBeAttached();
  await lookOver(page);
  const last = page.getByRole('button', { name: /晚\)/ }).last();
  // The city's name is loaded later than the dates.
  await expect(last).toHaveText(/\S\(/);
  const [chosen, city] = /^\s*(.+)\(.*晚\)/.exec((await last.textContent())!)!;
  await doubleTap(last);
  await expect(booked).toHaveCount(0);
  await expect(trip).toContainText(chosen.trim());
  await expect(place).toContainText(city);

  // The search still works after the user comes back from the list.
  for (let times = 0; times < 2; times++) {
    await button(page, '查询').click();
    await answer(page, '继续预订');
    await expect(page.getByRole('heading', { name: city, exact: true })).toBeVisible();
    await back(page);
  }
});

test('trips to the same city on the same day differ by their reasons, which cost no requests', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(applicant);
  await open(page, '飞机');
  await expect(button(page, '查询')).toBeEnabled();
  const plans = async () => (await control.calls('tripPlan.getTripPlan')).length;
  await expect.poll(plans).toBe(1);
  await leaveBy(page.getByRole('button', { name: '审批通过的行程' }));
  const lines = page.getByRole('button', { name: /月\d\d日\)/ });
  await expect(lines.first()).toBeVisible();
  await expect(lines.filter({ hasText: /^\s*\(/ })).toHaveCount(0);
  const texts = (await lines.allInnerTexts()).map((text) => text.split('\n'));
  const routes = texts.map(([route]) => route);
  const twins = texts.filter(([route]) => routes.indexOf(route) !== routes.lastIndexOf(route));
  expect(twins.length).toBeGreaterThan(1);
  expect(new Set(twins.map(String)).size).toBe(twins.length);
  expect(await plans()).toBe(1);
});

test("a colleague's trip never takes the ticket of the user who has applied for it", async ({
  page,
  signIn,
  control,
  server,
}) => {
  await replaceTrip(server, sampleTrips.twoCities, { staffList: [sampleId('staff', yunling, '李娜娜')] });
  await signIn(applicant);
  const chooseTrip = async () => {
    await open(page, '飞机');
    await leaveBy(page.getByRole('button', { name: '审批通过的行程' }));
    await leaveBy(row(page, '杭州-天津').first());
  };
  await chooseTrip();
  const elsewhere = '您不在该行程的出差人之列，请到“我的行程”为同事预订';
  await expect(page.getByText(elsewhere)).toBeVisible();
  await button(page, '查询').click();
  await expectToast(page, elsewhere);

  // Somebody who needs no approval can go, too, but without the trip.
  await control.rules([needsNoApproval]);
  await chooseTrip();
  await expect(page.getByText('您不在该行程的出差人之列，本次预订不计入该行程')).toBeVisible();
  expect(await orderFlight(page, control)).toMatchObject({ arrivalplace: '天津', tripId: '', tripDetailId: '' });
});

test('a search that is changed to the day of another approved trip counts for that one', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(applicant);
  await control.rules([needsNoApproval]);
  await open(page, '飞机');
  const trip = page.getByRole('button', { name: '审批通过的行程' });
  await expect(trip).toContainText('杭州-北京');
  const first = await trip.innerText();
  await leaveBy(trip);
  const other = row(page, '杭州-北京').last();
  await expect(other).toBeVisible();
  const [, reason] = (await other.innerText()).split('\n');
  const [, month, date] = /(\d\d)月(\d\d)日/.exec(await other.innerText())!;
  await back(page);
  expect(await trip.innerText()).toBe(first);

  await button(page, /^出发日期/).click();
  await page.locator(`[data-day$="-${month}-${date}"]`).first().click();
  await leaveBy(button(page, '确定'));
  await expect(trip).toContainText(`${month}月${date}日`);
  await expect(trip).toContainText(reason);
  await expect(page.getByText('本次预订不计入该行程')).toHaveCount(0);
});

test('when the user returns, newly approved trips appear, and what the user has entered stays', async ({
  page,
  signIn,
  control,
}) => {
  await signIn(applicant);
  const trip = page.getByRole('button', { name: '审批通过的行程' });
  const none = page.getByText('目前暂无审批通过的行程');
  const lookAgain = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  const apply = button(page, '填写出差申请');
  for (const comeBack of [lookAgain, () => back(page)]) {
    await control.rules([{ match: trips, reply: [] }]);
    await open(page, '飞机');
    await expect(none).toBeVisible();
    if (comeBack !== lookAgain) await leaveBy(apply);
    await control.rules([]);
    await comeBack();
    await expect(trip).toBeVisible();
    await expect(apply).toHaveCount(0);
  }

  await leaveBy(trip);
  const toBook = page.getByRole('heading', { name: '待预订' });
  await expect(toBook).toBeVisible();
  await control.rules([{ match: trips, reply: [] }]);
  await lookAgain();
  await expect(toBook).toHaveCount(0);

  await control.rules([needsNoApproval]);
  await open(page, '飞机');
  const to = row(page, '目的地');
  await to.click();
  await leaveBy(page.locator('ion-modal').getByRole('button', { name: '成都', exact: true }));
  const loads = async () => (await control.calls(trips)).length;
  const before = await loads();
  await lookAgain();
  await expect.poll(loads).toBe(before + 1);
  await expect(shownText(page, '本次预订不计入该行程')).toBeVisible();
  await expect(to).toContainText('成都');
});

test('when the user returns, the form follows its trip, and a new trip fills an empty form', async ({
  page,
  signIn,
  control,
  server,
}) => {
  await signIn(applicant);
  const trip = page.getByRole('button', { name: '审批通过的行程' });
  const to = row(page, '目的地');
  const lookAgain = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await control.rules([needsNoApproval, { match: trips, reply: [] }]);
  await open(page, '飞机');
  await expect(page.getByText('目前暂无审批通过的行程')).toBeVisible();
  await control.rules([needsNoApproval]);
  await lookAgain();
  await expect(to).toContainText('北京');

  await control.rules([]);
  await open(page, '飞机');
  await leaveBy(trip);
  await leaveBy(row(page, '杭州-天津').first());
  await expect(to).toContainText('天津');
  const travellers = ['林晓舟', '李娜娜'].map((name) => sampleId('staff', yunling, name));
  await replaceTrip(server, sampleTrips.twoCities, { staffList: travellers });
  await lookAgain();
  await expect(page.getByText('本次只为您本人预订，不含同行的李娜娜')).toBeVisible();
  await expect(to).toContainText('天津');
});

test('a search and the list of its trips stay if the user closes the login page after a lost login', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000001');
  await open(page, '飞机');
  const to = row(page, '目的地');
  await to.click();
  await leaveBy(page.locator('ion-modal').getByRole('button', { name: '成都', exact: true }));
  await loseLogin(control);
  await expect(userName(page)).toBeVisible();
  await pressBrowserBack(page);
  await expect(userName(page)).toBeHidden();
  // This toast shows that the page's own requests have been refused, too.
  await button(page, '查询').click();
  await expectToast(page, '登录已失效');
  await expect(to).toContainText('成都');

  const trip = button(page, /^审批通过的行程/);
  await leaveBy(trip);
  await login(page, '13800000001');
  await expect(to).toContainText('成都');
  await leaveBy(button(page, '查询'));
  await expect(cards(page).first()).toBeVisible();

  await back(page);
  await leaveBy(trip);
  const toBook = page.getByRole('heading', { name: '待预订' });
  await expect(toBook).toBeVisible();
  await loseLogin(control);
  await expect(userName(page)).toBeVisible();
  await pressBrowserBack(page);
  await expect(userName(page)).toBeHidden();
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expectToast(page, '登录已失效');
  await expect(toBook).toBeVisible();
});

test('without an approved trip, the user can apply for one, but not after the list of trips failed to load', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000002');
  await control.rules([{ match: trips, reply: [] }]);
  await open(page, '火车');
  const apply = page.getByRole('button', { name: '填写出差申请' });
  await expect(page.getByText('目前暂无审批通过的行程')).toBeVisible();
  await lookOver(page);
  await apply.click();
  await expect(page.getByRole('heading', { name: '我要出差' })).toBeVisible();

  const exempt = 'POST /company/getNoNeedApproveUsers';
  const trip = page.getByRole('button', { name: '审批通过的行程' });
  const faults = [
    [{ match: exempt, status: 503, body: { code: -1, msg: '暂时无法查询' } }, '暂时无法查询'],
    [{ match: trips, error: { code: -500, msg: '系统繁忙' } }, '系统繁忙'],
  ] as const;
  for (const [fault, reason] of faults) {
    await control.rules([{ ...fault, times: 2 }]);
    await open(page, '火车');
    await expect(page.getByText(reason)).toBeVisible();
    await expect(page.getByText('目前暂无审批通过的行程')).toHaveCount(0);
    await expect(apply).toHaveCount(0);
    await button(page, '重新加载').click();
    await expect(trip).toBeVisible();
  }

  // The user doesn't notice a request that fails only once, because the app repeats it.
  await control.rules(faults.map(([fault]) => ({ ...fault, times: 1 })));
  await open(page, '火车');
  await expect(trip).toBeVisible();
});

test('a user who needs no approval selects cities by letter, by search and from earlier choices', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000001');
  const lost = { code: -500, msg: '系统错误' };
  await control.rules([{ match: trips, reply: [] }]);
  await open(page, '飞机');
  const [from, to] = ['出发地', '目的地'].map((name) => page.getByRole('button', { name: new RegExp(`^${name}`) }));
  const city = (name: string) => page.locator('ion-modal').getByRole('button', { name, exact: true });

  await page.getByRole('button', { name: '查询' }).click();
  await expectToast(page, '出发地/目的地不可为空');

  // The first page of cities loads, the second one fails. Set both rules now, because the list may request the second
  // page at any time.
  const match = 'place.getCitiesByLetter';
  await control.rules([
    { match, times: 1 },
    { match, error: lost },
  ]);
  await from.click();
  await city('S').click();
  await expect(city('三亚 (海南省)')).toBeInViewport();
  await city('绥化 (黑龙江省)').scrollIntoViewIfNeeded();
  const retry = page.getByRole('button', { name: '加载失败，点击重试' });
  await expect(retry).toBeVisible();
  await control.rules([]);
  await retry.click();
  await city('苏州 (江苏省)').click();
  await expect(from).toContainText('苏州');

  await to.click();
  // A letter opens its cities in China or abroad, depending on the selected tab.
  await city('H').click();
  await expect(city('哈尔滨 (黑龙江省)')).toBeVisible();
  await page.getByRole('tab', { name: '国际' }).click();
  await expect(city('河内 (HAN/越南)')).toBeVisible();
  await expect(city('哈尔滨 (黑龙江省)')).toHaveCount(0);
  await city('O').click();
  await expect(city('大阪 (OSA/日本)')).toBeVisible();
  await page.getByRole('tab', { name: '国内' }).click();
  await expect(city('大阪 (OSA/日本)')).toHaveCount(0);

  // On iPhones, even content that fits on the screen can be scrolled by a pixel. This option does the same.
  const content = page.locator('ion-modal ion-content');
  await content.evaluate((element) => Object.assign(element, { forceOverscroll: true }));
  await city('H').click();
  await expect(page.getByRole('button', { name: '回到顶部' })).toBeVisible();
  await page.getByRole('button', { name: '搜索' }).click();
  await expect(page.getByRole('searchbox')).toBeFocused();
  await page.keyboard.type('sz');
  await expect(page.getByRole('button', { name: '深圳 广东省,中国' })).toBeVisible();
  await expect(page.getByRole('button', { name: '回到顶部' })).toHaveCount(0);
  await lookOver(page);
  await page.getByRole('button', { name: '深圳 广东省,中国' }).click();
  await expect(to).toContainText('深圳');

  await page.getByRole('button', { name: '交换出发地和目的地' }).click();
  await expect(from).toContainText('深圳');
  await to.click();
  await expect(page.getByRole('group', { name: '历史选择' }).getByRole('button')).toHaveText(['深圳', '苏州']);
  await page.getByRole('button', { name: '取消' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(to).toContainText('苏州');

  await page.getByRole('button', { name: '查询' }).click();
  await expect(page.getByRole('heading', { name: '深圳—苏州' })).toBeVisible();
});

test('a hotel stay keeps its number of nights if the check-in moves behind its check-out and back', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000001');
  await open(page, '住宿');
  for (const day of [25, 28, 8]) {
    await button(page, /^入住日期/).click();
    await days(page).nth(day).click();
    await leaveBy(button(page, '确定'));
  }
  await leaveBy(button(page, '查询'));
  await expect(hotels(page).first()).toBeVisible();
  const [{ body }] = await control.calls('POST /chengfan-tmc/hotel/list');
  const { fromDate, toDate } = (body as { conditions: Record<string, string> }).conditions;
  expect(daysBetween(fromDate, toDate)).toBe(2);
});

test('a hotel stay that was moved by three days cannot be moved further in the list of hotels', async ({
  page,
  signIn,
}) => {
  await signIn('13800000001');
  await open(page, '住宿');
  const trip = page.getByRole('button', { name: '审批通过的行程' });
  const [, nights] = /(\d)晚\)/.exec((await trip.textContent())!.trim())!;
  await button(page, /^离店日期/).click();
  const latest = days(page).nth(Number(nights) - 1 + 3);
  const day = (await latest.getAttribute('data-day'))!;
  await latest.click();
  await leaveBy(button(page, '确定'));
  await expect(page.getByText('本次预订不计入该行程')).toHaveCount(0);
  await leaveBy(button(page, '查询'));
  await button(page, /^住.*离/).click();
  await page.getByRole('group', { name: '离店' }).getByRole('button').click();
  await expect(days(page).last()).toHaveAttribute('data-day', day);
});

test('a flight to another city than the approved one is booked without the trip', async ({ page, signIn, control }) => {
  await signIn('13800000001');
  await open(page, '飞机');
  const apart = page.getByText('本次预订不计入该行程');
  const to = page.getByRole('button', { name: /^目的地/ });
  const city = (name: string) => page.locator('ion-modal').getByRole('button', { name, exact: true });
  await expect(to).toContainText('广州');
  await expect(apart).toHaveCount(0);
  await to.click();
  await leaveBy(city('成都'));
  await expect(apart).toBeVisible();

  expect(await orderFlight(page, control)).toMatchObject({ arrivalplace: '成都', tripId: '', tripDetailId: '' });
});
