/*
 * Checks pages that inform rather than edit: the travel policies and their limits, the map of
 * travelling staff, and customer service. Rules on `control` are set before the step that sends
 * the matching request, to supply chosen limits, an error or a reply that is held back.
 */
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/samples/people';
import { TestApp } from '../../local-server/testing/test-app';
import { expect, sentTo, test } from '../app';
import { lookOver } from '../look-over';
import { back, button, cards, heading, leaveBy, modal, openTab, shownText, tab } from '../screen';
import { follow, manage, owner } from './management';

test('the travel policies are listed in pages, and each shows what it allows', async ({ page, signIn, control }) => {
  await manage(page, signIn, ['差旅标准']);
  await expect(page.getByRole('button', { name: '项补助模板' }).first()).toContainText(
    /标准差旅标准\s*国内、\d项补助模板\s*\d+人/,
  );
  await page.getByRole('button', { name: '项补助模板' }).nth(9).scrollIntoViewIfNeeded();
  await expect(shownText(page, '没有更多')).toBeVisible();
  await expect(page.getByRole('button', { name: '项补助模板' })).toHaveCount(12);
  await lookOver(page);
  // The first request names no page and the second asks for page 2. There is no third, since the
  // twelve policies are complete by then.
  expect(await sentTo(control, 'travelPolicy.getTravelPolicies')).toEqual([
    { companyId: expect.any(String) },
    { companyId: expect.any(String), p: 2 },
  ]);

  // Each rule answers a single request, so a pair of them gives two successive replies.
  const limits = (trafficPrefer: number) => ({
    match: 'travelPolicy.getTravelPolicyRegions',
    times: 1,
    reply: { data: [{ planeLevels: [2, 4], hotelLevels: [5], trafficPrefer, hotelPrefer: 0 }] },
  });
  const sections = page.getByRole('heading', { level: 2 });
  await control.rules([limits(0), limits(-1)]);
  await follow(page, '高管差旅标准');
  await expect(sections).toHaveText(['国内差旅标准', '国际差旅标准', '价格偏好设置', '补助模版']);
  // Both replies have the same plane levels, so the text appears once for travel at home and once
  // for travel abroad.
  await expect(shownText(page, '经济舱、商务舱')).toHaveCount(2);
  await lookOver(page);
  await expect(page.getByText(/^¥\d+元\/天$/).first()).toBeVisible();

  await back(page);
  // The same limits again, but a policy for 国内 alone shows neither the section for travel abroad
  // nor the price preferences.
  await control.rules([limits(0), limits(-1)]);
  await follow(page, '标准差旅标准');
  await expect(sections).toHaveText(['国内差旅标准', '补助模版']);

  await back(page);
  await control.rules([{ match: 'travelPolicy.getCompanyRegions', error: { code: -500, msg: '系统繁忙' } }]);
  await follow(page, '标准差旅标准');
  await expect(button(page, '重新加载')).toBeVisible();
  // The failure is the only heading, so no section is shown half filled.
  await expect(sections).toHaveText(['加载失败']);
});

test('the map shows who travels where today and tomorrow, and with whom', async ({ page, signIn, server, control }) => {
  // Without a mobile number, 许诺 must get no link for calling, unlike 彭雪 in the same trip.
  const unreachable = { id: sampleId('staff', yunling, '许诺'), mobile: '' };
  await (await TestApp.connect(server, owner)).call('staff.updateStaff', unreachable);
  await control.rules([{ match: 'POST /api/v1/tripstatistics/today', hold: true }]);
  await manage(page, signIn, ['员工分布']);
  await expect(page.getByText('正在加载员工行程…')).toBeVisible();
  await control.release();
  await expect(tab(page, '正在出差(10)')).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('正在加载员工行程…')).toHaveCount(0);
  // Returns the titles of the marks that reach beyond an edge of the map: on a map from 0 to 320,
  // one that ends at 325 is listed. Without any marks it returns a string, which never equals the
  // expected empty array, so polling goes on until the marks are drawn.
  const outside = () =>
    page.locator('baidu-map').evaluate((map) => {
      const room = map.getBoundingClientRect();
      const marks = [...map.querySelectorAll<HTMLElement>('[title]')].filter(({ title }) => title);
      const isCutOff = ({ left, right, top, bottom }: DOMRect) =>
        left < room.left || right > room.right || top < room.top || bottom > room.bottom;
      return marks.length
        ? marks.filter((mark) => isCutOff(mark.getBoundingClientRect())).map(({ title }) => title)
        : '';
    });
  for (const width of [320, 390]) {
    await page.setViewportSize({ width, height: width * 2 });
    await openTab(page, '正在出差(10)');
    await expect.poll(outside, 'cities that are cut off').toEqual([]);
  }
  // Sends the event straight to the mark, without the checks of `click()` that it holds still and
  // is not covered.
  await page.getByTitle('北京').dispatchEvent('click');
  await expect(cards(page)).toHaveText([/曹俊峰.*共3人.*北京.*杭州-北京/, /蔡佳怡/]);
  await lookOver(page);
  // The page shows two of the three cards for 北京; the modal has them all.
  await button(page, '查看更多').click();
  await expect(cards(modal(page))).toHaveCount(3);
  await button(page, '同行人员').click();
  await expect(cards(modal(page)).first()).toContainText(/事由.*彭雪.*许诺.*曹俊峰/);
  await expect(page.getByRole('link', { name: '致电彭雪' })).toHaveAttribute('href', /^tel:139\d{8}$/);
  await expect(page.getByRole('link', { name: '致电许诺' })).toHaveCount(0);
  await lookOver(page);
  await leaveBy(button(modal(page), '返回'));

  await openTab(page, '即将出差(4)');
  // Changing the tab drops the chosen city, so there are no cards until another mark is tapped.
  await expect(cards(page)).toHaveCount(0);
  await page.getByTitle('广州').dispatchEvent('click');
  await button(page, '查看全部').click();
  await expect(cards(modal(page))).toHaveText([/孟繁星.*共2人/]);
});

test('every user can call customer service', async ({ page, signIn }) => {
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, '客户服务'));
  await expect(heading(page, '客户服务')).toBeVisible();
  await expect(page.getByRole('link', { name: /400-000-0365.*工作日9点-18点/ })).toHaveAttribute(
    'href',
    'tel:400-000-0365',
  );
  // An image that failed to load can still be found by its role, but its natural width is 0.
  await expect(page.getByRole('img', { name: '二维码' })).not.toHaveJSProperty('naturalWidth', 0);
});
