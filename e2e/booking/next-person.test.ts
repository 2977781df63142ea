/*
 * Lets two users book one after the other in the same browser page and searches the second user's
 * requests for traces of the first. The first user's order is held on the server across the change
 * of user, so its late answer arrives in the second user's session. A listener records the
 * requests to the services, and the record is emptied after the handover.
 */
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { applicant, approver } from '../approval/screen';
import { handOverTo } from '../login/screen';
import { pressBrowserBack } from '../navigation/browser-back';
import { payWith } from '../pay/screen';
import { answer, back, button, heading } from '../screen';
import { chooseSeat, create, searchTrains } from '../train/screen';

const toServices = /\/chengfan-(tmc|meringue|pay)\//;

test('after another user has logged in, no data of the previous user is sent with bookings', async ({
  page,
  signIn,
  control,
}) => {
  // `all` joins address, headers and body into one string, so a leaked value is found wherever it
  // sits.
  let sent: { token?: string; all: string }[] = [];
  page.on('request', (request) => {
    const all = JSON.stringify([request.url(), request.headers(), request.postData()]);
    if (toServices.test(request.url())) sent.push({ token: request.headers()['x-auth-token'], all });
  });
  await signIn(applicant);
  // The fake clock has to be in place before the app loads, or its timers would not follow
  // `fastForward`.
  await page.clock.install();
  await page.goto('./');
  await searchTrains(page);
  await chooseSeat(page, '二等座');

  // The first user leaves before the server has answered her order.
  await control.rules([{ match: create, times: 1, hold: true }]);
  await button(page, '提交').click();
  await expect.poll(() => control.calls(create)).toHaveLength(1);
  await pressBrowserBack(page);
  await expect(page.locator('.page-cover')).toBeVisible();
  await page.clock.fastForward(20_000);
  await answer(page, '查看火车票订单');
  await expect(button(page, '我预订的火车票')).toBeVisible();
  await back(page);
  // The traces to look for: each token sent so far, her staff id and her login.
  const hers = [...new Set(sent.map(({ token }) => token!)), sampleId('staff', yunling, '林晓舟'), applicant];
  await handOverTo(page, approver);
  sent = [];
  // The waiter is registered before the release, otherwise the end of the held request could be
  // missed.
  const answered = page.waitForEvent('requestfinished', (request) => request.url().endsWith('/order/create'));
  await control.release();
  await answered;

  await searchTrains(page);
  await chooseSeat(page, '二等座');
  await button(page, '提交').click();
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
  // One query belongs to the second user's payment. Another would mean that the late answer had
  // started a payment too.
  expect(await control.calls('POST /chengfan-pay/trade/getTradeRecord')).toHaveLength(1);
  // A request without a token counts as a failure as well, and comparing with an empty array
  // prints the offending requests.
  expect(sent.filter(({ token, all }) => !token || hers.some((each) => all.includes(each)))).toEqual([]);
});
