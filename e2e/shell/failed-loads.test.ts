/*
 * Checks that pages whose requests fail offer a retry and claim nothing about data they haven't
 * received. Tables of `Way`s tell how to reach each page and which request fills it.
 * `expectHonestPages` walks through a table and leaves the failures to `expectHonesty`, which
 * makes the request fail in several ways and finally succeed; `expectHonestPickers` uses the same
 * function for the fields of a form. The last tests leave requests unanswered instead, and move
 * the page's clock to reach the timeouts quickly.
 */
import { type Locator, type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { type Control, expect, test } from '../app';
import { closed } from '../application/form';
import { findCard, flights } from '../flight-orders/orders';
import { back, button, expectToast, leaveBy, modal, openTab, row, shownText } from '../screen';

/** Texts that are only true after an answer from the server. */
const claims = /没有更多|暂无|已显示全部|还没有|^[￥¥]?0(\.00)?个?$/;

/** The buttons that lead to a page, the request that fills it, and for some lists the request for a single record. */
type Way = [path: (string | RegExp)[], call: string, record?: string];

const tmc = 'POST /chengfan-tmc';
/**
 * Each table has its own starting page, which must be open before `expectHonestPages` is called:
 * 首页 for `mall`, 我的 for `mine` and 企业管理 for `company`.
 */
const mall: Way[] = [[[/福利商城/], 'POST /api/v1/mall/goods/listTopMallByOrder']];
const mine: Way[] = [
  [[/^通知/], 'model.call staff.statisticNoticeByType'],
  [['我的卡包'], 'POST /api/v1/mall/ticket/list'],
  [['我的卡包', '使用记录'], 'POST /api/v1/mall/ticket/list'],
  [[/^帆币/], 'model.call staff.getCoinAccountChanges'],
  [['机票'], `${tmc}/flight/order/list`],
  [['火车票'], `${tmc}/train/order/list`],
  [['酒店'], `${tmc}/hotel/order/list`],
  [['用车订单'], `${tmc}/car/order/self`],
  [['我的申请'], 'model.call staff.getApproves'],
  [['我的行程'], 'model.call staff.getTripPlans'],
  [[/^出差请示/], 'model.call staff.getTripApprovesByApproverUser'],
];
/**
 * The entries with a third element are lists that also request their records one by one, so a
 * single record can be missing.
 */
const company: Way[] = [
  [['差旅标准'], 'travelPolicy.getTravelPolicies'],
  [['员工管理'], 'model.call company.getRootDepartment'],
  [['协议酒店'], 'accordHotel.getAccordHotels', 'accordHotel.getAccordHotel'],
  [['发票抬头'], 'company.getInvoiceTitles', 'company.getInvoiceTitle'],
];
const loading = (page: Page) => page.getByRole('status', { name: '加载中' }).first();
/**
 * The pattern also fits the button 1条记录加载失败，点击重试, so the last wait in `expectHonesty` covers that
 * one too.
 */
const retry = (page: Page) => button(page, /重新加载|重试/);

/**
 * The page's request is refused, then gets status 503, then loses its connection. Each time, the page must offer a
 * retry, and must not claim that there is no data. In the end, only the request for one `record` fails. Checks with
 * `toHaveCount` would take too long for so many pages.
 */
async function expectHonesty(
  page: Page,
  control: Control,
  [call, record]: [call: string, record?: string],
  open: () => Promise<void>,
): Promise<void> {
  // `count` looks once and doesn't wait, so call this only after a wait has shown which state the
  // page is in.
  const expectNo = async (what: Locator) => expect(await what.count()).toBe(0);
  const expectFailure = async () => {
    // Has to come first: before the failure is displayed, the absence of claims would prove
    // nothing.
    await retry(page).waitFor();
    await expectNo(shownText(page, claims));
  };
  const tryAgain = () => retry(page).click();
  await control.rules([{ match: call, error: { code: -500, msg: '系统繁忙' } }]);
  await open();
  await expectFailure();

  // `hold` keeps the answer back until `release`, so the page can be examined while it is
  // certainly still loading.
  await control.rules([{ match: call, hold: true, status: 503, error: { code: 503, msg: '服务暂不可用' } }]);
  await tryAgain();
  await loading(page).waitFor();
  await expectNo(shownText(page, claims));
  await control.release();
  await expectFailure();

  // Only HTTP calls have a path. `POST /api/v1/mall/ticket/list` gives `api/v1/mall/ticket/list`,
  // but `model.call staff.getApproves` contains no space followed by a slash, so `path` is
  // undefined and the lost connection is skipped.
  const [, path] = call.split(' /');
  if (path) {
    // Aborts the request in the browser, so the rule from the step before never gets to answer it.
    // The last `*` also admits a query string.
    await page.route(`**/${path}*`, (route) => route.abort());
    await tryAgain();
    await expectFailure();
    // Otherwise the final attempt would be aborted too.
    await page.unroute(`**/${path}*`);
  }

  // An empty list of rules lets everything succeed. With a `record`, the list itself loads, and
  // `times: 1` spoils one request for a record, so the others and the repetition get through.
  await control.rules(record ? [{ match: record, times: 1, error: { code: 503, msg: '服务暂不可用' } }] : []);
  await tryAgain();
  if (record) await button(page, '1条记录加载失败，点击重试').click();
  await loading(page).waitFor({ state: 'hidden' });
  await retry(page).waitFor({ state: 'hidden' });
}

async function expectHonestPages(page: Page, control: Control, ways: Way[]): Promise<void> {
  for (const [path, ...calls] of ways) {
    await test.step(path.join(' › '), async () => {
      // The pages on the way are opened before a rule is set, so they load normally. 使用记录 needs
      // this, because 我的卡包 in front of it uses the same request.
      for (const step of path.slice(0, -1)) await leaveBy(button(page, step));
      await expectHonesty(page, control, calls, () => leaveBy(button(page, path.at(-1)!)));
      // One step back for each button of the path, so the next way begins on the same page as this
      // one.
      for (const _ of path) await back(page);
    });
  }
}

async function expectHonestPickers(page: Page, control: Control): Promise<void> {
  // The id of the department that is chosen below. It is part of the path of the request for cost
  // centres, so the two must stay the same.
  const payer = sampleId('department', '杭州云岭智能科技有限公司', '华东销售部');
  await expectHonesty(page, control, ['model.call staff.getInUseProjects'], () => row(page, '部门 / 项目').click());
  // The department must be chosen before 结算中心 is opened, because the cost centres are requested
  // for it.
  await modal(page).getByRole('button', { name: '华东销售部', exact: true }).click();
  await closed(page);
  const costCentres = `GET /api/v1/costCenter/getStaffRelatedNewCostCenter/${payer}`;
  await expectHonesty(page, control, [costCentres], () => row(page, '结算中心').click());
  await button(modal(page), '取消').click();
  await closed(page);
  await expectHonesty(page, control, ['model.call staff.getUsuallyApprove'], () => row(page, '审批人').click());
}

test("pages for travellers that can't load offer a retry, and claim nothing about their data", async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000002');
  await page.goto('./');
  await expectHonestPages(page, control, mall);
  await openTab(page, '我的');
  await expectHonestPages(page, control, mine);
  await openTab(page, '首页');
  await leaveBy(button(page, '我要出差'));
  await expectHonestPickers(page, control);
});

test("pages for owners that can't load offer a retry, and a missing record doesn't hide the others", async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000001');
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, '企业管理'));
  await expectHonestPages(page, control, company);
});

// `lost` is the number of requests that get no answer. With 1, the automatic repetition succeeds
// and the user does nothing. With 2, the repetition is lost as well, and the user has to tap the
// retry.
for (const [name, lost, comeToIt] of [
  ['after five seconds without an answer, the request is repeated automatically', 1, async () => {}],
  ['a retry after a timeout loads the page', 2, (page: Page) => retry(page).click()],
] as const) {
  test(name, async ({ page, signIn, control }) => {
    await page.clock.install();
    await signIn('13800000002');
    await page.goto('./');
    await openTab(page, '我的');
    await leaveBy(button(page, '机票'));
    const match = 'GET /chengfan-tmc/flight/order/detail/8010000004';
    await control.rules([{ match, times: lost, drop: true }]);
    await leaveBy((await findCard(page, flights.issued)).getByText('起飞'));
    // The clock may only jump after the request has been made, because its timeout doesn't run
    // before that.
    await expect.poll(() => control.calls(match)).not.toHaveLength(0);
    await page.clock.fastForward(lost === 1 ? 5000 : 20_000);
    await comeToIt(page);
    await expect(shownText(page, '出票成功')).toBeVisible();
  });
}

test('if the required data of a page never loads, a message appears, and the next tap opens the page', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  const lookup = 'model.call staff.getDepartmentsStr';
  // Drop all these requests, because any answer would restart the page's timeout.
  const together = [lookup, 'model.call staff.getTravelPolicy', 'company.getSelfCompanies'];
  // Without `times`, the rules hold until they are replaced, so automatic repetitions are dropped
  // too.
  await control.rules(together.map((match) => ({ match, drop: true })));
  // A plain click, because the current page stays until the data has arrived. `leaveBy` would wait
  // in vain for it to disappear.
  await button(page, '个人信息').click();
  await expect.poll(() => control.calls(lookup)).not.toHaveLength(0);
  await page.clock.fastForward(20_000);
  await expectToast(page, '连接超时，请重试');
  // Lifted only after the message has appeared, so the next tap is the first one that can succeed,
  // and `leaveBy` fits again.
  await control.rules([]);
  await leaveBy(button(page, '个人信息'));
  await expect(button(page, '退出登录')).toBeVisible();
});
