/*
 * Tries the booking package on two workshop pages, 宿主回调 and 预订控件, without going through a real
 * booking. The first page has a row for each question to the host, and pressing a row puts the
 * reply into it. The tests compare these replies with the sample data, look at the headers of a
 * resulting request, and force a server error. The second page is used for typing and for loading
 * pictures.
 */
import { expect, test } from '../app';
import { answer, button } from '../screen';
import { openLine } from '../workshop/line';

test('the host answers the requests of the booking package with data from the servers', async ({
  page,
  signIn,
  control,
}) => {
  await openLine(page, signIn, '宿主回调');
  for (const [question, reply] of [
    ['当前用户', '林晓舟 杭州云岭智能科技有限公司 12680'],
    ['预订服务', '2张机票订单'],
    ['城市', '昆山（苏州、江苏省、中国） 哈尔滨（黑龙江省） 海口（海南省） 杭州（浙江省）'],
    ['同事', /\S+、\S+、\S+；周明轩/],
    ['部门和项目', /云岭智能科技：9个部门，23个项目，总经理办公室、云岭智能科技/],
    ['事由', '客户拜访等23项；临时出行，低价票已售完等5项'],
    ['外部联系人', '-1 E12345678 330106199203150027 1992-03-15 外部联系人手机号已被目标公司的员工使用 13700009999 ok'],
  ] as const) {
    // The reply appears inside the same button, so the pattern fixes just the start of its name
    // and still finds the row afterwards.
    const row = button(page, new RegExp(`^${question}`));
    await row.click();
    await expect(row).toContainText(reply);
  }

  // The token is the only proof of who is booking.
  const [{ headers }] = await control.calls('POST /chengfan-tmc/flight/order/list');
  expect(headers).toHaveProperty('x-auth-token');
  expect(headers).not.toHaveProperty('authstr');
});

test('an error of the booking service appears in a single alert', async ({ page, signIn, control }) => {
  const body = { code: 501, message: '供应商正在维护' };
  await control.rules([{ match: 'POST /chengfan-tmc/flight/order/list', status: 500, body }]);
  await openLine(page, signIn, '宿主回调');
  await button(page, /^预订服务/).click();
  // A count of exactly one fails if two layers both report the error. The zero after 确定 shows that
  // no second alert was waiting behind the first.
  await expect(page.getByText('供应商正在维护')).toHaveCount(1);
  await answer(page, '确定');
  await expect(page.getByText('供应商正在维护')).toHaveCount(0);
});

test('the components accept input and load their pictures', async ({ page, signIn }) => {
  await openLine(page, signIn, '预订控件');
  await page.getByLabel('姓名').fill('周明轩');
  await expect(page.locator('contacts-info')).toContainText('周明轩');

  await button(page, '搜索出差人').click();
  await page.getByRole('searchbox').pressSequentially('lx');
  await expect(page.getByText('搜索：lx')).toBeVisible();
  await button(page, '取消').click();
  await expect(page.getByRole('searchbox')).toBeHidden();

  const pictures = page.locator('ticket-status img');
  // `naturalWidth` is 0 while a picture is loading and also when it is broken, so the filter
  // counts pictures that really arrived. They load at their own pace, hence the poll.
  const loaded = () =>
    pictures.evaluateAll((all) => all.filter((each) => (each as HTMLImageElement).naturalWidth).length);
  await expect.poll(loaded).toBe(3);
});
