/*
 * Fills in the form for calling a car under good and bad conditions: a ride booked for later, a
 * change of city, answers in the wrong order, and a map or position that never arrives. Faults are
 * arranged before the form opens, because it asks for the map and the position while loading. The
 * form moves on to 确认呼叫 by itself once its fields are complete, so the order in which the fields
 * are chosen decides when the page changes.
 */
import { expect } from '../app';
import { lookOver } from '../look-over';
import { doubleTap, expectToast, leaveBy } from '../screen';
import { openLine } from '../workshop/line';
import { carService, minutesAgo, test } from './car-pages';

test('after booking a ride for later, the user can still call another car', async ({ page, car }) => {
  await car.openLocated();
  await page.getByRole('tab', { name: '预约' }).click();
  await car.choose('请输入终点', '天安门');
  // With the destination chosen but no time, the form stays open and asks for the time.
  await expectToast(page, '请选择预约时间');
  await lookOver(page);
  await car.button('选择用车时间').click();
  // All fields are filled in now, so 确定 also opens the next page.
  await leaveBy(car.button('确定'));
  await expect(car.text('天安门')).toBeVisible();
  await page.getByRole('checkbox', { name: '滴滴' }).click();
  await car.button('立即叫车 (1)').click();
  await expect(car.text(/已预约 \d\d月\d\d日 \d\d:\d\d 用车/)).toBeVisible();
  await expect(car.text('已等待')).toHaveCount(0);
  expect(await car.sent('/order/create')).toMatchObject([
    { orderType: 1, departAt: expect.stringMatching(/:00\+08:00$/) },
  ]);

  await car.back();
  // The proposed departure is about half an hour ahead, so 20 to 29 remaining minutes are
  // accepted.
  await expect(car.text(/您预约的\d\d月\d\d日 \d\d:\d\d的用车订单离用车时间还有2\d分钟/)).toBeVisible();
  await lookOver(page);
  await leaveBy(car.button('不进入'));
  await car.choose('请输入终点', '天安门');
  await expect(car.title('确认呼叫')).toBeVisible();

  // After its departure time, the booked ride counts as running.
  await car.setRide({ departAt: minutesAgo(4) });
  await car.back();
  await expect(car.text('您有一个用车订单正在进行')).toBeVisible();
  // The hint about a booked ride could be declined with 不进入, but the one about a running ride
  // can't.
  await expect(car.button('不进入')).toBeHidden();
});

test("the form begins with the city of the user's position, and the user can choose another one", async ({
  page,
  context,
  car,
}) => {
  // Replaces the fixture's position in 北京, which is why the form is opened with `open` and not
  // with `openLocated`.
  await context.setGeolocation({ latitude: 30.27, longitude: 120.15 });
  await car.open('用车');
  await car.button('杭州').click();
  await car.button('C').click();
  await lookOver(page);
  // The second tap arrives while the list is closing and must not open another modal.
  await doubleTap(car.button('成都 (四川省)'));
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(car.button('成都')).toBeVisible();

  await car.choose('请输入终点', '成都东站');
  // After the change to 成都 the start is empty, so the destination alone didn't complete the form.
  // This choice does.
  await car.choose('请输入起点', '天府广场');
  await expect(car.text('天府广场')).toBeVisible();
  await expect(car.title('确认呼叫')).toBeVisible();
  // After going back, the user's position doesn't replace the chosen start.
  await car.back();
  await expect(car.button('起点 天府广场')).toBeVisible();
  await car.button('请输入终点').click();
  await page.locator('search-model').getByRole('button', { name: '成都' }).click();
  await leaveBy(page.getByRole('group', { name: '热门城市' }).getByText('杭州'));
  // Waits until the search has taken over the new city, since the keyword 东站 would otherwise be
  // looked up in 成都.
  await expect(page.locator('search-model').getByRole('button', { name: '杭州' })).toHaveCount(1);
  await page.getByRole('searchbox').fill('东站');
  await car.button(/^杭州东站/).click();
  await expect(car.title('确认呼叫')).toBeVisible();
  // One estimate for each visit to 确认呼叫. The second starts at latitude 30.27, the position set
  // above: choosing 杭州 for the destination has also replaced the start 天府广场. No time was chosen,
  // so `departTime` is empty.
  await expect
    .poll(() => car.sent('/order/estimate-list'))
    .toMatchObject([
      { fromLocation: { displayName: '天府广场' } },
      { cityId: '1808925', departTime: '', fromLocation: { latitude: 30.27 } },
    ]);
});

test('every change of the text starts a search, and only the results of the last one appear', async ({
  page,
  context,
  car,
  control,
}) => {
  // Without a position from the browser, the user is in 北京 (2038349).
  await context.clearPermissions();
  const search = (keyword: string) => `GET ${carService}/cities/search/2038349/${encodeURIComponent(keyword)}`;
  // The answer for "a" is held while "ab" is answered at once, so the results arrive in the
  // reverse order of the requests.
  await control.rules([
    { match: search('a'), hold: true, reply: [{ displayName: '迟到' }] },
    { match: search('ab'), reply: [{ displayName: '最新' }] },
  ]);
  await car.openLocated();
  await car.button('请输入终点').click();
  await expect(page.getByRole('searchbox', { name: '请输入终点' })).toBeFocused();
  // The end of the pattern keeps the answer for "ab" from matching. The wait begins before the
  // keys are pressed.
  const late = page.waitForResponse(/search\/\d+\/a(\?|$)/);
  for (const key of ['a', 'b', 'ArrowLeft']) await page.keyboard.press(key);
  // The arrow key changes no text, so it starts no search.
  await expect.poll(() => control.calls(search('ab'))).toHaveLength(1);
  await expect(car.text('最新')).toBeVisible();
  await control.release();
  await (await late).finished();
  // Compares the whole content, so a late 迟到 would fail the test whether it replaced 最新 or was
  // added to it.
  await expect(page.locator('search-model ion-content')).toHaveText('最新');
  await lookOver(page);
  await page.getByRole('searchbox').fill('查无此地');
  await expect(car.text('无搜索结果')).toBeVisible();
});

test("a car can be called even if the map doesn't load", async ({ page, car }) => {
  await page.route(/amap\.js/, (route) => route.abort());
  await car.open('用车');
  await expect(car.button('北京')).toBeVisible();
  await expect(car.text('地图加载失败')).toBeVisible();
  // Without the map script there is no position to start from, so the start is chosen by hand.
  await car.choose('请输入起点', '天安门');
  await car.call();
  await car.button('取消订单').click();
  await car.answer('确认');
  await expect(car.text('您可以重新叫车')).toBeVisible();
});

test("a car can be called even if the user's position never loads", async ({ page, car }) => {
  await page.clock.install();
  await page.route(/amap\.js/, async (route) => {
    // The real script is loaded and then `AMap.plugin` is replaced by a function that never runs
    // its callback. The request for the position therefore neither succeeds nor fails, and just a
    // timeout of the app can end the wait.
    const script = await (await route.fetch()).text();
    await route.fulfill({ contentType: 'text/javascript', body: `${script};AMap.plugin = () => {};` });
  });
  await car.open('用车');
  // The map has to be drawn before time moves on, which shows that the script itself did load.
  await expect(page.locator('aMap .a-map > *')).not.toHaveCount(0);
  // Runs the timers due within 20 seconds without really waiting.
  await page.clock.runFor(20_000);
  await expect(car.button('北京')).toBeVisible();
  await car.choose('请输入起点', '天安门');
  await expect(car.button('起点 天安门')).toBeVisible();
});

test('the map shows a route and the waiting time', async ({ page, car, signIn }) => {
  await openLine(page, signIn, '用车地图');
  await car.button('路线').click();
  await expect(page.locator('polyline')).toBeInViewport();
  await car.button('开始计时').click();
  await expect(car.text(/正在呼叫车辆，已等待00:0\d/)).toBeVisible();
  await car.button('停止计时').click();
  await expect(car.text('正在呼叫车辆')).toBeHidden();
});
