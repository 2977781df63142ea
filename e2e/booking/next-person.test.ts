import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/data/people';
import { expect, test } from '../app';
import { applicant, approver, button } from '../approval/screen';
import { chooseSeat, create, heading } from '../train/screen';

const toServices = /\/chengfan-(tmc|meringue|pay)\//;

async function searchTrains(page: Page): Promise<void> {
  await button(page, '火车').click();
  await expect(page.getByRole('button', { name: /^目的地 (?!请选择)/ })).toBeVisible();
  await button(page, '查询').click();
}

async function changeTo(page: Page, mobile: string): Promise<void> {
  await page.getByRole('tab', { name: '我的' }).click();
  await button(page, '个人信息').click();
  await button(page, '退出登录').click();
  await page.getByPlaceholder('请输入手机号或邮箱').filter({ visible: true }).fill(mobile);
  await page.getByPlaceholder('请输入6~20位密码').filter({ visible: true }).fill('abc123');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
}

test('nothing of the person before goes out with the bookings of the next', async ({ page, signIn, control }) => {
  let sent: { token?: string; all: string }[] = [];
  page.on('request', (request) => {
    const all = JSON.stringify([request.url(), request.headers(), request.postData()]);
    if (toServices.test(request.url())) sent.push({ token: request.headers()['x-auth-token'], all });
  });
  await signIn(applicant);
  await page.goto('./');
  await searchTrains(page);
  await chooseSeat(page, '二等座');

  // The answer to her order is still on its way when she leaves.
  let release = () => {};
  const released = new Promise<void>((done) => (release = done));
  await page.route(
    '**/train/order/create',
    async (route) => {
      const response = await route.fetch();
      await released;
      await route.fulfill({ response });
    },
    { times: 1 },
  );
  await button(page, '提交').click();
  await expect.poll(() => control.calls(create)).toHaveLength(1);
  await expect(async () => {
    await page.goBack();
    await expect(button(page, '查询')).toBeVisible({ timeout: 1000 });
  }).toPass();
  await button(page, '返回').click();
  const hers = [...new Set(sent.map(({ token }) => token!)), sampleId('staff', yunling, '林晓舟'), applicant];
  await changeTo(page, approver);
  sent = [];
  const answered = page.waitForEvent('requestfinished', (request) => request.url().endsWith('/order/create'));
  release();
  await answered;

  await searchTrains(page);
  await chooseSeat(page, '二等座');
  await button(page, '提交').click();
  await page.getByRole('radio', { name: '差旅授信' }).click();
  await button(page, '确认支付').click();
  await expect(heading(page, '支付成功')).toBeVisible();
  expect(await control.calls('POST /chengfan-pay/trade/getTradeRecord')).toHaveLength(1);
  expect(sent.filter(({ token, all }) => !token || hers.some((each) => all.includes(each)))).toEqual([]);
});
